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

// Remembers what a young animal was doing when it grew up, for its new object.
struct AIStateSnapshot {
	std::string currentState = "Idle";
	bool wasEating = false, wasDrinking = false, wasSleeping = false;
	Vec3 targetFeedPosition, targetWaterPosition;
};

// The body of a farm animal, which the player looks at, carries and throws into a pen. It holds the animal's record, and
// updates its brain while the animal may move.
class AnimalBase : public ItemPickandPlace, public InteractableObjects, public IRuntimeSpawn, public IFarmContainer {
public:
	Ref<RigidBody> FIELD(rb);
	Ref<Collider> FIELD(animalCollider);
	Ref<NavAgent> FIELD(agent);
	Ref<Animator> FIELD(animator);
	Ref<AnimalAI> FIELD(animalAI);

	Ref<AnimalItemData> animalItemData; // the animal's entry in the catalogue
	Shared<AnimalSaveData> saveData;
	bool canMove = false;
	bool isPicked = false; // the player carried the animal, and it hasn't touched the floor of a pen since
	bool isInitialized = false;

	void OnEveryFrame() override;
	void ThrowPickedObjects() override;
	void ResetDynamicItemColliders(bool isPlacedRight, bool enableChildColliders) override;

	FarmContainerType GetContainerType() const override { return FarmContainerType::None; }
	void OnNewSpawnItem() override;
	void OnSpawnSavedItem(Vec3 defaultPosition) override;
	void OnHoverItems() override;
	void OnInteract() override;

	bool IsPlacedRight() const override { return bool(Pen()); }
	virtual void LayEgg() {}
	virtual void OnAnimalDeath() {}
	virtual void InitializeData(Shared<AnimalSaveData> record);     // for a new animal, or one that has just grown up
	virtual void OnSpawnSavedAnimal(Shared<AnimalSaveData> record); // for an animal from the saved game
	virtual bool CannotPick() const { return false; }
	virtual void OnCollisionWithPenGround(int penId);
	void OnStayOnPenGround(int penId);

	void BecomeKind(Ref<AnimalItemData> kind);
	void PickUpAnimal();
	void SettleIn(Ref<AnimalPen> pen);
	void SavePose(); // writes the animal's place and rotation into its record
	void EnableAI(bool enable);

	// ---- growing

	float GetCurrentStageDuration() const;
	AnimalGrowthStage GetNextStage() const;
	AnimalGrowthStageData GetStageData(AnimalGrowthStage stage) const;
	void GrowToNextStage(); // replaces the animal by the next stage's object, which takes over the number and the record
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
	virtual void UpdateLife() {} // called in each frame in which the animal may move
	Ref<AnimalPen> Pen() const; // returns the pen in which the animal lives; none: it is outside
	void LeavePen();

private:
	bool CanBeTaken() const;
	std::string RefusalReason(Ref<AnimalPen> pen) const;
	void PutOutside();
	Routine MakeKinematicWithDelay();
	bool IsAnimated(const char* flag) const;
};
