#include "game/security/CashTheftStrategy.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "game/business/grounds/StolenMoney.h"
#include "game/security/ThiefManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/ui/Hud.h"

REGISTER(ThiefLootStrategy)
REGISTER(CashTheftStrategy)

static constexpr float dropHeight = 0.2f;

bool CashTheftStrategy::HasAvailableLoot() {
	return PlayerDataManager::instance->playerData->Money() >= minCashToBother && !OpenTargets().empty();
}

// Chooses a place to rob. It isn't reserved: several thieves may rob the same counter.
Shared<TheftTicket> CashTheftStrategy::TryReserve(Ref<ThiefController>) {
	const std::vector<Ref<SceneObject>> open = OpenTargets();
	if (open.empty())
		return none;
	const Shared<TheftTicket> ticket = New<TheftTicket>();
	ticket->strategy = this;
	ticket->targetPoint = AnyOf(open);
	return ticket;
}

// Takes the money. A player who has less than `value` can still get all of `value` back.
void CashTheftStrategy::Commit(Shared<TheftTicket> ticket) {
	ticket->value = ThiefManager::instance->CalculateTheftAmount();
	if (PlayerDataManager::instance->playerData->Money() > 0)
		Earn(-ticket->value); // not Pay(): the player hasn't spent it
	Say(grabText);
}

void CashTheftStrategy::Recover(Shared<TheftTicket> ticket) {
	Earn(ticket->value);
	Say(Format(recoverText, ticket->value));
}

void CashTheftStrategy::Drop(Shared<TheftTicket> ticket, Vec3 place) {
	if (!moneyPickupPrefab)
		return;
	const Ref<SceneObject> money = Spawn(moneyPickupPrefab, place + Vec3{0, dropHeight, 0});
	IfThere(money->Find<StolenMoney>())->moneytoAddBack = ticket->value;
}
