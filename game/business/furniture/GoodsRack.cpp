/*
 * Keeps the totals of one rack and decides what a tap, a hint or a sale may do with it.
 * InitializeRack has to run first, since it gives the shelves their indexes and their way back to
 * the rack. From then on the shelves report units through UpdatePlacedItems, and the hint and the
 * sale check read that count instead of searching the shelves.
 */
#include "game/business/furniture/GoodsRack.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "game/business/furniture/GoodsShelf.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/shell/Permissions.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

REGISTER(GoodsRack)

void GoodsRack::InitializeRack() {
	placedItemsCount = totalRackItemsPlacersCount = 0;
	for (int i = 0; i < int(shelves.size()); i++)
		totalRackItemsPlacersCount += shelves[std::size_t(i)]->InitializeShelf(i, this);
	// This is an average, rounded down: two shelves with 4 and 5 places give 9 / 2 = 4. A rack
	// without shelves would divide by zero.
	totalShelfItemsPlacersCount = shelves.empty() ? 0 : totalRackItemsPlacersCount / int(shelves.size());
}

bool GoodsRack::IsStanding() const { return itemsSavingProps->isPlacedRight && !isObjectInteracting; }
int GoodsRack::RackId() const { return itemsSavingProps->itemUniqueId; }
Ref<GoodsShelf> GoodsRack::Shelf(int index) const { return At(shelves, index); }

Ref<SceneObject> GoodsRack::GetItemInShelf(int shelf, int place) const {
	const Ref<GoodsShelf> found = Shelf(shelf);
	return found ? found->GetItemInPlace(place) : none;
}

void GoodsRack::RemoveItemFromRack(int shelf, int place) { IfThere(Shelf(shelf))->RemoveItemFromShelf(place); }

// ---- hints

void GoodsRack::OnHoverItems() {
	const Ref<GameController> game = GameController::instance;
	// An occupied rack fails this test even with free hands, so the worker warning comes before
	// those about held items and tools.
	if (game->AreHandsFree() && !isStockerOccupyRack) {
		OfferTap(Object(), (IsStanding() ? "Tap And Hold To Reposition " : "Tap To Pick ") + itemName);
		if (May(Permission::Sell))
			OfferPrice(itemSellPrice);
	} else if (isStockerOccupyRack) {
		Warn("Worker is using this rack");
	} else if (game->currentPicketItem && IsStanding()) {
		Warn(GetRemainingPlaceCount() > 0 ? "Tap to Place Items In Rack" : "This Rack Is Full");
	} else if (game->currentPickedTool) {
		BusinessFurniture::OnHoverItems(); // shows the price if the player holds the sell tool
	} else {
		Hint(itemName, HoverInstructionType::Unknown);
	}
}

// ---- moving

bool GoodsRack::CanPickItem() { return !isStockerOccupyRack; }

void GoodsRack::OnInteract() {
	// With free hands, a tap on a standing rack does nothing here. The long press comes through
	// GoodsShelf::PickItem, which calls OnPickItem directly.
	if (GameController::instance->currentPickedTool)
		BusinessFurniture::OnInteract(); // sells the rack if the player holds the sell tool
	else if (GameController::instance->AreHandsFree() && !IsStanding())
		OnPickItem();
}

void GoodsRack::OnPickItem() {
	if (!May(Permission::MoveRacks))
		Say(followTutorial);
	else if (CanPickItem())
		TakeUp();
}

// ---- selling

void GoodsRack::SellItem() { TakeToolAndSell(); }

void GoodsRack::OnSellItem() {
	if (placedItemsCount > 0)
		Say("Can Not Sell Filled Rack!");
	else
		BusinessFurniture::OnSellItem();
}

// ---- setting up a new or restored rack

void GoodsRack::OnNewSpawnItem() {
	InitializeRack();
	BusinessFurniture::OnNewSpawnItem();
}

void GoodsRack::OnSpawnSavedItem(Vec3 defaultPosition) {
	// The base call can join the rack to its business at once, so the shelves and totals have to
	// be ready before it.
	InitializeRack();
	BusinessFurniture::OnSpawnSavedItem(defaultPosition);
}

void GoodsRack::ShowDummyProducts(bool show) {
	static constexpr int anyProducts = 10, manyProducts = 60; // percent of a shelf
	// Stops at the shorter list. With 12 places, 1 unit is 8% and shows no picture, 7 are 58% and
	// show the partial one, 8 are 67% and show the full one.
	for (std::size_t i = 0; i < std::min(shelves.size(), completelyFilledShelfProducts.size()); i++) {
		const int percent = shelves[i]->GetProductsPercentage();
		IfThere(completelyFilledShelfProducts[i])->Activate(show && percent >= manyProducts);
		if (i < partialyFilledShelfProducts.size())
			IfThere(partialyFilledShelfProducts[i])->Activate(show && percent >= anyProducts && percent < manyProducts);
	}
}
