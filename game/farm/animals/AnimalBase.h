#pragma once
#include "game/farm/animals/AnimalSaveData.h"
#include "game/farm/hub/IFarmContainer.h"
#include "game/player/interaction/InteractableObjects.h"
#include "game/player/items/ItemPickandPlace.h"

class AnimalAI;
class AnimalItemData;
class AnimalPen;
class Animator;
class NavAgent;
class RigidBody;
struct AnimalGrowthStageData;

// What an animal did before it grew into another object.
struct AIStateSnapshot {
	std::string currentState = "Idle";
	bool wasEating = false, wasDrinking = false, wasSleeping = false;
	Vec3 targetFeedPosition, targetWaterPosition;
};

// The body of a farm animal: what the player looks at, carries and throws into a pen. It holds the animal's record, and
// drives its brain while it may move.
class AnimalBase : public ItemPickandPlace, public InteractableObjects, public IRuntimeSpawn, public IFarmContainer {
public:
	Ref<RigidBody> FIELD(rb);
	Ref<Collider> FIELD(animalCollider);
	Ref<NavAgent> FIELD(agent);
	Ref<Animator> FIELD(animator);
	Ref<AnimalAI> FIELD(animalAI);

	Ref<AnimalItemData> animalItemData; // what it is
	Shared<AnimalSaveData> saveData;
	bool canMove = false;
	bool isPicked = false; // until it touches the ground of a pen
	bool isInitialized = false;

	void OnEveryFrame() override;
	void ThrowPickedObjects() override;
	void ResetDynamicItemColliders(bool isPlacedRight, bool enableChildColliders) override;

	FarmContainerType GetContainerType() const override { return FarmContainerType::None; }
	void OnNewSpawnItem() override;
	void OnSpawnSavedItem(Vec3 defaultPosition) override;
	void OnHoverItems() override;
	void OnInteract() override;

	virtual void LayEgg() {}
	virtual void OnAnimalDeath() {}
	virtual void InitializeData(Shared<AnimalSaveData> record);     // a new animal
	virtual void OnSpawnSavedAnimal(Shared<AnimalSaveData> record); // one from the saved game
	virtual bool CannotPick() const { return false; }
	virtual void OnCollisionWithPenGround(int penId); // the floor of a pen tells

	void BecomeKind(Ref<AnimalItemData> kind);
	void PickUpAnimal();
	void SettleIn(Ref<AnimalPen> pen);
	void KeepPose(); // in its record
	void EnableAI(bool enable);

	// ---- growing: the next stage's object takes over the number and the record

	float GetCurrentStageDuration() const;
	AnimalGrowthStage GetNextStage() const;
	AnimalGrowthStageData GetStageData(AnimalGrowthStage stage) const;
	void GrowToNextStage();
	void OnGrowthStageChanged(AnimalGrowthStage stage) { saveData->growthStage = stage; }
	AIStateSnapshot CaptureAIState() const;
	Routine RestoreAIStateDelayed(Ref<AnimalBase> grown, AIStateSnapshot snapshot);
	std::string GetCurrentAIState() const;
	bool IsCurrentlyEating() const { return IsAnimated("IsEating"); }
	bool IsCurrentlyDrinking() const { return IsAnimated("IsDrinking"); }
	bool IsCurrentlySleeping() const { return IsAnimated("IsSleeping"); }
	Vec3 GetCurrentFeedTarget() const { return {}; }
	Vec3 GetCurrentWaterTarget() const { return {}; }

protected:
	virtual void Live() {} // in every frame in which it may move
	Ref<AnimalPen> Pen() const; // in which it lives; none outside
	void LeavePen();

private:
	bool MayLeave() const;
	std::string WhyNotIn(Ref<AnimalPen> pen) const;
	void PutOutside();
	Routine MakeKinematicWithDelay();
	bool IsAnimated(const char* flag) const;
};
