#pragma once
#include "engine/core/Behaviour.h"

// Shows the coin chests of a map, once its lessons allow ads.
class EnvRVRewardManager : public Behaviour {
public:
	static inline Ref<EnvRVRewardManager> instance;

	Ref<SceneObject> FIELD(allEnvRVRewardParent);

	void OnCreated() override;
	Routine InitializeData();
	void CheckTutorialIsCompleted();
	void EnableEnvRVReward();
};
