#pragma once
#include "game/player/items/PlacableItem.h"

class ObjectPlacingPoint;

// Bedding, folded until it is laid on a bed. Only on a bed does it belong to the room.
class PlacableBedSheet : public PlacableItem {
public:
	Ref<SceneObject> FIELD(placedBedSheet);   // the model of bedding on a wide bed
	Ref<SceneObject> FIELD(placedOnSmallBed); // the model of bedding on a narrow bed

	static bool LiesOn(Ref<ObjectPlacingPoint> bed);

	std::vector<PlacementRayHitData> FindPlace() const override;
	std::optional<Pose> FindHolder(const std::vector<PlacementRayHitData>& hits) override;
	void OnPlaceItemDynamically() override;
	void ThrowPickedObjects() override;

protected:
	void JoinPlace() override;

private:
	void Spread(bool isSpread);

	Ref<ObjectPlacingPoint> bed; // the bed on which the bedding lies, or would lie if the player let go
};

// A bed from the store. The player has to take the bedding off before moving it.
class Bed : public PlacableItem {
public:
	void OnInteract() override;
};
