#include "game/farm/market/CustomerRack.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/business/Report.h"
#include "game/business/TriggerArea.h"
#include "game/farm/hub/FarmManager.h"
#include "game/farm/market/CustomerRackShelf.h"
#include "game/farm/market/ICustomerRackItem.h"
#include "game/logistics/catalogue/ItemTypes.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/progression/tutorial/ItemLessons.h"
#include "game/shell/app/GameController.h"
#include "game/ui/UIController.h"

#include <algorithm>
#include <cmath>

REGISTER(CustomerRack)

static constexpr int anyProducts = 10, manyProducts = 60; // percent of a shelf

static bool AreHandsFree() {
	const Ref<GameController> game = GameController::instance;
	return !game->currentPicketItem && !game->currentPickedTool && !game->IsMountedOnTrolley();
}

void CustomerRack::InitializeRack() {
	placedItemsCount = totalRackItemsPlacersCount = 0;
	for (int i = 0; i < int(shelves.size()); i++)
		totalRackItemsPlacersCount += shelves[std::size_t(i)]->InitializeShelf(i, this);
	totalShelfItemsPlacersCount = shelves.empty() ? 0 : totalRackItemsPlacersCount / int(shelves.size());
}

bool CustomerRack::IsStanding() const {
	return itemsSavingProps->isPlacedRight && !isObjectInteracting;
}

int CustomerRack::RackId() const {
	return itemsSavingProps->itemUniqueId;
}

// ---- looked at

void CustomerRack::OnHoverItems() {
	const Ref<UIController> screen = UIController::instance;
	const Ref<GameController> game = GameController::instance;
	if (AreHandsFree() && !isStockerOccupyRack) {
		screen->OfferTap(Object(), (IsStanding() ? "Tap And Hold To Reposition " : "Tap To Pick ") + itemName);
		if (GameTutorialManager::instance->IsAreaTutorialComplete("Open_Motel"))
			screen->UpdateSellingPrice(Format("${0}", itemSellPrice));
	} else if (isStockerOccupyRack) {
		screen->DisplayHoverObjectName("Worker is using this rack", true, int(HoverInstructionType::Warning));
	} else if (game->currentPicketItem) {
		screen->DisplayHoverObjectName(GetRemainingPlaceCount() > 0 ? "Tap to Place Items In Rack" : "This Rack Is Full", true, int(HoverInstructionType::Warning));
	} else {
		BusinessFurniture::OnHoverItems(); // with the sell tool
	}
}

void CustomerRack::TurnOffOutline() {
	BusinessFurniture::TurnOffOutline();
	UIController::instance->UpdateSellingPrice("");
	UIController::instance->DisableSellBtn();
}

// ---- moved, while it is empty: a tap takes one that lies about, holding also one that stands

std::string CustomerRack::WhyBusy() const {
	return isStockerOccupyRack ? "Stocker is Placing Items" : placedItemsCount > 0 ? "Can Not Sell Filled Rack!" : "";
}

bool CustomerRack::CanPickItem() {
	return WhyBusy().empty();
}

void CustomerRack::OnInteract() {
	if (GameController::instance->currentPickedTool)
		BusinessFurniture::OnInteract(); // sells it, perhaps
	else if (AreHandsFree() && !IsStanding())
		OnPickItem();
}

void CustomerRack::OnPickItem() {
	if (!GameTutorialManager::instance->IsAreaTutorialComplete("Farm_ItemPlace", "F1Place_Animal_0_0"))
		UIController::instance->DisplayInstructions("Follow Tutorial Instrucions!");
	else if (CanPickItem())
		TakeUp();
}

void CustomerRack::OnPlaceItemDynamically() {
	const bool isInMarket = bool(LastArea(AreaType::CustomerMarket));
	BusinessFurniture::OnPlaceItemDynamically();
	if (!IsStanding())
		return;
	RewardXps(0);
	if (isInMarket)
		Report(Format("ItmPlcdRK_{0}_{1}_{2}", int(mainCat), SubCatId, itemId));
}

void CustomerRack::OnJoin() {
	int& number = itemsSavingProps->itemUniqueId;
	if (number < 0)
		number = FarmManager::instance->RegisterContainer(FarmContainerType::CustomerRack, Object());
	else
		FarmManager::instance->RegisterExistingContainer(FarmContainerType::CustomerRack, Object(), number);
}

void CustomerRack::OnLeave() {
	FarmManager::instance->RemoveContainer(FarmContainerType::CustomerRack, RackId());
}

void CustomerRack::SellItem() {
	std::string reason = CheckForSellItem();
	if (reason.empty())
		reason = WhyBusy();
	if (!reason.empty()) {
		UIController::instance->DisplayInstructions(reason);
		return;
	}
	UIController::instance->OnClickToolsButton("Sell Machine");
	OnSellItem();
}

// ---- new, or found again

void CustomerRack::OnNewSpawnItem() {
	InitializeRack();
	BusinessFurniture::OnNewSpawnItem();
}

void CustomerRack::OnSpawnSavedItem(Vec3 defaultPosition) {
	InitializeRack();
	BusinessFurniture::OnSpawnSavedItem(defaultPosition);
}

// ---- what it takes

bool CustomerRack::CanRackAcceptItemType(CustomerItemType type) {
	return customerAcceptItemTypes.empty() || std::count(customerAcceptItemTypes.begin(), customerAcceptItemTypes.end(), type) > 0;
}

bool CustomerRack::CanStockerOccupyRack() {
	return IsStanding() && !isStockerOccupyRack && !isFillingRack;
}

bool CustomerRack::CanStockerPlaceItem(CategoryName, int) {
	return false;
}

int CustomerRack::GetRemainingPlaceCount() {
	return totalRackItemsPlacersCount - placedItemsCount;
}

Ref<CustomerRackShelf> CustomerRack::FindShelfFor(Ref<SceneObject> item) const {
	for (const Ref<CustomerRackShelf>& shelf : shelves)
		if (shelf->GetAvailableSlotCount() > 0 && shelf->DoesItemMatchShelf(item))
			return shelf;
	return none;
}

bool CustomerRack::CanPlaceItemByEmployee(Ref<SceneObject> item) {
	const Ref<ICustomerRackItem> goods = item ? item->Find<ICustomerRackItem>() : none;
	return goods && CanRackAcceptItemType(goods->GetCustomerItemType()) && CanAcceptItemFromEmployee(item).empty() && FindShelfFor(item);
}

bool CustomerRack::PlaceItemByEmployee(Ref<SceneObject> item) {
	isStockerOccupyRack = false;
	const Ref<CustomerRackShelf> shelf = item && item->Find<ICustomerRackItem>() ? FindShelfFor(item) : none;
	IfThere(shelf)->PlaceItem(item, 0);
	return bool(shelf);
}

// ---- what stands in it

Ref<CustomerRackShelf> CustomerRack::Shelf(int index) const {
	return index >= 0 && index < int(shelves.size()) ? shelves[std::size_t(index)] : none;
}

Ref<SceneObject> CustomerRack::GetItemInShelf(int shelf, int place) const {
	const Ref<CustomerRackShelf> found = Shelf(shelf);
	return found ? found->GetItemInPlace(place) : none;
}

void CustomerRack::RemoveItemFromRack(int shelf, int place) {
	IfThere(Shelf(shelf))->RemoveItemFromShelf(place);
}

void CustomerRack::ClearItemFromShelf(int shelf, int place) {
	IfThere(Shelf(shelf))->ClearPlacerAtIndex(place);
}

// Pictures of goods in place of the goods themselves.
void CustomerRack::ShowDummyProducts(bool show) {
	for (std::size_t i = 0; i < std::min(shelves.size(), completelyFilledShelfProducts.size()); i++) {
		const int places = shelves[i]->GetTotalSlots(), taken = places - shelves[i]->GetAvailableSlotCount();
		const int percent = places > 0 ? int(std::nearbyint(100.f * float(taken) / float(places))) : 0;
		IfThere(completelyFilledShelfProducts[i])->Activate(show && percent >= manyProducts);
		if (i < partialyFilledShelfProducts.size())
			IfThere(partialyFilledShelfProducts[i])->Activate(show && percent >= anyProducts && percent < manyProducts);
	}
}
