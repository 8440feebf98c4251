#pragma once
#include "game/farm/security/ThiefLootStrategy.h"

#include <set>

// Where a thief stands to rob a checkout counter.
struct RobTarget {
	Ref<SceneObject> FIELD(point);
	int FIELD(counterIndex) = 0;
};

// Thieves take a part of the player's money, at a counter that is his.
class CounterCashTheftStrategy : public ThiefLootStrategy {
public:
	std::vector<RobTarget> FIELD(robTargets);
	int FIELD(minCashToBother) = 50;
	Ref<SceneObject> FIELD(moneyPickupPrefab); // with a StolenMoney

	LootKind Kind() const override { return LootKind::Cash; }
	bool HasAvailableLoot() override;
	Shared<TheftTicket> TryReserve(Ref<ThiefController> thief) override;
	void Commit(Shared<TheftTicket> ticket) override;
	void Recover(Shared<TheftTicket> ticket) override;
	void Drop(Shared<TheftTicket> ticket, Vec3 place) override;

private:
	std::vector<Ref<SceneObject>> OpenTargets() const;
};

// Nobody steals animals yet.
class AnimalTheftStrategy : public ThiefLootStrategy {
public:
	Ref<SceneObject> FIELD(capturedAnimalVisual);

	std::set<int> reservedAnimalIds;

	LootKind Kind() const override { return LootKind::Animal; }
	bool HasAvailableLoot() override { return false; }
	Shared<TheftTicket> TryReserve(Ref<ThiefController>) override { return none; }
	void Commit(Shared<TheftTicket>) override {}
	void Release(Shared<TheftTicket> ticket) override { reservedAnimalIds.erase(ticket->payloadId); }
	void Recover(Shared<TheftTicket> ticket) override { Release(ticket); }
	void Drop(Shared<TheftTicket> ticket, Vec3) override { Release(ticket); }
};

// Nor eggs.
class EggTheftStrategy : public ThiefLootStrategy {
public:
	LootKind Kind() const override { return LootKind::Egg; }
	bool HasAvailableLoot() override { return false; }
	Shared<TheftTicket> TryReserve(Ref<ThiefController>) override { return none; }
	void Commit(Shared<TheftTicket>) override {}
};
