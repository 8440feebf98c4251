#include "game/ui/notifications/NotificationManager.h"

#include "engine/core/Register.h"
#include "game/ui/notifications/NotificationUIManager.h"

REGISTER(GameNotification)
REGISTER(NotificationSavable)
REGISTER(NotificationData)
REGISTER(NotificationManager)

void NotificationManager::OnCreated() {
	instance = this;
	savedNotification = New<NotificationData>(); // businesses report while the game still loads
}

Shared<GameNotification> NotificationManager::GetGameNotification(const std::string& id) const {
	for (const Shared<GameNotification>& kind : gameNotifications)
		if (kind->notificationId == id)
			return kind;
	return none;
}

Shared<NotificationSavable> NotificationManager::Live(const std::string& id) const {
	for (const Shared<NotificationSavable>& notice : savedNotification->notifications)
		if (notice->notificationId == id)
			return notice;
	return none;
}

void NotificationManager::Note(std::string& shown, const std::string& notice, const std::string& icon, int priority) {
	if (notice == shown)
		return;
	if (!shown.empty())
		OnRemoveNotification(shown, 1);
	shown = notice;
	if (notice.empty())
		return;
	Shared<GameNotification> kind = GetGameNotification(notice);
	if (!kind) {
		kind = New<GameNotification>();
		kind->notificationId = kind->description = notice;
		kind->notificationIcon = {icon};
		gameNotifications.push_back(kind);
	}
	kind->notificationPriority = priority;
	OnAddNotification(notice, 1);
}

void NotificationManager::OnAddNotification(const std::string& notificationId, int val) {
	const Shared<NotificationSavable> live = Live(notificationId);
	OnOverrideNotification(notificationId, live ? live->notificationCount + val : val);
}

void NotificationManager::OnOverrideNotification(const std::string& notificationId, int val) {
	if (const Shared<NotificationSavable> live = Live(notificationId)) {
		live->notificationCount = val;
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
	const Shared<NotificationSavable> live = Live(notificationId);
	if (!live)
		return;
	live->notificationCount = removeVal < 0 ? 0 : live->notificationCount - removeVal;
	IfThere(NotificationUIManager::instance)->OnUpdateExistingNotification(notificationId, live->notificationCount);
	if (live->notificationCount < 1)
		std::erase(savedNotification->notifications, live);
}
