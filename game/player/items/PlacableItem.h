#pragma once
#include "game/player/interaction/InteractableObjects.h"
#include "game/player/items/ItemPickandPlace.h"

// Something bought that can stand anywhere: carried, set down freely, thrown, taken up again and sold.
class PlacableItem : public ItemPickandPlace, public InteractableObjects, public IRuntimeSpawn {
public:
	std::string FIELD(sellText) = "Tap to Sell!";

	void OnPickItem() override { OnInteract(); }
	void OnPlaceItemDynamically() override;
	void ThrowPickedObjects() override;
	void ResetDynamicItemColliders(bool isPlacedRight, bool enableChildColliders) override;

	void OnHoverItems() override;
	void OnInteract() override;
	void OnNewSpawnItem() override;
	void OnSpawnSavedItem(Vec3 defaultPosition) override;

protected:
	virtual void TakeUp();
	virtual bool WorksHere() const { return true; } // false where it is only put down, such as a cafe's table in a motel room
	void PutBack(); // puts it where it stood before the player took it
	virtual std::string FullHandsText() const { return "Item is already Selected"; } // said when the player taps it with full hands
};
