#pragma once
#include "game/business/furniture/Reservable.h"
#include "game/player/interaction/InteractableObjects.h"
#include "game/player/items/ItemPickandPlace.h"

class AnimalItemData;
class EggCrate;
class RigidBody;
struct EggData;
struct EggSaveData;
struct ItemKey;
enum class EggState;

// An egg. It lies in its pen until it is put into a crate, a coop or an incubator. It breaks when the player throws it.
class Egg : public ItemPickandPlace, public InteractableObjects, public CollisionListener, public Reservable {
public:
	Ref<AnimalItemData> FIELD(sourceAnimalData); // the kind of animal that laid the egg
	Ref<RigidBody> FIELD(rb);
	float FIELD(maxRandomTorque) = 2;
	SoundName FIELD(breakSound);

	Shared<EggSaveData> eggSaveData; // the save list holds the same record
	bool hasLanded = false, isThrow = false;
	bool isSelfCollected = false; // the player has put the egg into a crate

	// ---- falling to the ground after it is laid

	void InitializeData(Shared<EggSaveData> saveData);
	void SpawnAsNewEgg();
	void OnCollisionWithPenGround(int penId);
	void OnEggLanded();
	Routine MakeKinematicWithDelay();
	Routine DetectLanding(); // waits until an egg outside the pens has come to rest
	void SaveEggPosition();

	// ---- the player

	void OnHoverItems() override;
	void OnInteract() override;
	void PickUpEgg();
	void ThrowPickedObjects() override;
	void OnCollisionBegin(Ref<Collider> ground, Vec3 point, float speed) override;

	// ---- moving into a crate, coop or incubator

	bool IsCompatibleWithCrate(Ref<EggCrate> crate) const;
	Shared<EggData> GetEggData() const; // returns none if such eggs aren't for sale
	void LeavePen();                    // takes the egg off its pen's list
	void MoveInto(EggState state, int holder, const ItemKey& holderKind, int slot); // changes only the record; the caller moves the object
	void LieStill();                    // for an egg in a container: stops it from falling and from being touched
	bool IsReservedBySameEmployee(int workerId) const { return IsReservedBy(workerId); }

	// ---- loading

	void OnSpawnSavedEgg(Shared<EggSaveData> saveData);
	void SpawnAtOutside();
	void ResetDataInSaving();

private:
	bool IsInUse() const override { return IsOnTheMove(); }
	bool IsInTheAir() const;
	void BreakApart();
};
