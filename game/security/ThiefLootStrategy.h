#pragma once
#include "engine/core/Behaviour.h"

class ThiefController;
class ThiefLootStrategy;

enum class LootKind { Cash, Animal, Egg, MilkBottle };

// One theft, from the moment a thief plans it until the loot is back or lost.
struct TheftTicket : Record {
	LootKind kind = LootKind::Cash;
	Ref<ThiefLootStrategy> strategy;
	Ref<SceneObject> targetPoint;
	int payloadId = -1; // number of the stolen thing; -1: it is money
	int value = 0;      // the stolen money; set by Commit()
	Ref<SceneObject> carryVisualPrefab; // the loot that the thief carries in his hand; optional
	Shared<Record> handle;              // further data of the strategy
};

// One kind of loot. Tells where thieves find it, and how the player gets it back.
class ThiefLootStrategy : public Behaviour {
public:
	virtual LootKind Kind() const = 0;
	virtual bool HasAvailableLoot() = 0;
	virtual Shared<TheftTicket> TryReserve(Ref<ThiefController> thief) = 0; // returns the planned theft; none: there is nothing to take
	virtual void Commit(Shared<TheftTicket> ticket) = 0;      // the thief takes the loot
	virtual void Release(Shared<TheftTicket>) {}              // the thief gives up what he reserved
	virtual void Recover(Shared<TheftTicket>) {}              // the player gets the loot back at once
	virtual void Drop(Shared<TheftTicket>, Vec3 /*place*/) {} // the loot falls to the ground, where the player can pick it up
};
