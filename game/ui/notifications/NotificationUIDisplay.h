#pragma once
#include "engine/core/Behaviour.h"

class Image;
class Label;
struct GameNotification;

// One notice on the screen: what is wrong, and how often.
class NotificationUIDisplay : public Behaviour {
public:
	Ref<Label> FIELD(notificationDesc);
	Ref<Label> FIELD(notificationCountTxt);
	Ref<Image> FIELD(notificationImg);

	Shared<GameNotification> notification;
	int notificationCount = 0;

	void UpdateNotification(Shared<GameNotification> newNotification, int count);
	void UpdateNotificationCount(int count);
	std::string GetNotificationId() const;
	int GetNotificationPriority() const; // -1 when it shows none
	std::pair<int, Shared<GameNotification>> GetData() const;
};
