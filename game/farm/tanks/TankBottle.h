#pragma once
#include "game/logistics/barn/IRackItem.h"
#include "game/player/items/PlacableItem.h"

class AnimalTank;
class ClipPlayer;
struct ItemKey;

// The base of the feed bottle and the water bottle. The player carries it to a tank, and pours it in.
class TankBottle : public PlacableItem, public IRackItem {
public:
	int FIELD(maxCapacity) = 100;
	float FIELD(fillDuration) = 2;
	Ref<SceneObject> FIELD(visual); // shows how full the bottle is
	Ref<SceneObject> FIELD(particlePos);
	Ref<ClipPlayer> FIELD(anim);
	SoundName FIELD(pourSound);

	int currentAmount = 100;
	bool isFillingTank = false;
	Shared<RackItemSaveData> rackItemSaveData = New<RackItemSaveData>();

	void OnHoverItems() override;
	void OnInteract() override;
	void OnPickItem() override;
	void ThrowPickedObjects() override;
	void OnNewSpawnItem() override;

	void OnSpawnSavedItem(Vec3) override {}
	void OnSpawnSavedItem(Shared<RackItemSaveData> record) override;
	Shared<RackItemSaveData> GetRackItemSaveData() override { return rackItemSaveData; }
	FarmContainerType GetFarmContainerType() override;
	bool CanPlaceInRack() override { return false; }

	bool CanFillTank() const { return rackItemSaveData->fillSize >= 1 && !isFillingTank; }
	virtual bool CanFillThis(Ref<AnimalTank>) { return true; } // if not, tells the player why
	void StartFilling(Ref<AnimalTank> tank) { FillTankRoutine(tank); }

protected:
	virtual ItemKey TankBefore() const = 0; // returns the tank that lessons want to be placed before the player takes this bottle
	virtual void PlayParticles() = 0;
	virtual void StopParticles() = 0;

private:
	Routine FillTankRoutine(Ref<AnimalTank> tank);
	Routine GlideOver(Ref<AnimalTank> tank);
	void UpdateVisuals();

	Ref<SceneObject> pouringPlace;
};
