#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

// A kind of notice about a lasting problem, such as rooms that wait for a cleaner.
struct GameNotification : Record {
	std::string FIELD(notificationId);
	std::string FIELD(description);
	int FIELD(notificationPriority) = 0; // the notice with the highest stands on top; one below 0 never does
	SpriteName FIELD(notificationIcon);
};

struct NotificationSavable : Record {
	std::string FIELD(notificationId);
	int FIELD(notificationCount) = 0;
};

struct NotificationData : Record {
	std::vector<Shared<NotificationSavable>> FIELD(notifications); // the oldest first
};

// Counts the lasting problems of all businesses. NotificationUIManager shows them.
class NotificationManager : public Behaviour {
public:
	static inline Ref<NotificationManager> instance;

	std::vector<Shared<GameNotification>> FIELD(gameNotifications);

	Shared<NotificationData> savedNotification; // not saved: the notices end with the scene

	void OnCreated() override;

	// Replaces the caller's notice `shown` by `notice`; "" means none. If content doesn't define the notice, its text is its id.
	void ReplaceNotice(std::string& shown, const std::string& notice, const std::string& icon, int priority);
	void OnAddNotification(const std::string& notificationId, int val);
	void OnOverrideNotification(const std::string& notificationId, int val);
	void OnRemoveNotification(const std::string& notificationId, int removeVal); // below 0: removes the notice whatever its count
	Shared<GameNotification> GetGameNotification(const std::string& id) const;

private:
	Shared<NotificationSavable> FindActive(const std::string& id) const;
};
