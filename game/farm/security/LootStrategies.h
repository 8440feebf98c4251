#pragma once
#include "game/security/CashTheftStrategy.h"

#include <set>

// The point at which a thief stands to rob a checkout counter.
struct RobTarget {
	Ref<SceneObject> FIELD(point);
	int FIELD(counterIndex) = 0;
};

// Lets thieves rob the counters that the player has bought.
class CounterCashTheftStrategy : public CashTheftStrategy {
public:
	std::vector<RobTarget> FIELD(robTargets);

protected:
	std::vector<Ref<SceneObject>> OpenTargets() const override;
};

// A strategy for stealing animals. It never has loot, so thieves don't use it.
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

// A strategy for stealing eggs. It never has loot, so thieves don't use it.
class EggTheftStrategy : public ThiefLootStrategy {
public:
	LootKind Kind() const override { return LootKind::Egg; }
	bool HasAvailableLoot() override { return false; }
	Shared<TheftTicket> TryReserve(Ref<ThiefController>) override { return none; }
	void Commit(Shared<TheftTicket>) override {}
};
