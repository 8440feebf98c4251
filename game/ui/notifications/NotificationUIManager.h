#pragma once
#include "engine/core/Behaviour.h"

#include <map>

class Animator;
class NotificationUIDisplay;
struct GameNotification;

// The notification bar: the most important notice on top, the others in a list that a tap slides in, and a
// dot for news.
class NotificationUIManager : public Behaviour {
public:
	static inline Ref<NotificationUIManager> instance;

	Ref<SceneObject> FIELD(notificationUICntnr);
	Ref<Animator> FIELD(notificationsCntnrAnim);
	Ref<SceneObject> FIELD(topProrityNotification);
	Ref<SceneObject> FIELD(notificationCntnrList);
	Ref<SceneObject> FIELD(notificationIndicater);
	Ref<SceneObject> FIELD(notificationDisplayRef);

	std::map<std::string, Ref<NotificationUIDisplay>> visibleNotifications; // the rows of the list, by the ids of their notices
	bool notificationsDisplayed = false;

	void OnCreated() override;

	void OnAddNewNotification(Shared<GameNotification> notif, int count);
	void OnUpdateExistingNotification(const std::string& notificationId, int count);
	void SetTopPriorityNotification();
	void OPERATION(OnNotificationBarPressed)();
	Routine InitializeUI(); // shows the notices that exist already

private:
	Ref<NotificationUIDisplay> Top() const;
	Ref<NotificationUIDisplay> UnusedRow() const;
	void ShowInList(Ref<NotificationUIDisplay> row, Shared<GameNotification> notif, int count);
	void TakeTop(Shared<GameNotification> notif, int count);
};
