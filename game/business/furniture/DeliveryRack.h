#pragma once
#include "game/player/items/PlacableItem.h"
#include "game/player/items/StockerInterfaces.h"

// Something that takes the pieces of a delivery: a shelf, a rack or a machine's container.
class TakesPieces {
public:
	virtual ~TakesPieces() = default;
	virtual Ref<SceneObject> TakePiece(Ref<SceneObject> piece) = 0; // reserves a place for the piece and returns it; none: all are taken
};

// A box of delivered goods, which the player carries to a shelf or a machine. There, one piece after the other glides into its place. The
// empty box disappears. Only the number of its pieces is saved.
class DeliveryRack : public PlacableItem, public ISellItem {
public:
	Ref<SceneObject> FIELD(productsContaienr); // its children are the pieces, the uppermost last
	SoundName FIELD(placeItemSound);
	std::string FIELD(fullText); // said when no place is free; "": it stops silently
	std::string FIELD(busyText) = "Products Placing On Rack";
	std::string FIELD(placedEvent); // event reported after the player has unloaded pieces; the item is added, such as "_Food_1_0"

	bool isPlacingProducts = false;

	void Unload(Ref<TakesPieces> target, bool byPlayer = true);

	void OnInteract() override;
	void PlaceItem() override;
	void ThrowPickedObjects() override;
	void SellItem() override;
	void OnSellItem() override;
	void OnSpawnSavedItem(Vec3 defaultPosition) override;

protected:
	virtual Ref<SceneObject> PieceFor(Ref<SceneObject> shown) { return shown; } // what goes into the next place for a piece in the box; may be a new object
	virtual void OnSpent() {}    // called when the last piece has got its place, while it is still gliding there
	virtual void OnUnloaded() {} // after each unloading, before an empty box disappears
	std::string FullHandsText() const override { return "Item is already picked"; }

private:
	Routine PlacePieces(Ref<TakesPieces> target, bool byPlayer);
	void HoldHigher(int piecesLeft);
	void Spend(bool byPlayer);
	void OnEmptyDeliveryRack(bool byPlayer);
	bool IsBusy() const;
};
