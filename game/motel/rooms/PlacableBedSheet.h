#pragma once
#include "game/player/items/PlacableItem.h"

class ObjectPlacingPoint;

// Bedding, folded until it is laid on a bed: only there does a room count it.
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

// A bed that is bought. It moves only without its bedding, which would hang in the air.
class Bed : public PlacableItem {
public:
	void OnInteract() override;
};
