#pragma once
#include "game/security/CashTheftStrategy.h"

#include <set>

// Where a thief stands to rob a checkout counter.
struct RobTarget {
	Ref<SceneObject> FIELD(point);
	int FIELD(counterIndex) = 0;
};

// Thieves rob the counters that are the player's.
class CounterCashTheftStrategy : public CashTheftStrategy {
public:
	std::vector<RobTarget> FIELD(robTargets);

protected:
	std::vector<Ref<SceneObject>> OpenTargets() const override;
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
