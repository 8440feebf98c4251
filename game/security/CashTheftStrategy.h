#pragma once
#include "game/security/ThiefLootStrategy.h"

// Lets thieves take a part of the player's money. Each map tells at which places.
class CashTheftStrategy : public ThiefLootStrategy {
public:
	int FIELD(minCashToBother) = 50;
	Ref<SceneObject> FIELD(moneyPickupPrefab); // a template with a StolenMoney
	std::string FIELD(grabText) = "A thief is grabbing your earnings!";
	std::string FIELD(recoverText) = "Recovered ${0}!";

	LootKind Kind() const override { return LootKind::Cash; }
	bool HasAvailableLoot() override;
	Shared<TheftTicket> TryReserve(Ref<ThiefController> thief) override;
	void Commit(Shared<TheftTicket> ticket) override;
	void Recover(Shared<TheftTicket> ticket) override;
	void Drop(Shared<TheftTicket> ticket, Vec3 place) override;

protected:
	virtual std::vector<Ref<SceneObject>> OpenTargets() const { return {}; } // returns the points at which a thief can take money now
};
