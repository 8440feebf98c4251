/*
 * Spreads the notices over one top display and a list of rows. A new notice takes the top only if
 * its priority is strictly higher than that of the present one, which then moves into the list;
 * otherwise it gets a row. When the top notice ends, the active row with the highest priority
 * moves up. Rows that are no longer needed are deactivated and stay in the list, where TakeTop
 * looks for one to use again.
 */
#include "game/ui/notifications/NotificationUIManager.h"

#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "engine/ui/Widgets.h"
#include "game/ui/notifications/NotificationManager.h"
#include "game/ui/notifications/NotificationUIDisplay.h"

REGISTER(NotificationUIManager)

void NotificationUIManager::OnCreated() {
	instance = this;
	FindWidgets(*this);
}

Ref<NotificationUIDisplay> NotificationUIManager::Top() const {
	return topProrityNotification->Find<NotificationUIDisplay>();
}

// ---- news

void NotificationUIManager::OnAddNewNotification(Shared<GameNotification> notif, int count) {
	notificationIndicater->Activate();
	// An empty top counts as -1, so a notice of priority 0 takes it, while one of -1 goes into the
	// list.
	if (Top()->GetNotificationPriority() >= notif->notificationPriority)
		ShowInList(none, notif, count);
	else
		TakeTop(notif, count);
}

void NotificationUIManager::OnUpdateExistingNotification(const std::string& notificationId, int count) {
	notificationIndicater->Activate();
	if (Top()->GetNotificationId() == notificationId) {
		if (count < 1)
			SetTopPriorityNotification();
		else
			Top()->UpdateNotificationCount(count);
		return;
	}
	const auto found = visibleNotifications.find(notificationId);
	if (found == visibleNotifications.end())
		return;
	if (count >= 1) {
		found->second->UpdateNotificationCount(count);
		return;
	}
	// The row remains as an inactive child, which UnusedRow can find later.
	found->second->Object()->Deactivate();
	visibleNotifications.erase(found);
}

// ---- the top place

// Puts a notice on top. The one that was there goes into the list.
void NotificationUIManager::TakeTop(Shared<GameNotification> notif, int count) {
	notificationUICntnr->Activate();
	if (const auto [formerCount, former] = Top()->GetData(); former)
		ShowInList(UnusedRow(), former, formerCount);
	Top()->UpdateNotification(notif, count);
}

void NotificationUIManager::SetTopPriorityNotification() {
	Ref<NotificationUIDisplay> next;
	for (const Ref<SceneObject>& object : notificationCntnrList->Children()) {
		const Ref<NotificationUIDisplay> row = object->Find<NotificationUIDisplay>();
		// Inactive rows still hold their last notice, so they must be skipped. Rows of 0, 2 and 2
		// give the first 2, since a tie keeps the earlier row; rows below 0 never move up.
		if (object->IsActive() && row->GetNotificationPriority() > (next ? next->GetNotificationPriority() : -1))
			next = row;
	}
	if (!next) {
		notificationUICntnr->Deactivate();
		// Emptying the top brings its priority back to -1, so the next notice of 0 or more can
		// take it.
		Top()->UpdateNotification(none, 0);
		return;
	}
	next->Object()->Deactivate();
	Top()->UpdateNotification(next->notification, next->notificationCount);
	// The deactivated row still holds its notice, so its id can be used to erase the entry.
	visibleNotifications.erase(next->GetNotificationId());
}

// ---- the list

Ref<NotificationUIDisplay> NotificationUIManager::UnusedRow() const {
	for (const Ref<SceneObject>& row : notificationCntnrList->Children())
		if (!row->IsActive())
			return row->Find<NotificationUIDisplay>();
	return none;
}

void NotificationUIManager::ShowInList(Ref<NotificationUIDisplay> row, Shared<GameNotification> notif, int count) {
	if (!row)
		row = Spawn(notificationDisplayRef, notificationCntnrList)->Find<NotificationUIDisplay>();
	row->Object()->Activate();
	row->Object()->SetOrder(notificationCntnrList->ChildCount() - 1); // the latest notice comes last
	row->UpdateNotification(notif, count);
	visibleNotifications[notif->notificationId] = row;
}

void NotificationUIManager::OnNotificationBarPressed() {
	notificationsDisplayed = !notificationsDisplayed;
	notificationsCntnrAnim->SetFlag("MoveIn", notificationsDisplayed);
	notificationIndicater->Deactivate();
}

Routine NotificationUIManager::InitializeUI() {
	visibleNotifications.clear();
	notificationIndicater->Deactivate();
	// The vector is a copy, so notices that come or go during the waits below don't disturb the
	// loop.
	const std::vector<Shared<NotificationSavable>> notices = NotificationManager::instance->savedNotification->notifications;
	for (std::size_t i = 0; i < notices.size(); i++) {
		const Shared<GameNotification> notif = NotificationManager::instance->GetGameNotification(notices[i]->notificationId);
		if (!notif)
			continue;
		if (notif->notificationPriority > Top()->GetNotificationPriority())
			TakeTop(notif, notices[i]->notificationCount);
		else
			ShowInList(none, notif, notices[i]->notificationCount);
		// Spreads the work over several frames: with 12 known notices it waits after those at 0, 5
		// and 10.
		if (i % 5 == 0)
			Await(NextFrame());
	}
	notificationUICntnr->Activate(Top()->GetNotificationPriority() >= 0);
}
