#pragma once
#include "engine/core/Behaviour.h"

// Starts the managers of one map in their order, and connects them with the managers that all maps share. GameController runs it
// behind the loading screen. Each map derives its own class.
class EnvironmentInitializer : public Behaviour {
public:
	virtual Routine InitializeEnvironment();
	virtual void SetActiveBusiness() {}

protected:
	static void ShowLoading(const std::string& text);
	static void ConnectOffers(); // starts boosters and drones with the lessons, and the welcome-back reward after them

	// Starts a manager, and waits until it is ready and for the next frame. Skips a manager that this map doesn't have.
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

// Starts a map that only has workers.
class DesertEnvInitializer : public EnvironmentInitializer {
public:
	Routine InitializeEnvironment() override;
};
