/*
 * Registers the theft strategies and picks out the counters that thieves can rob.
 */
#include "game/farm/security/LootStrategies.h"

#include "engine/core/Register.h"
#include "game/farm/checkout/FarmCounterManager.h"

REGISTER(CounterCashTheftStrategy)
REGISTER(AnimalTheftStrategy)
REGISTER(EggTheftStrategy)

std::vector<Ref<SceneObject>> CounterCashTheftStrategy::OpenTargets() const {
	// Stays empty without a FarmCounterManager; a target without a point is left out.
	std::vector<Ref<SceneObject>> open;
	const Ref<FarmCounterManager> counters = FarmCounterManager::instance;
	for (const RobTarget& target : robTargets)
		if (target.point && counters && counters->IsCounterUnlocked(target.counterIndex))
			open.push_back(target.point);
	return open;
}
