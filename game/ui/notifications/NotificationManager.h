#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

// A kind of standing problem, such as rooms that wait for a cleaner.
struct GameNotification : Record {
	std::string FIELD(notificationId);
	std::string FIELD(description);
	int FIELD(notificationPriority) = 0; // the highest stands on top; below 0 never does
	SpriteName FIELD(notificationIcon);
};

struct NotificationSavable : Record {
	std::string FIELD(notificationId);
	int FIELD(notificationCount) = 0;
};

struct NotificationData : Record {
	std::vector<Shared<NotificationSavable>> FIELD(notifications); // the oldest first
};

// Knows the problems of the businesses that last, and how often each is there. NotificationUIManager shows them.
class NotificationManager : public Behaviour {
public:
	static inline Ref<NotificationManager> instance;

	std::vector<Shared<GameNotification>> FIELD(gameNotifications);

	Shared<NotificationData> savedNotification; // they end with the scene

	void OnCreated() override;

	// Of somebody who has one notice at a time, or none: the new one in place of the one shown. Content needn't know it; its text is its id.
	void Note(std::string& shown, const std::string& notice, const std::string& icon, int priority);
	void OnAddNotification(const std::string& notificationId, int val);
	void OnOverrideNotification(const std::string& notificationId, int val);
	void OnRemoveNotification(const std::string& notificationId, int removeVal); // below 0: all of it
	Shared<GameNotification> GetGameNotification(const std::string& id) const;

private:
	Shared<NotificationSavable> Live(const std::string& id) const;
};
