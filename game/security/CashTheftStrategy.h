#pragma once
#include "game/security/ThiefLootStrategy.h"

// Thieves take a part of the player's money. A map says where.
class CashTheftStrategy : public ThiefLootStrategy {
public:
	int FIELD(minCashToBother) = 50;
	Ref<SceneObject> FIELD(moneyPickupPrefab); // with a StolenMoney
	std::string FIELD(grabText) = "A thief is grabbing your earnings!";
	std::string FIELD(recoverText) = "Recovered ${0}!";

	LootKind Kind() const override { return LootKind::Cash; }
	bool HasAvailableLoot() override;
	Shared<TheftTicket> TryReserve(Ref<ThiefController> thief) override;
	void Commit(Shared<TheftTicket> ticket) override;
	void Recover(Shared<TheftTicket> ticket) override;
	void Drop(Shared<TheftTicket> ticket, Vec3 place) override;

protected:
	virtual std::vector<Ref<SceneObject>> OpenTargets() const { return {}; } // where a thief stands to take it
};
