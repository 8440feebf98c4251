/*
 * Keeps the repair orders, their guns, the spare parts and the repair furniture together, and
 * answers questions about them for the screens, the lessons and the gunsmiths. An order begins
 * unsaved in CreateCustomerOrder; AddCustomerGun then puts its record into the saved list and its
 * gun into assembleGuns, and RemoveCustomerOrder takes out both. A gun and the saved list share
 * one OrderSaveableData, so a change through either is seen by both. InitializeRepairGunsData has
 * to run first, since it replaces the empty records with the loaded ones.
 */
#include "game/gunshop/repair/GunsManager.h"

#include "engine/core/Register.h"
#include "game/business/furniture/FurnitureNumbers.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/gunshop/counters/GunRepairCounter.h"
#include "game/gunshop/counters/GunShopCounterManager.h"
#include "game/gunshop/repair/AssembleGun.h"
#include "game/gunshop/repair/CustomerPickableGunRack.h"
#include "game/gunshop/repair/GunRepairFurniture.h"
#include "game/gunshop/repair/GunsRepairUI.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/save/Saved.h"
#include "game/staff/Employee.h"

#include <algorithm>

REGISTER(GunsManager)

static constexpr std::size_t mostOrders = 5;
static const Lesson returning{"RepairGun", "RepairGunPlaceOnShelf"}, furnishing{"RepairGun", "RepairFurniturePlace"};

// ---- loading

Routine GunsManager::InitializeRepairGunsData() {
	customersOrderSaveableData = Saved<CustomersGunSaveableData>("_CustomersOrderData", this);
	playerGunPartSaveableData = Saved<PlayerGunPartSaveableData>("_PlayerGunPartData", this);
	repairGunsRelatedData = Saved<RepairGunsRelatedData>("_RepairGunsData", this);
	Await(NextFrame());
	// Tables and racks must be enrolled by now: SetOrder sends a gun back to the counter if it
	// can't find its furniture by number.
	Await(RestoreEach(customersOrderSaveableData->orderSaveableData, {this, &GunsManager::SetOrder}));
	// Must follow the loading of the spare parts, because the button is shown only if there are
	// some.
	GunsRepairUI::instance->ShowPlayerGunPartInventoryBtn();
}

// Puts a saved gun back onto its table or rack. If that is gone, or the player carried the gun, it waits at the counter again.
void GunsManager::SetOrder(Shared<OrderSaveableData> order) {
	// The type is an index into availableGuns, so -1 (never set) and numbers past the end are
	// turned away before anything is spawned or added to assembleGuns.
	if (order->gunTypeId < 0 || order->gunTypeId >= int(availableGuns.size())) {
		LogWarning("There is no gun {0} to repair", order->gunTypeId);
		return;
	}
	const Ref<AssembleGun> gun = Spawn(availableGuns[std::size_t(order->gunTypeId)]);
	gun->Object()->Activate();
	// The gun takes the saved record itself, not a new one, so later repairs and moves go straight
	// into the save. SpawnGunParts comes after this so that it finds the record in place.
	gun->orderSaveableData = order;
	gun->SpawnGunParts();

	// At most one of table and rack is set, as each is looked up only if the order was last in
	// that area. For any other area both stay none, and the gun goes to the counter.
	const Ref<GunRepairFurniture> table = order->Area() == GunPlaceArea::ConfigurationTable ? GetRepairTable(order->repairTableId) : none;
	const Ref<CustomerPickableGunRack> rack = order->Area() == GunPlaceArea::RepairedGunShelf ? GetCustomerPickRepairGunRack(order->customerPickableRackId) : none;
	// A table holds one gun. If two saved orders name the same table, the second finds
	// gunNeedToRepair set and goes to the counter instead.
	if (table && !table->gunNeedToRepair) {
		table->SpawnSavedGun(gun);
	} else if (rack && rack->CanPlaceGun()) {
		rack->SpawnSavedGun(gun);
	} else {
		// The record is corrected along with the gun, or the next load would look for the old
		// table again.
		order->MoveTo(GunPlaceArea::RepairCounter);
		order->repairTableId = -1;
		RepairCounter(order->counterId)->SpawnSavedGunAtCounter(gun->Object());
	}
	assembleGuns.push_back(gun);
}

// Returns the counter with this id if it is a repair counter, else the first repair counter in the
// list, else none. The id is an index into all counters of the shop, so it can also point to one
// of another kind.
Ref<GunRepairCounter> GunsManager::RepairCounter(int id) const {
	const std::vector<Ref<GunShopCounter>>& counters = GunShopCounterManager::instance->gunShopPosCounters;
	if (id >= 0 && id < int(counters.size()))
		if (const Ref<GunRepairCounter> counter = counters[std::size_t(id)].As<GunRepairCounter>())
			return counter;
	for (const Ref<GunShopCounter>& counter : counters)
		if (const Ref<GunRepairCounter> repairs = counter.As<GunRepairCounter>())
			return repairs;
	return none;
}

// ---- orders

Shared<CustomerRepairOrder> GunsManager::CreateCustomerOrder() {
	const bool isFirst = !Lesson{"RepairGun", "CustomerServeAtRepairCounter"}.IsDone();
	// The first customer brings the gun of template 0, so that the lesson runs the same way for
	// everyone; later ones bring a random gun.
	const int kind = isFirst ? 0 : RandomInt(0, int(availableGuns.size()));
	const Ref<AssembleGun> gun = Spawn(availableGuns.at(std::size_t(kind)));
	gun->Object()->Activate();
	const Shared<CustomerRepairOrder> order = New<CustomerRepairOrder>();
	order->repairGun = gun->Object();
	// Chooses the broken parts, which the order must contain before BeOrdered passes it to the
	// gun.
	order->RepairDamagedParts(gun->gun, isFirst);
	gun->BeOrdered(*order);
	return order;
}

// Counts guns, not saved records. With four open orders a fifth is accepted; with five the answer
// is false until RemoveCustomerOrder has taken one out.
bool GunsManager::CanAcceptOrder() const {
	return assembleGuns.size() < mostOrders;
}

// The gun must already have its record. Its order gets an id one above the highest in use: 0 if
// there are no orders, 4 if the open ones have 0 and 3.
void GunsManager::AddCustomerGun(Ref<AssembleGun> gun) {
	unsigned long& id = gun->orderSaveableData->orderUniqueId;
	id = 0;
	for (const Shared<OrderSaveableData>& order : customersOrderSaveableData->orderSaveableData)
		id = std::max(id, order->orderUniqueId + 1);
	// The id is settled before the record joins the list, as the loop above would otherwise count
	// the new order itself.
	customersOrderSaveableData->AddOrderInSaveableData(gun->orderSaveableData);
	assembleGuns.push_back(gun);
}

// Takes the record by value, so it outlives its removal from the list and can still be compared
// with the guns below. References to guns that are gone are swept out as well. The gun's object is
// not destroyed here.
void GunsManager::RemoveCustomerOrder(Shared<OrderSaveableData> order) {
	std::erase(customersOrderSaveableData->orderSaveableData, order);
	std::erase_if(assembleGuns, [&](const Ref<AssembleGun>& gun) { return !gun || gun->orderSaveableData == order; });
}

// Returns none if no gun in the scene belongs to the id. Empty references can stay in the list
// until the next RemoveCustomerOrder, hence the check before each access.
Ref<AssembleGun> GunsManager::GetAssembleGunByOrderId(unsigned long id) const {
	for (const Ref<AssembleGun>& gun : assembleGuns)
		if (gun && gun->orderSaveableData->orderUniqueId == id)
			return gun;
	return none;
}

// Returns the repair table or the pick-up rack that the lesson still needs, packed or not. The one in the player's hands comes first.
Ref<SceneObject> GunsManager::FindMissingFurniture() const {
	// Searches only for the kind of furniture that has not been placed yet. Without a table, for
	// example, it asks for "Item_Furniture_1_1" and then "Held_Furniture_1_1". If both kinds
	// stand, it returns none.
	Ref<SceneObject> found;
	for (const char* const prefix : {"Item_", "Held_"}) {
		if (customerPickRepairGunRacks.empty())
			::FindLessonItem(*Scene(), Format("{0}Furniture_1_2", prefix), found);
		if (repairTables.empty())
			::FindLessonItem(*Scene(), Format("{0}Furniture_1_1", prefix), found);
	}
	return found;
}

// Returns the table on which a toy lies, else the first one.
Ref<GunRepairFurniture> GunsManager::TableForLesson() const {
	// Needs at least one table, because front() of an empty list is undefined; FindLessonItem
	// checks this before the call.
	const auto used = std::ranges::find_if(repairTables, [](const Ref<GunRepairFurniture>& table) { return bool(table->gunNeedToRepair); });
	return used != repairTables.end() ? *used : repairTables.front();
}

static bool HoldsPickUpRack() {
	Ref<SceneObject> held;
	::FindLessonItem(*Scene(), "Held_Furniture_1_2", held);
	return bool(held);
}

// Sets target to what the lesson should point at. If the kind is unknown or its object isn't there
// yet, target keeps its value; only "RepairFurniture" can overwrite it with none.
void GunsManager::FindLessonItem(const std::string& kind, const std::vector<std::string>&, Ref<SceneObject>& target) {
	// The gun in the player's hands comes before the first one in assembleGuns, so the hint
	// doesn't lead away from a gun that is already being carried.
	if (const Ref<AssembleGun> held = ItemPickandPlace::Held<AssembleGun>(); kind == "BrokenToy" && held)
		target = held->Object();
	else if (kind == "BrokenToy" && !assembleGuns.empty() && assembleGuns[0])
		target = assembleGuns[0]->Object();
	else if (kind == "RepairTable" && !repairTables.empty())
		target = TableForLesson()->Object();
	else if (kind == "PickUpRack" && !customerPickRepairGunRacks.empty())
		target = customerPickRepairGunRacks[0]->Object();
	else if (kind == "SparePart" && !assembleGuns.empty() && assembleGuns[0] && HasPartsFor(*assembleGuns[0]))
		target = Object(); // stands for the spare part, which has no object of its own
	else if (kind == "RepairFurniture")
		target = FindMissingFurniture();
	else if (kind == "PickUpRackPlace" && HoldsPickUpRack())
		target = pickUpRackPlace;
}

// Ends the last lesson about repairs.
void GunsManager::OnGunReturned() {
	if (returning.IsDone())
		return;
	returning.Teach("OnRepairGunPlaceOnShelf");
	GameTutorialManager::instance->CheckToDisplayTutorial();
}

// ---- spare parts

void GunsManager::AddInPlayerGunPart(GunType gun, GunPartType type, const ItemKey& key) {
	// Numbers grow along the list, so the last part has the highest: after 7 comes 8, and an empty
	// box starts at 1. They are unique only among the parts in the box, as the number of a removed
	// last part is given out again.
	std::vector<Shared<PlayerGunPart>>& parts = playerGunPartSaveableData->playerGunParts;
	const Shared<PlayerGunPart> part = New<PlayerGunPart>();
	part->gunPartUniqueId = parts.empty() ? 1 : parts.back()->gunPartUniqueId + 1;
	part->gunType = int(gun);
	part->gunPartType = int(type);
	part->mainCatId = int(key.category);
	part->subCatId = key.subCategory;
	part->itemId = key.item;
	parts.push_back(part);
	// Comes after the part is in the list, since the UI rebuilds its buttons from that list.
	GunsRepairUI::instance->OnStockChange();
}

void GunsManager::RemoveFromPlayerGunPart(Shared<PlayerGunPart> part) {
	// The UI is refreshed only if the part was really in the box.
	if (std::erase(playerGunPartSaveableData->playerGunParts, part))
		GunsRepairUI::instance->OnStockChange();
}

// Matches by gun and kind of part, not by catalogue key, so any model that fits will do, and the
// part added first wins. Parts whose key the catalogue doesn't know are passed over, since they
// can't be shown.
Shared<PlayerGunPart> GunsManager::FindMatchingPart(GunType gun, GunPartType type) const {
	for (const Shared<PlayerGunPart>& part : playerGunPartSaveableData->playerGunParts)
		if (part->gunType == int(gun) && part->gunPartType == int(type) && GameManager::instance->GetItem(part->Key()))
			return part;
	return none;
}

bool GunsManager::HasPartsFor(const AssembleGun& gun) const {
	// Parts already replaced count as settled, so a gun with nothing broken gives true. Each part
	// is looked up by itself, and nothing is reserved or removed.
	return std::ranges::all_of(gun.orderSaveableData->gunPartSaveableData, [&](const Shared<GunPartSaveableData>& part) {
		return !part->IsBroken() || FindMatchingPart(gun.gun.gunType, GunPartType(part->gunPartType));
	});
}

// ---- tables and racks

void GunsManager::OnRepairTablePlaced(Ref<GunRepairFurniture> table) { Enrol(repairTables, table); }
void GunsManager::OnPickUpRackPlaced(Ref<CustomerPickableGunRack> rack) { Enrol(customerPickRepairGunRacks, rack); }
Ref<GunRepairFurniture> GunsManager::GetRepairTable(int id) const { return FindByNumber(repairTables, id); }
Ref<CustomerPickableGunRack> GunsManager::GetCustomerPickRepairGunRack(int id) const { return FindByNumber(customerPickRepairGunRacks, id); }

// Ends the lesson's step for the furniture once a table and a rack stand.
void GunsManager::CheckFurnitureLesson() {
	if (repairTables.empty() || customerPickRepairGunRacks.empty() || furnishing.IsDone())
		return;
	// Once the lesson about the box of parts is done, this step is taught at once; before that,
	// only its sub-task is marked, and the step itself stays open.
	if (Lesson{"RepairGun", "GunPartInventory"}.IsDone())
		furnishing.Teach("OnPlaceRepairFurniture");
	else
		GameTutorialManager::instance->SetSubTaskToComplete(furnishing.area, furnishing.task, false);
}

void GunsManager::PlayerTriggerWithRepairFurniture(Ref<GunRepairFurniture> table) {
	playerTriggerWithMachine = table;
	// The button stays hidden while the player already uses the table, as it would only open the
	// same view again.
	GunsRepairUI::instance->EnableRepairFurnitureInteractBtn(!table->IsPlayerThere());
}

void GunsManager::ResetPlayerTriggerWithRepairFurniture() {
	playerTriggerWithMachine = none;
	GunsRepairUI::instance->EnableRepairFurnitureInteractBtn(false);
}

void GunsManager::EnableRepairFurnitureCamera() {
	IfThere(playerTriggerWithMachine)->SwitchToRepairFurnitureCamera();
}

void GunsManager::LeaveRepairFurniture() {
	IfThere(playerTriggerWithMachine)->OnLeaveRepairFunriture();
}

// ---- gunsmiths

bool GunsManager::CanAffordRepairParts(const OrderSaveableData& order, int& totalCost) const {
	// Starts from zero whatever the caller passes. Two broken parts at 30 and 45 give 75, and 75
	// in cash is just enough. If a part is missing from the catalogue, the result is false and
	// totalCost holds only the sum so far, so use it only after true.
	totalCost = 0;
	for (const Shared<GunPartSaveableData>& part : order.gunPartSaveableData) {
		if (!part->IsBroken())
			continue;
		const Ref<ItemDatabase> entry = GameManager::instance->GetItem(part->Key());
		if (!entry)
			return false;
		totalCost += entry->buyPrice;
	}
	return totalCost <= PlayerDataManager::instance->playerData->Money();
}

// Returns whether the gunsmith can take the gun: neither the gun nor its table is carried or used by anybody else.
static bool IsForGunsmith(const Ref<AssembleGun>& gun, const Employee& gunsmith) {
	return gun && gun->isGunPickable && !gun->IsOnTheMove() && (!gun->repairTableRef || gun->repairTableRef->IsFree()) && !gunsmith.IsOutOfReach(gun->Object());
}

Ref<CustomerPickableGunRack> GunsManager::GetAvailableRepairedGunShelf(const Employee& gunsmith) const {
	for (const Ref<CustomerPickableGunRack>& rack : customerPickRepairGunRacks)
		if (rack && rack->CanPlaceGun() && !gunsmith.IsOutOfReach(rack->Object()))
			return rack;
	return none;
}

Ref<AssembleGun> GunsManager::CanAssignTaskToEmployee(const Employee& gunsmith) const {
	for (const Shared<OrderSaveableData>& order : customersOrderSaveableData->orderSaveableData) {
		// Orders are tried in the order of acceptance. A gun already on a pick-up rack needs no
		// work, and the none chosen for it fails the first check in IsForGunsmith.
		const Ref<AssembleGun> gun = order->Area() == GunPlaceArea::RepairedGunShelf ? none : GetAssembleGunByOrderId(order->orderUniqueId);
		int cost = 0;
		// A prepared gun needs a rack with room; an unprepared one needs to lie on a table, with
		// enough money for all its broken parts. The cost is not used here, because the gunsmith
		// works it out again before paying.
		if (IsForGunsmith(gun, gunsmith) && (gun->isGunPrepared ? bool(GetAvailableRepairedGunShelf(gunsmith)) : gun->repairTableRef && CanAffordRepairParts(*order, cost)))
			return gun;
	}
	return none;
}

// Makes sense only after CanAssignTaskToEmployee has returned none: it doesn't check racks or
// money itself, but concludes from that answer what must be lacking.
std::string GunsManager::WhatGunsmithsLack(const Employee& gunsmith) const {
	for (const Ref<AssembleGun>& gun : assembleGuns)
		if (IsForGunsmith(gun, gunsmith) && (gun->isGunPrepared || gun->repairTableRef))
			return gun->isGunPrepared ? "needs room on a pick-up rack" : "needs money for new parts";
	return "needs a broken toy on a repair table";
}

// ---- lessons

// Begins the lesson about repairs at level 2, and takes the player away from the counter for it. The lessons about selling come first.
void GunsManager::ShowRepairGunTutorial() {
	const Lesson unlocking{"RepairGun", "RepairCounterUnlock"};
	if (PlayerDataManager::instance->playerData->playerLevel < 2 || unlocking.IsDone())
		return;
	GameTutorialManager::instance->CheckToDisplayTutorial();
	const Ref<GunShopCounterManager> counters = GunShopCounterManager::instance;
	// The player leaves the counter only if the call above really brought up this lesson, so a
	// sale isn't interrupted while another lesson is on.
	if (const int counter = counters->PlayerAtGunShopCounterId(); counter >= 0 && unlocking.IsShown())
		counters->LeaveCashCounter(counter);
}

void GunsManager::CheckRepairTableTutorialDisplayed() {
	if (!repairGunsRelatedData->isRepairTableTutorialDisplayed)
		GunsRepairUI::instance->PlayRepairTableTutorial();
}
