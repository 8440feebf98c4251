/*
 * Holds one notice with its count and writes them into two labels and an image.
 * NotificationUIManager moves a notice by handing the data of one display to UpdateNotification of
 * another, and finds and ranks notices through the id and priority getters.
 */
#include "game/ui/notifications/NotificationUIDisplay.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/notifications/NotificationManager.h"

REGISTER(NotificationUIDisplay)

void NotificationUIDisplay::UpdateNotification(Shared<GameNotification> newNotification, int count) {
	notification = newNotification;
	notificationCount = count;
	// Without a notice the widgets keep their former content; only the stored values change.
	if (!notification)
		return;
	ShowLocalized(notificationDesc, notification->description);
	notificationImg->Show(notification->notificationIcon);
	UpdateNotificationCount(count);
}

void NotificationUIDisplay::UpdateNotificationCount(int count) {
	notificationCount = count;
	// A single occurrence shows no number.
	notificationCountTxt->Object()->Activate(count > 1);
	ShowPlain(notificationCountTxt, Format("{0}", count));
}

std::string NotificationUIDisplay::GetNotificationId() const {
	return notification ? notification->notificationId : "";
}

int NotificationUIDisplay::GetNotificationPriority() const {
	return notification ? notification->notificationPriority : -1;
}

std::pair<int, Shared<GameNotification>> NotificationUIDisplay::GetData() const {
	return {notificationCount, notification};
}
