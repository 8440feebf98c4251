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

// An egg: laid, it falls, rolls and lies in its pen until somebody puts it into a crate, a coop or an incubator. Thrown, it breaks.
class Egg : public ItemPickandPlace, public InteractableObjects, public CollisionListener, public Reservable {
public:
	Ref<AnimalItemData> FIELD(sourceAnimalData); // who laid it
	Ref<RigidBody> FIELD(rb);
	float FIELD(maxRandomTorque) = 2;
	SoundName FIELD(breakSound);

	Shared<EggSaveData> eggSaveData; // the save list holds the same record
	bool hasLanded = false, isThrow = false;
	bool isSelfCollected = false; // on its way into a crate

	// ---- from the hen to the ground

	void InitializeData(Shared<EggSaveData> saveData);
	void SpawnAsNewEgg();
	void OnCollisionWithPenGround(int penId);
	void OnEggLanded();
	Routine MakeKinematicWithDelay();
	Routine DetectLanding(); // elsewhere than in a pen
	void SaveEggPosition();

	// ---- the player

	void OnHoverItems() override;
	void OnInteract() override;
	void PickUpEgg();
	void ThrowPickedObjects() override;
	void OnCollisionBegin(Ref<Collider> ground, Vec3 point, float speed) override;

	// ---- whoever collects it

	bool IsCompatibleWithCrate(Ref<EggCrate> crate) const;
	Shared<EggData> GetEggData() const; // none: its animal's eggs aren't for sale
	void LeavePen();                    // it no longer counts there
	void MoveInto(EggState state, int holder, const ItemKey& holderKind, int slot); // in the books: it still has to get there
	void LieStill();                    // in a container: it neither falls nor is touched
	bool IsReservedBySameEmployee(int workerId) const { return IsReservedBy(workerId); }

	// ---- loaded

	void OnSpawnSavedEgg(Shared<EggSaveData> saveData);
	void SpawnAtOutside();
	void ResetDataInSaving();

private:
	bool IsInUse() const override;
	bool IsInTheAir() const;
	void BreakApart();
};
