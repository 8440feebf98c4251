#include "game/farm/security/LootStrategies.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "game/business/StolenMoney.h"
#include "game/farm/checkout/FarmCounterManager.h"
#include "game/farm/security/ThiefManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/ui/UIController.h"

REGISTER(ThiefLootStrategy)
REGISTER(CounterCashTheftStrategy)
REGISTER(AnimalTheftStrategy)
REGISTER(EggTheftStrategy)

static constexpr float dropHeight = 0.2f;

std::vector<Ref<SceneObject>> CounterCashTheftStrategy::OpenTargets() const {
	std::vector<Ref<SceneObject>> open;
	const Ref<FarmCounterManager> counters = FarmCounterManager::instance;
	for (const RobTarget& target : robTargets)
		if (target.point && counters && counters->IsCounterUnlocked(target.counterIndex))
			open.push_back(target.point);
	return open;
}

bool CounterCashTheftStrategy::HasAvailableLoot() {
	return PlayerDataManager::instance->playerData->Money() >= minCashToBother && !OpenTargets().empty();
}

// Several may rob the same counter.
Shared<TheftTicket> CounterCashTheftStrategy::TryReserve(Ref<ThiefController>) {
	const std::vector<Ref<SceneObject>> open = OpenTargets();
	if (open.empty())
		return none;
	const Shared<TheftTicket> ticket = New<TheftTicket>();
	ticket->strategy = this;
	ticket->targetPoint = AnyOf(open);
	return ticket;
}

// The ticket keeps its full value, also when the player had less: that is what comes back.
void CounterCashTheftStrategy::Commit(Shared<TheftTicket> ticket) {
	ticket->value = ThiefManager::instance->CalculateTheftAmount();
	if (PlayerDataManager::instance->playerData->Money() > 0)
		UIController::instance->Pay(ticket->value);
	UIController::instance->DisplayInstructions("A thief is grabbing your earnings!");
}

void CounterCashTheftStrategy::Recover(Shared<TheftTicket> ticket) {
	UIController::instance->Earn(ticket->value);
	UIController::instance->DisplayInstructions(Format("Recovered ${0}!", ticket->value));
}

void CounterCashTheftStrategy::Drop(Shared<TheftTicket> ticket, Vec3 place) {
	if (!moneyPickupPrefab)
		return;
	const Ref<SceneObject> money = Spawn(moneyPickupPrefab, place + Vec3{0, dropHeight, 0});
	IfThere(money->Find<StolenMoney>())->moneytoAddBack = ticket->value;
}
