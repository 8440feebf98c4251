#include "game/farm/market/CustomerRackShelf.h"

#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Model.h"
#include "engine/ui/Widgets.h"
#include "game/business/Places.h"
#include "game/logistics/barn/IRackItem.h"
#include "game/farm/hub/FarmManager.h"
#include "game/farm/market/CustomerRack.h"
#include "game/farm/market/FarmCustomerDataManager.h"
#include "game/farm/market/ICustomerRackItem.h"
#include "game/logistics/catalogue/ItemTypes.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameController.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(CustomerRackShelf)

static constexpr float glideSeconds = 0.5f;

int CustomerRackShelf::InitializeShelf(int index, Ref<CustomerRack> rack) {
	shelfIndex = index;
	containingRack = rack;
	shelfItemPlacers.clear();
	for (const std::string& joint : joints) {
		const Ref<SceneObject> point = NewObject(joint, Object());
		Pose place = point->WorldPose();
		rack->Find<Model>()->FindJoint(joint, place);
		point->SetPosition(place.position);
		point->SetRotation(place.rotation);
		shelfItemPlacers.emplace_back().itemPlacerPoint = point;
	}
	return GetTotalSlots();
}

// ---- looked at, tapped: without anything in the hands it is the rack that is meant

void CustomerRackShelf::OnHoverItems() {
	const Ref<UIController> screen = UIController::instance;
	const Ref<GameController> game = GameController::instance;
	std::string prompt;
	if (!game->currentPicketItem) {
		containingRack->OnHoverItems();
		return;
	}
	if (containingRack->isStockerOccupyRack)
		prompt = "Worker is using this rack";
	else if (!containingRack->IsStanding())
		prompt = "Place Rack Properly First";
	else if (GetEmptyPlacerPointIndex() < 0)
		prompt = "This Shelf Is Full";
	else
		prompt = shelfItemName.empty() ? "Tap to Place Items In Shelf" : Format("Tap to Place {0} In Shelf", shelfItemName);
	screen->DisplayHoverObjectName(prompt, true, int(HoverInstructionType::Warning));
	screen->OnChangeInteraction(int(InteractType::Place), true);
}

void CustomerRackShelf::OnInteract() {
	const Ref<GameController> game = GameController::instance;
	if (containingRack->isStockerOccupyRack)
		UIController::instance->DisplayInstructions("Worker is using this rack");
	else if (game->currentPicketItem)
		OnPlayerPlaceItemInShelf();
	else
		containingRack->OnInteract();
}

void CustomerRackShelf::TurnOffOutline() { containingRack->TurnOffOutline(); }
void CustomerRackShelf::PickItem() { containingRack->OnPickItem(); }
bool CustomerRackShelf::CanPickItem() { return containingRack->CanPickItem(); }
bool CustomerRackShelf::IsPlacedRight() { return containingRack->IsStanding(); }
void CustomerRackShelf::SellItem() { containingRack->SellItem(); }

// ---- filled

std::string CustomerRackShelf::WhyNot(Ref<SceneObject> item) const {
	const Ref<ICustomerRackItem> goods = item->Find<ICustomerRackItem>();
	if (!containingRack->IsStanding())
		return "Rack must be placed properly first";
	if (GetEmptyPlacerPointIndex() < 0)
		return "This Shelf Is Full";
	if (!goods)
		return "This item cannot be placed in customer rack";
	if (!containingRack->CanRackAcceptItemType(goods->GetCustomerItemType()))
		return "This rack does not accept " + goods->GetDisplayName();
	if (const std::string reason = containingRack->CanAcceptItem(item); !reason.empty())
		return reason;
	return DoesItemMatchShelf(item) ? "" : Format("Can Only Place {0} In This Shelf!", shelfItemName);
}

void CustomerRackShelf::OnPlayerPlaceItemInShelf() {
	const Ref<UIController> screen = UIController::instance;
	const Ref<GameController> game = GameController::instance;
	const Ref<SceneObject> item = game->currentPicketItem;
	if (const std::string reason = WhyNot(item); !reason.empty()) {
		screen->DisplayInstructions(reason);
		return;
	}
	game->currentPicketItem = none; // it only flies there: nobody can tap or throw it meanwhile
	item->Find<ItemPickandPlace>()->itemCondition = ItemPickandPlace::ItemState::ready;
	PlaceItem(item, glideSeconds);
	screen->OnChangeInteraction(int(InteractType::Pick), false);
	screen->EnableThrowBtn(false, 0);
	SoundController::instance->OnPlayInteractionSound(SoundController::instance->itemPlaceSound);
}

// What was bought must be the very same, of what the farm makes only the kind counts.
bool CustomerRackShelf::DoesItemMatchShelf(Ref<SceneObject> item) const {
	if (currentShelfItemType < 0)
		return true;
	const int type = int(item->Find<ICustomerRackItem>()->GetCustomerItemType());
	if (type >= CustomerItemData::firstCrafted)
		return type == currentShelfItemType;
	const Ref<ItemPickandPlace> bought = item->Find<ItemPickandPlace>();
	return !bought || (int(bought->mainCat) == currentCatId && bought->SubCatId == currentSubCatId && bought->itemId == currentItemId);
}

Shared<CustomerItemData> CustomerRackShelf::CreateSaveData(Ref<SceneObject> item) const {
	const Ref<ICustomerRackItem> goods = item->Find<ICustomerRackItem>();
	const Shared<CustomerItemData> record = New<CustomerItemData>();
	record->rackId = containingRack->RackId();
	record->rackShelfId = shelfIndex;
	record->itemType = int(goods->GetCustomerItemType());
	record->itemUniqueId = goods->GetItemUniqueId();
	record->sellingPrice = goods->GetSellingPrice();
	if (record->IsCraftedItem())
		return record;
	if (const Ref<ItemPickandPlace> bought = item->Find<ItemPickandPlace>()) {
		record->catId = int(bought->mainCat);
		record->subCatId = bought->SubCatId;
		record->itemId = bought->itemId;
	}
	const Ref<IRackItem> unit = item->Find<IRackItem>();
	if (const Shared<RackItemSaveData> unitRecord = unit ? unit->GetRackItemSaveData() : none) {
		record->fillSize = unitRecord->fillSize;
		if (record->sellingPrice < 1)
			record->sellingPrice = unitRecord->sellingPrice;
	}
	return record;
}

// From now on it belongs to the market's books and no more to the farm's.
void CustomerRackShelf::PlaceItem(Ref<SceneObject> item, float seconds) {
	const int place = GetEmptyPlacerPointIndex();
	if (place < 0)
		return;
	const Shared<CustomerItemData> record = CreateSaveData(item);
	record->rackShelfPlaceId = place;
	Occupy(record, item, place);
	GlideInto(item, GetShelfItemPlacerPoint(place), seconds);
	FarmCustomerDataManager::instance->AddItemToCustomerRack(record);

	const Ref<IRackItem> unit = record->IsBoughtItem() ? item->Find<IRackItem>() : none;
	if (const Shared<RackItemSaveData> unitRecord = unit ? unit->GetRackItemSaveData() : none) {
		unitRecord->itemLocationType = int(ItemLocationType::InCustomerRack);
		if (unit->GetFarmContainerType() != FarmContainerType::None)
			FarmManager::instance->RemoveRackItem(unitRecord, unit->GetFarmContainerType());
	}
}

void CustomerRackShelf::PutBack(Shared<CustomerItemData> record, Ref<SceneObject> item, int place) {
	Occupy(record, item, place);
	Return(place);
}

void CustomerRackShelf::Return(int place) {
	const Ref<SceneObject> item = GetItemInPlace(place);
	StopTweens(item);
	item->PutUnder(GetShelfItemPlacerPoint(place), KeepPose::UnderParent);
	item->SetLocalPosition({});
	item->SetLocalRotation({});
	item->SetLocalScale({1, 1, 1});
	item->Find<ICustomerRackItem>()->ShowItemVisually();
}

void CustomerRackShelf::Occupy(Shared<CustomerItemData> record, Ref<SceneObject> item, int place) {
	if (const Ref<RigidBody> body = item->Find<RigidBody>()) {
		body->isKinematic = true;
		body->hasGravity = false;
	}
	for (const Ref<Collider>& collider : item->FindAllBelow<Collider>())
		collider->Disable();
	CustomerRackItemPlacer& placer = shelfItemPlacers.at(std::size_t(place));
	placer.isOccupied = true;
	placer.placedItemProps = record;
	placer.placedItemRef = item;
	containingRack->UpdatePlacedItems(1);
	UpdateShelfTracking(*record, item->Find<ICustomerRackItem>()->GetDisplayName());
}

// ---- emptied

void CustomerRackShelf::RemoveItemFromShelf(int place) {
	const Ref<SceneObject> item = GetItemInPlace(place);
	ClearPlacerAtIndex(place);
	Destroy(item);
}

void CustomerRackShelf::ClearPlacerAtIndex(int place) {
	if (!HasPlace(place) || !shelfItemPlacers[std::size_t(place)].isOccupied)
		return;
	CustomerRackItemPlacer& placer = shelfItemPlacers[std::size_t(place)];
	placer.isOccupied = false;
	placer.placedItemProps = none;
	placer.placedItemRef = none;
	containingRack->UpdatePlacedItems(-1);
	if (GetAvailableSlotCount() == GetTotalSlots()) {
		CustomerItemData nothing;
		nothing.itemType = -1;
		UpdateShelfTracking(nothing, "");
	}
}

// ---- what it says

void CustomerRackShelf::UpdateShelfTracking(const CustomerItemData& record, const std::string& name) {
	currentShelfItemType = record.itemType;
	currentCatId = record.catId;
	currentSubCatId = record.subCatId;
	currentItemId = record.itemId;
	shelfItemName = name;
	if (shelfItemsPriceText)
		ShowPlain(shelfItemsPriceText, currentShelfItemType < 0 ? "$00.00" : "$" + FormatNumber("#####0.00", record.sellingPrice));
}

int CustomerRackShelf::GetAvailableSlotCount() const {
	return int(std::count_if(shelfItemPlacers.begin(), shelfItemPlacers.end(), [](const CustomerRackItemPlacer& placer) { return !placer.isOccupied; }));
}

int CustomerRackShelf::GetEmptyPlacerPointIndex() const {
	const auto free = std::find_if(shelfItemPlacers.begin(), shelfItemPlacers.end(), [](const CustomerRackItemPlacer& placer) { return !placer.isOccupied; });
	return free == shelfItemPlacers.end() ? -1 : int(free - shelfItemPlacers.begin());
}

Ref<SceneObject> CustomerRackShelf::GetShelfItemPlacerPoint(int place) const {
	return HasPlace(place) ? shelfItemPlacers[std::size_t(place)].itemPlacerPoint : none;
}

Ref<SceneObject> CustomerRackShelf::GetItemInPlace(int place) const {
	return HasPlace(place) ? shelfItemPlacers[std::size_t(place)].placedItemRef : none;
}
