#pragma once
#include "engine/core/Behaviour.h"

class Label;

// The card at the side of the screen with the current goal, its tasks and rewards. It is hidden while an important lesson is shown.
class GameObjectiveUIManager : public Behaviour {
public:
	static inline Ref<GameObjectiveUIManager> instance;

	Ref<SceneObject> FIELD(objectiveCntnrAnim);
	Ref<SceneObject> FIELD(objectiveTasksCntnrList);
	Ref<SceneObject> FIELD(objectiveTaskTemplateRef);
	Ref<Label> FIELD(objectiveRewardTxt);

	void OnCreated() override;
	void OnEveryFrame() override;
	void OnUpdateNewObjective(); // shows the tasks and rewards of a new goal
	void ShowTasks();            // shows the tasks with their progress

private:
	bool isObjectiveDisplayed = false;
};
