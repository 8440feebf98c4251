#pragma once
#include "engine/core/Behaviour.h"

class Label;

// The card at the side of the screen with the present goal: its tasks, and what it brings. It gives way to important lessons.
class GameObjectiveUIManager : public Behaviour {
public:
	static inline Ref<GameObjectiveUIManager> instance;

	Ref<SceneObject> FIELD(objectiveCntnrAnim);
	Ref<SceneObject> FIELD(objectiveTasksCntnrList);
	Ref<SceneObject> FIELD(objectiveTaskTemplateRef);
	Ref<Label> FIELD(objectiveRewardTxt);

	void OnCreated() override;
	void OnEveryFrame() override;
	void OnUpdateNewObjective(); // it has other tasks and rewards
	void ShowTasks();            // as far as they are

private:
	bool isObjectiveDisplayed = false;
};
