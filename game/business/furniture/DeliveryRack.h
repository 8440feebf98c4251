#pragma once
#include "game/player/items/PlacableItem.h"
#include "game/player/items/StockerInterfaces.h"

// Where pieces of a delivery go: a shelf, a container of a machine.
class TakesPieces {
public:
	virtual ~TakesPieces() = default;
	virtual Ref<SceneObject> TakePiece(Ref<SceneObject> piece) = 0; // notes it, and answers its place; none: all is full
};

// Delivered goods that the player carries to a shelf or a machine, where piece after piece glides into its place. Empty,
// it is gone. Of its pieces the count is saved.
class DeliveryRack : public PlacableItem, public ISellItem {
public:
	Ref<SceneObject> FIELD(productsContaienr); // its children are the pieces
	SoundName FIELD(placeItemSound);
	std::string FIELD(fullText) = "Rack Shelf is filled";
	std::string FIELD(busyText) = "Products Placing On Rack";
	std::string FIELD(placedEvent); // followed by what it is: "_Food_1_0"

	bool isPlacingProducts = false;

	void Unload(Ref<TakesPieces> target, bool byPlayer = true);

	void OnInteract() override;
	void PlaceItem() override;
	void ThrowPickedObjects() override;
	void SellItem() override;
	void OnSellItem() override;
	void OnSpawnSavedItem(Vec3 defaultPosition) override;

protected:
	virtual Ref<SceneObject> NextPiece() { return productsContaienr->Child(0); } // a new object may replace it
	virtual void OnSpent() {}    // its last piece has its place, though it still flies there: lessons hear of it now
	virtual void OnUnloaded() {} // after each run, before it is gone
	std::string FullHandsText() const override { return "Item is already picked"; }

private:
	Routine PlacePieces(Ref<TakesPieces> target, bool byPlayer);
	void Spend(bool byPlayer);
	void OnEmptyDeliveryRack(bool byPlayer);
	bool IsBusy() const;
};
