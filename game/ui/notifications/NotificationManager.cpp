/*
 * Keeps a count for each active notice and reports changes to NotificationUIManager.
 * OnAddNotification turns its increment into a total and leaves the storing to
 * OnOverrideNotification, which updates the entry or appends a new one. OnRemoveNotification
 * lowers the count and drops the entry once it is below 1. ReplaceNotice builds on these for
 * callers that show one notice at a time.
 */
#include "game/ui/notifications/NotificationManager.h"

#include "engine/core/Register.h"
#include "game/ui/notifications/NotificationUIManager.h"

REGISTER(GameNotification)
REGISTER(NotificationSavable)
REGISTER(NotificationData)
REGISTER(NotificationManager)

void NotificationManager::OnCreated() {
	instance = this;
	savedNotification = New<NotificationData>(); // businesses add notices while the game is still loading
}

Shared<GameNotification> NotificationManager::GetGameNotification(const std::string& id) const {
	for (const Shared<GameNotification>& kind : gameNotifications)
		if (kind->notificationId == id)
			return kind;
	return none;
}

Shared<NotificationSavable> NotificationManager::FindActive(const std::string& id) const {
	for (const Shared<NotificationSavable>& notice : savedNotification->notifications)
		if (notice->notificationId == id)
			return notice;
	return none;
}

void NotificationManager::ReplaceNotice(std::string& shown, const std::string& notice, const std::string& icon, int priority) {
	if (notice == shown)
		return;
	// Takes back one count only, since other callers may have raised the same id.
	if (!shown.empty())
		OnRemoveNotification(shown, 1);
	shown = notice;
	if (notice.empty())
		return;
	// The kind must be listed before the count is added, because OnOverrideNotification tells the
	// bar only of new notices whose kind it finds.
	Shared<GameNotification> kind = GetGameNotification(notice);
	if (!kind) {
		kind = New<GameNotification>();
		kind->notificationId = kind->description = notice;
		kind->notificationIcon = {icon};
		gameNotifications.push_back(kind);
	}
	// The kind is shared, so the latest caller's priority holds for everyone who uses this id.
	kind->notificationPriority = priority;
	OnAddNotification(notice, 1);
}

void NotificationManager::OnAddNotification(const std::string& notificationId, int val) {
	const Shared<NotificationSavable> active = FindActive(notificationId);
	OnOverrideNotification(notificationId, active ? active->notificationCount + val : val);
}

void NotificationManager::OnOverrideNotification(const std::string& notificationId, int val) {
	if (const Shared<NotificationSavable> active = FindActive(notificationId)) {
		active->notificationCount = val;
		IfThere(NotificationUIManager::instance)->OnUpdateExistingNotification(notificationId, val);
		return;
	}
	const Shared<NotificationSavable> notice = New<NotificationSavable>();
	notice->notificationId = notificationId;
	notice->notificationCount = val;
	savedNotification->notifications.push_back(notice);
	if (const Shared<GameNotification> kind = GetGameNotification(notificationId))
		IfThere(NotificationUIManager::instance)->OnAddNewNotification(kind, val);
}

void NotificationManager::OnRemoveNotification(const std::string& notificationId, int removeVal) {
	const Shared<NotificationSavable> active = FindActive(notificationId);
	if (!active)
		return;
	// From a count of 3, removing 1 leaves 2 and the entry stays; a removeVal of -1 gives 0, which
	// drops it below.
	active->notificationCount = removeVal < 0 ? 0 : active->notificationCount - removeVal;
	IfThere(NotificationUIManager::instance)->OnUpdateExistingNotification(notificationId, active->notificationCount);
	if (active->notificationCount < 1)
		std::erase(savedNotification->notifications, active);
}
