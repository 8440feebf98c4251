/*
 * Works out a sum of money from saved files: rooms, gas station, supermarket, unplaced items and
 * workers. CalculateTotalSpendings() sets totalSpent to 0 and awaits one routine for each part;
 * each adds its share to totalSpent, so a part that runs alone adds to what is already there. The
 * routines give up frames in between, which spreads the work, and call ClearAway() only after they
 * have read a file. A missing file adds nothing.
 */
#include "game/beach/TotalSpendingCalculator.h"

#include "engine/core/Register.h"
#include "engine/data/Files.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/motel/rooms/RoomSaveable.h"
#include "game/motel/store/SuperStoreSavableData.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/roadside/gas/GasStationData.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/save/PlayServicesManager.h"
#include "game/shell/save/SerializationManager.h"
#include "game/staff/EmployeeSavableData.h"

#include <algorithm>

REGISTER(TotalSpendingCalculator)

using RequiredID = TotalSpendingCalculator::RequiredID;

void TotalSpendingCalculator::OnCreated() {
	instance = this;
}

// Deletes an old file once the save has a record of that name. Until then, its business still reads the file.
static void ClearAway(const std::string& name) {
	if (PlayServicesManager::instance->gameDataDict.Has(name))
		DeleteFile(SerializationManager::PathInFolder(name));
}

// Returns the price that the catalogue has now, or 0 if there is no such item. A negative number
// stands for an empty place and isn't looked up at all.
static int PriceOf(CategoryName category, int subCategory, int item, const char* note) {
	const Ref<ItemDatabase> entry = item < 0 ? none : GameManager::instance->GetItem(category, subCategory, item);
	if (!entry)
		return 0;
	LogInfo("{0}{1}", note, entry->itemName);
	return entry->buyPrice;
}

Routine TotalSpendingCalculator::CalculateTotalSpendings() {
	// Starts the sum afresh. Files that ClearAway() deleted in an earlier run no longer count in a
	// new one, so the result has to be kept by then.
	totalSpent = 0;
	Await(CalculateRoomsSpendings());
	Await(CalculateGasStationSpending());
	Await(CalculateSuperStoreSpendings());
	Await(CalculateUnplacedItemsSpending());
	Await(CalculateEmployeesSpendings());
	ClearAway("_gameData");
}

// ---- the motel: half the price of furniture and paints

// Returns the price of the paints of a room's walls, floor or ceiling. A paint that is used several times counts once.
static int PriceOfPaints(std::vector<int> paints, const RequiredID& kind, const char* note) {
	// std::unique removes only equal neighbours, hence the sorting: 4, 2, 4 becomes 2, 4, 4 and
	// then 2, 4. The list is a copy, so the room's own order stays.
	std::sort(paints.begin(), paints.end());
	paints.erase(std::unique(paints.begin(), paints.end()), paints.end());
	int price = 0;
	for (const int paint : paints)
		price += PriceOf(kind.mainCat, kind.subCatId, paint, note);
	return price;
}

// The number of entries in `rooms` decides which files are read: entry 0 belongs to _RoomData_0,
// and so on. A room without a file is passed over.
Routine TotalSpendingCalculator::CalculateRoomsSpendings() {
	int spent = 0;
	for (std::size_t i = 0; i < rooms.size(); i++) {
		const std::string name = Format("_RoomData_{0}", i);
		const Shared<RoomSaveable> room = SerializationManager::LoadFile<RoomSaveable>(name);
		if (!room)
			continue;
		const std::vector<RequiredID> places = rooms[i].indicatorIds;
		// A saved item and its kind belong together by their position. The shorter list sets the
		// end: with 12 places and 10 saved items, only the first 10 count.
		for (std::size_t place = 0; place < std::min(places.size(), room->placedItemsIds.size()); place++)
			spent += PriceOf(places[place].mainCat, places[place].subCatId, room->placedItemsIds[place], "Room Item Name-------");
		Await(NextFrame());
		spent += PriceOfPaints(room->floorTextureIds, floorId, "Room Floor Color Name---");
		Await(NextFrame());
		spent += PriceOfPaints(room->wallTextureIds, wallId, "Room Wall Color Name---");
		Await(NextFrame());
		spent += PriceOfPaints(room->ceilingTextureIds, ceilingId, "Room Ceiling Color Name---");
		Await(NextFrame());
		ClearAway(name);
	}
	// Halved once, after adding up, so that at most one unit is lost by rounding: two items for
	// 101 give 202 / 2 = 101, not 50 + 50 = 100.
	totalSpent += spent / 2;
}

// ---- gas station and supermarket: the full price

Routine TotalSpendingCalculator::CalculateGasStationSpending() {
	const Shared<GasStationData> station = SerializationManager::LoadFile<GasStationData>("_GasData");
	if (!station)
		co_return;
	LogInfo("GasStation Delivery---{0}----Reserved----{1}", station->inDeliveryFuel, station->reserveGas);
	// A unit of gas counts as 1. Each amount is cut to a whole number by itself: 10.7 and 5.6
	// would add 10 + 5 = 15.
	totalSpent += int(station->reserveGas) + int(station->inDeliveryFuel);
	// A filling point is an index into fillingPointsPrices. Numbers outside it are passed over:
	// with 4 prices, only 0 to 3 count.
	for (const int point : station->activeFillingPointsIndex)
		if (point >= 0 && point < int(fillingPointsPrices.size()))
			totalSpent += fillingPointsPrices[std::size_t(point)];
	Await(NextFrame());
	ClearAway("_GasData");
}

Routine TotalSpendingCalculator::CalculateSuperStoreSpendings() {
	const Shared<SuperStoreSavableData> store = SerializationManager::LoadFile<SuperStoreSavableData>("_SuperSoreData");
	if (!store)
		co_return;
	for (const Shared<SuperStoreItems>& item : store->placedItems)
		totalSpent += PriceOf(CategoryName(item->catId), item->subCatId, item->itemId, "Store Item---");
	Await(NextFrame());
	ClearAway("_SuperSoreData");
}

// ---- items that the player hasn't placed yet: half the price

Routine TotalSpendingCalculator::CalculateUnplacedItemsSpending() {
	const Shared<PurchasedItemsData> items = SerializationManager::LoadFile<PurchasedItemsData>("PurchasedItems");
	if (!items)
		co_return;
	int spent = 0;
	for (const Shared<ItemSavingProps>& item : items->savedItems)
		spent += PriceOf(CategoryName(item->mainCatId), item->subCatId, item->itemId, "Unplaced Item----");
	Await(NextFrame());
	ClearAway("PurchasedItems");
	totalSpent += spent / 2;
}

// ---- workers who were hired for money

Routine TotalSpendingCalculator::CalculateEmployeesSpendings() {
	const Shared<EmplayeesSaveData> staff = SerializationManager::LoadFile<EmplayeesSaveData>("EmployeesData");
	if (!staff)
		co_return;
	// Goes through a copy of the list, since the loop waits for frames: it stays valid even if
	// savedEmployees changes meanwhile.
	for (const Shared<EmployeeSavableData>& employee : std::vector(staff->savedEmployees)) {
		const auto department = std::find_if(departments.begin(), departments.end(), [&](const Departments& one) { return int(one.deptEmployeeType) == employee->employeeType; });
		if (department == departments.end()) {
			LogWarning("Invalid Department");
			continue;
		}
		// The saved id is a position in the department's avlEmployees, so reordering that list in
		// the content would change which worker is meant.
		if (employee->employeeId < 0 || employee->employeeId >= int(department->avlEmployees.size())) {
			LogWarning("Invalid Employe ID");
			continue;
		}
		const Shared<EmployeeData> kind = department->avlEmployees[std::size_t(employee->employeeId)];
		LogInfo("Employeeee-----{0}------{1}", kind->employeeType, kind->employeeTag);
		// A worker can have several costs of different types; only those in cash are added.
		for (const HiringCost& cost : kind->hiringCosts)
			if (cost.type == CostType::Cash)
				totalSpent += int(cost.price);
		Await(NextFrame());
	}
	ClearAway("EmployeesData");
}
