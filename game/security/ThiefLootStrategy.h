#pragma once
#include "engine/core/Behaviour.h"

class ThiefController;
class ThiefLootStrategy;

enum class LootKind { Cash, Animal, Egg, MilkBottle };

// One theft, from the moment a thief plans it until everything is back, or lost.
struct TheftTicket : Record {
	LootKind kind = LootKind::Cash;
	Ref<ThiefLootStrategy> strategy;
	Ref<SceneObject> targetPoint;
	int payloadId = -1; // of a stolen thing
	int value = 0;      // money, known once it is taken
	Ref<SceneObject> carryVisualPrefab; // in the thief's hand; optional
	Shared<Record> handle;              // what else a strategy wants to remember
};

// One kind of loot: where thieves find it, and how the player gets it back.
class ThiefLootStrategy : public Behaviour {
public:
	virtual LootKind Kind() const = 0;
	virtual bool HasAvailableLoot() = 0;
	virtual Shared<TheftTicket> TryReserve(Ref<ThiefController> thief) = 0; // none: there is nothing to take
	virtual void Commit(Shared<TheftTicket> ticket) = 0;      // the thief takes it
	virtual void Release(Shared<TheftTicket>) {}              // he won't
	virtual void Recover(Shared<TheftTicket>) {}              // the player gets it back,
	virtual void Drop(Shared<TheftTicket>, Vec3 /*place*/) {} // or finds it there
};
