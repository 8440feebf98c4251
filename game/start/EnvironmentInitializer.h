#pragma once
#include "engine/core/Behaviour.h"

// Starts the managers of one map, in their order, and connects them with what all maps share. The scene controller runs it
// while the loading screen is up. It lies with its map's businesses, which no shared room knows.
class EnvironmentInitializer : public Behaviour {
public:
	virtual Routine InitializeEnvironment();
	virtual void SetActiveBusiness() {}

protected:
	static void ShowLoading(const std::string& text);
	static void ConnectOffers(); // boosters, deals and the welcome back, which begin with the lessons

	// Starts a manager, waits until it is ready, and then for the next frame. One that this map lacks is passed over.
	template<class Manager, class Result>
	Routine Start(Ref<Manager> manager, Result (Manager::*start)()) {
		if constexpr (std::is_same_v<Result, Routine>) {
			if (manager)
				Await((*manager.*start)());
		} else if (manager) {
			(*manager.*start)();
		}
		Await(NextFrame());
	}
};

// Only has workers.
class DesertEnvInitializer : public EnvironmentInitializer {
public:
	Routine InitializeEnvironment() override;
};
