/*
 * Plays the beach map by itself for a set time, and prints a diary of what it earned and opened.
 * Play keeps calling DoSomething, which goes through the kinds of work in a fixed order and stops
 * after the first that was tried. The methods for each kind look at the state of the game and hand
 * the actions to `work` through Try, which keeps the same work from being repeated too soon. Goods
 * that are lacking are noted in `wishes` by Has, and Order, the last in line, turns them into a
 * delivery.
 */
#include "BeachHost.h"

#include "engine/core/Text.h"
#include "game/business/grounds/BusinessDirt.h"
#include "game/business/grounds/PaintedSurface.h"
#include "game/business/counter/Till.h"
#include "game/business/UnlockSign.h"
#include "game/business/Upgrades.h"
#include "game/cafe/business/CafeManager.h"
#include "game/cafe/machines/CafeMachine.h"
#include "game/cafe/machines/CafeMachineContainer.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/leisure/gym/GymManager.h"
#include "game/leisure/laundry/LaundaryManager.h"
#include "game/logistics/barn/StoreRack.h"
#include "game/logistics/barn/StoreRackShelf.h"
#include "game/logistics/boxes/Box.h"
#include "game/logistics/trucks/DeliveryTruckManager.h"
#include "game/motel/guests/CustomerManager.h"
#include "game/motel/guests/CustomerMovement.h"
#include "game/motel/rooms/Room.h"
#include "game/motel/rooms/RoomManager.h"
#include "game/motel/store/SuperStoreManager.h"
#include "game/player/tools/PaintBox.h"
#include "game/roadside/carwash/CarWashShed.h"
#include "game/roadside/carwash/CarWasherManager.h"
#include "game/roadside/gas/GasStationData.h"
#include "game/roadside/gas/GasStationManager.h"
#include "game/roadside/pool/PoolManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameManager.h"
#include "game/staff/EmployeeManager.h"

#include <algorithm>

constexpr double shortPause = 5, longPause = 60, diarySeconds = 600; // seconds
constexpr int reserve = 60; // money that is never spent
constexpr int wealthFactor = 3; // buys decoration only with this many times its price
constexpr int levelsForWorker = 8; // levels between two workers of the same kind

// The values are passed to EmployeeManager as department ids, so their order matters.
enum Department { StoreCashier, Receptionist, FuelAttendant, RoomCleaner, Restocker };

static int Money() { return PlayerDataManager::instance->playerData->Money(); }
static int Level() { return PlayerDataManager::instance->playerData->playerLevel; }
static bool IsEmployed(int department) { return bool(EmployeeManager::instance->GetEmployeeByDeptIdAndWorkPlace(department, 0)); }
static Ref<ItemDatabase> Entry(const ItemKey& kind) { return GameManager::instance->GetItem(kind); }

// ---- furniture for each business: the first `needed` things before it opens, the others once there is enough money

struct Kit {
	std::vector<ItemKey> things;
	std::size_t needed = 0;
};

static Kit KitFor(const Business& business) {
	using enum CategoryName;
	static const Kit room{{{Furniture, 5, 0}, {Furniture, 6, 0}, {Furniture, 8, 1}, {Furniture, 8, 2}, {Furniture, 6, 1}, {Furniture, 7, 0}, {Furniture, 8, 3}, {Furniture, 7, 1},
		{Furniture, 6, 2}, {Furniture, 6, 3}, {Furniture, 7, 2}, {Furniture, 8, 4}, {Furniture, 8, 4}, {Furniture, 8, 4}}, 1};
	static const std::map<std::string, Kit> others = {
		{"Supermarket", {{{Packaging, 0, 0}, {Packaging, 0, 1}, {Packaging, 0, 2}, {Packaging, 0, 1}, {Packaging, 0, 2}, {Packaging, 0, 2}}, 1}},
		{"Laundry", {{{Machine, 3, 0}, {Machine, 1, 0}, {Machine, 2, 0}, {Machine, 3, 1}, {Machine, 1, 0}, {Machine, 2, 0}}, 4}},
		{"Cafe", {{{Furniture, 2, 5}, {Furniture, 3, 0}, {Furniture, 2, 5}, {Furniture, 3, 1}, {Furniture, 2, 6}}, 2}},
		{"Gym", {{{Machine, 0, 0}, {Machine, 0, 1}, {Machine, 0, 2}, {Machine, 0, 3}, {Machine, 0, 4}}, 2}},
	};
	if (dynamic_cast<const Room*>(&business))
		return room;
	const auto kit = others.find(business.title);
	return kit == others.end() ? Kit() : kit->second;
}

static bool IsBedding(const ItemKey& kind) { return kind.category == CategoryName::Furniture && kind.subCategory == 5; } // each bedding can stand for any other

// Crosses one thing off the kit for each filled slot. If the kit has the same thing twice and one
// stands there, the other stays missing. The rest keeps the order of the kit, which Prepare relies
// on.
static std::vector<ItemKey> MissingIn(const Business& business) {
	std::vector<ItemKey> missing = KitFor(business).things;
	for (const DynamicPlacedItems& slot : business.slots.slots) {
		const ItemKey there{slot.mainCat, slot.subCatId, slot.itemId};
		// A negative item id marks an empty slot, which must not cross anything off.
		const auto found = std::ranges::find_if(missing, [&](const ItemKey& one) { return slot.itemId >= 0 && (one == there || (IsBedding(one) && IsBedding(there))); });
		if (found != missing.end())
			missing.erase(found);
	}
	return missing;
}

static std::vector<Business*> Businesses() { // in the order in which they are made ready
	std::vector<Business*> all;
	for (const Ref<Room>& room : RoomManager::instance->rooms)
		all.push_back(&*room);
	all.insert(all.end(), {&*SuperStoreManager::instance, &*PoolManager::instance, &*LaundaryManager::instance, &*CafeManager::instance, &*GymManager::instance});
	for (const Ref<CarWashShed>& shed : CarWasherManager::instance->carWashShed)
		all.push_back(&*shed);
	return all;
}

// ---- choosing the next piece of work

struct TimeIsUp {};

void BeachHost::Play(float seconds) {
	begin = GameTime();
	money = Money();
	game.afterFrame = [&] {
		// Only rises count as earned: when money goes from 100 to 140, to 90 and to 95, this adds
		// 40 and 5.
		earned += std::max(0, Money() - money);
		money = Money();
		// Thrown from within whatever work is running, so even a long one ends in time. It isn't a
		// Failure, so Try doesn't catch it.
		if (GameTime() > begin + seconds)
			throw TimeIsUp();
	};
	try {
		// The first entry is written at once. Each later one is due 600 seconds after the last one
		// was due, not after it was written, so long work doesn't shift them.
		for (double next = begin;;) {
			if (GameTime() >= next) {
				WriteDiary();
				next += diarySeconds;
			}
			if (!DoSomething()) {
				game.Run(1);
				idleSeconds++;
			}
		}
	} catch (const TimeIsUp&) {
	}
	game.afterFrame = nullptr;
	WriteDiary();
}

static std::string Clock(double seconds) {
	const int minutes = int(seconds) / 60;
	return Format("{0}:{1}{2}", minutes / 60, minutes % 60 < 10 ? "0" : "", minutes % 60);
}

void BeachHost::WriteDiary() {
	std::string list;
	// Taking the news out lets each item appear in one entry only. The idle seconds start again
	// from 0 too, while the earnings add up over the whole time.
	for (const std::string& one : std::exchange(news, {}))
		list += ", " + one;
	const std::string time = Clock(GameTime() - begin);
	std::printf("%s  earned %d, level %d, has %d; idle for %d s, waits for %s%s\n", time.c_str(), earned, Level(), Money(), std::exchange(idleSeconds, 0), waitsFor.c_str(), list.c_str());
	std::fflush(stdout);
}

bool BeachHost::DoSomething() {
	work.AnswerPanels();
	// The order is the priority: a method returns true once it has tried something, and the rest
	// wait for the next turn. Order is last, so that the others have noted their wishes by then.
	return Hire() || GiveKey() || OpenBusinesses() || CleanRooms() || ServeShoppers() || OrderFuel() || PrepareBusinesses() || Buy() || FillKitchen() || FillRacks() || Decorate() || Order();
}

bool BeachHost::Try(const std::string& what, const std::function<void()>& act) {
	// Holds the time from which this work may be tried again. Work never tried before has 0 there,
	// so it can start at once.
	if (tried[what] > GameTime())
		return false;
	// The long pause is set before the work and shortened only if it succeeds. Work that starts at
	// 90 and fails at 100 waits until 150; if it ends well at 100, it may come again at 105.
	tried[what] = GameTime() + longPause;
	try {
		act();
		tried[what] = GameTime() + shortPause;
	} catch (const Fault&) {
		// A Fault ends the play instead of being noted as work that couldn't be done.
		throw;
	} catch (const Failure& failure) {
		std::printf("      %s  can't %s: %s, found %s\n", Clock(GameTime() - begin).c_str(), what.c_str(), failure.what(), failure.found.substr(0, 80).c_str());
		if (work.AnswerPanels()) // a panel interrupted the work, so try again at once
			tried[what] = GameTime();
	}
	// True after a failure as well, because the attempt took its turn. Callers that need to know
	// the result must look at the game.
	return true;
}

// ---- people

bool BeachHost::Hire() {
	const Ref<EmployeeManager> staff = EmployeeManager::instance;
	const Ref<Business> store = SuperStoreManager::instance, motel = RoomManager::instance, gas = GasStationManager::instance, laundry = LaundaryManager::instance;
	const Ref<Business> gym = GymManager::instance, wash = CarWasherManager::instance, cafe = CafeManager::instance;
	const std::map<std::string, Ref<Business>> employers = {{"Store Cashier", store}, {"Receptionist", motel}, {"Fuel Attendant", gas}, {"Room Cleaner", motel}, {"Restocker", store},
		{"Security Guard", motel}, {"Laundryman", laundry}, {"Laundry Receptionist", laundry}, {"Gym Receptionist", gym}, {"Car Washer", wash}, {"Car Wash Operator", wash},
		{"Cafe Cashier", cafe}, {"Waiter", cafe}, {"Chef", cafe}};
	for (int i = 0; i < int(staff->departments.size()); i++) {
		const Departments& department = *staff->departments[std::size_t(i)];
		const auto employer = employers.find(department.deptName);
		const bool isAffordable = Money() > int(department.avlEmployees[0]->PricePerDay()) * wealthFactor + reserve;
		// The first worker is wanted at any level, a second from level 8 and a third from level
		// 16. A department that isn't in the list above is skipped.
		const bool isNeeded = employer != employers.end() && employer->second->IsBusinessOpend() && int(staff->Workers(i).size()) <= Level() / levelsForWorker;
		const std::vector<std::string> buttons = {"tab4", "staffTab1", department.deptName, "employeeHireBtn", "more", "hiringConfirmPanel/hire", "responsePanel/ok"};
		if (isNeeded && isAffordable && department.reqLevel <= Level() && staff->GetWorkplaceIndex(i) >= 0
			&& Try("hire a " + department.deptName, [&] { work.AtComputer(buttons); }))
			return true;
	}
	return false;
}

bool BeachHost::GiveKey() {
	const Ref<Room> room = RoomManager::instance->GetEmptyRoom();
	return room && !IsEmployed(Receptionist) && CustomerManager::instance->GetCustomerAtCounter() && Try("give a key", [&] {
		work.FreeHands();
		work.Tap("receptionComputer", 2);
		work.Press(std::to_string(room->roomDisplayNumber));
		work.Press("Leave");
	});
}

bool BeachHost::CleanRooms() {
	// Trash comes before dust, and each call cleans one piece. If the nearest piece of trash has
	// to wait after a failure, Try returns false and the dust gets its turn.
	for (const Ref<Room>& room : RoomManager::instance->rooms)
		if (room->Status() == RoomStatus::Dirty && !room->IsReserved() && !IsEmployed(RoomCleaner))
			for (const Ref<SceneObject>& container : {room->dirtyTrashParent, room->dirtyDustParent})
				if (const Ref<SceneObject> dirt = BusinessDirt::NearestLeft(container); dirt && Try("clean " + room->Object()->name + "/" + dirt->name, [&] { work.Clean(dirt); }))
					return true;
	return false;
}

bool BeachHost::ServeShoppers() {
	const Ref<Till> till = SuperStoreManager::instance->Object()->FindBelow<Till>();
	return till->customer && !IsEmployed(StoreCashier) && Try("serve", [&] { work.Serve("counter0/register", [&] { return bool(till->customer); }); });
}

// ---- businesses

bool BeachHost::OpenBusinesses() {
	const Ref<GasStationManager> gas = GasStationManager::instance;
	const auto isReady = [](const Ref<Business>& business) { return business->record->status == BusinessStatus::Ready; };
	const std::pair<Ref<Business>, const char*> switches[] = {
		{RoomManager::instance, "motelSwitch"}, {SuperStoreManager::instance, "storeSwitch"}, {gas, "gasSwitch"}, {CarWasherManager::instance, "washSwitch"},
		{PoolManager::instance, "poolSwitch"}, {GymManager::instance, "gymSwitch"}, {LaundaryManager::instance, "laundrySwitch"}, {CafeManager::instance, "cafeSwitch"}};
	for (const auto& [business, button] : switches) {
		// The gas station may open as soon as it has fuel, and the car wash as soon as one shed is
		// ready; the others go by their own status.
		const bool canOpen = business == gas ? gas->gasData->reserveGas > 0
			: business == CarWasherManager::instance ? std::ranges::any_of(CarWasherManager::instance->carWashShed, isReady) : isReady(business);
		if (canOpen && !business->IsBusinessOpend() && Try(button, [&] { work.AtComputer({button}); })) {
			// Try also returns true when the switch couldn't be used, so the news goes by the
			// state of the business.
			if (business->IsBusinessOpend())
				news.push_back(Clock(GameTime() - begin) + " opens " + business->title);
			return true;
		}
	}
	return false;
}

bool BeachHost::OrderFuel() {
	const Ref<GasStationManager> gas = GasStationManager::instance;
	return gas->gasData->reserveGas < 60 && !gas->gasData->activeFillingPointsIndex.empty() && !gas->IsAlreadyFuelOrdered() && Money() > 2 * reserve
		&& Try("order fuel", [&] { work.AtComputer({"tab2", "orderFuel"}); });
}

static bool IsInPreparation(const Business& business) {
	const Room* const room = dynamic_cast<const Room*>(&business);
	// A room also has a status of its own: one that is Dirty isn't in preparation, and is left to
	// CleanRooms or the employed cleaner.
	return business.record->status == BusinessStatus::NotReady && (!room || room->Status() == RoomStatus::NotReady);
}

bool BeachHost::PrepareBusinesses() {
	return std::ranges::any_of(Businesses(), [&](Business* business) { return IsInPreparation(*business) && Prepare(*business); });
}

bool BeachHost::Prepare(Business& business) {
	// Cleaning comes before all else. While the nearest piece has to wait after a failure, nothing
	// else is done for this business.
	for (const Ref<SceneObject>& container : {business.trashContainer, business.dustContainer})
		if (const Ref<SceneObject> dirt = container ? BusinessDirt::NearestLeft(container) : none)
			return Try("clean " + business.Object()->name + "/" + dirt->name, [&] { work.Clean(dirt); });

	const Ref<PoolManager> pool = PoolManager::instance;
	const bool isPool = &business == &*pool;
	// The pool is drained before its surfaces are painted, and the water comes back only once
	// every surface is done.
	if (isPool && pool->poolSaveableData->poolWaterStatus == PoolWaterStatus::Dirty)
		return Try("drain the pool", [&] { work.Tap("waterOutPump"); });

	bool isPainted = true;
	for (const Ref<PaintedSurface>& surface : business.surfaces) {
		if (surface->Painted() == surface->PanelCount())
			continue;
		isPainted = false;
		// Has puts the paint on the wish list if there is none, so a surface without paint is
		// passed over for now but can be painted after a delivery.
		const bool hasPaint = Handiwork::HasPaintFor(*surface) || Has({surface->mainCat, surface->subCategory, 0});
		if (hasPaint && Try("paint " + business.Object()->name + "/" + surface->Object()->name, [&] { work.Paint(*surface); }))
			return true;
	}
	if (isPool && isPainted && pool->poolSaveableData->poolWaterStatus == PoolWaterStatus::Empty)
		return Try("fill the pool", [&] { work.Tap("waterFillPump"); });

	const Kit kit = KitFor(business);
	const std::vector<ItemKey> missing = MissingIn(business);
	// Things already there count towards the needed ones. With 6 in the kit, 4 needed and 5
	// missing, 1 is there, so the first 3 of the missing ones are set up. The inner minimum keeps
	// the unsigned difference from going below 0 when more are there than needed.
	const std::size_t needed = kit.needed - std::min(kit.needed, kit.things.size() - missing.size());
	return std::any_of(missing.begin(), missing.begin() + std::ptrdiff_t(std::min(needed, missing.size())), [&](const ItemKey& kind) { return SetUp(kind, {&business}); });
}

bool BeachHost::SetUp(const ItemKey& kind, const std::vector<Business*>& homes) {
	return Has(kind) && Try("set up " + Entry(kind)->itemName, [&] { work.SetUp(kind, homes); });
}

bool BeachHost::Decorate() {
	std::map<std::string, std::vector<Business*>> wanting; // the businesses that still lack each kind
	std::vector<ItemKey> kinds;
	for (Business* const business : Businesses())
		if (business->record->status != BusinessStatus::NotPurchased && !IsInPreparation(*business))
			for (const ItemKey& kind : MissingIn(*business)) {
				std::vector<Business*>& homes = wanting[ToText(kind)];
				// An empty list means that the kind is new, so `kinds` holds each one once,
				// although a business may lack several of it.
				if (homes.empty())
					kinds.push_back(kind);
				if (std::ranges::find(homes, business) == homes.end())
					homes.push_back(business);
			}
	std::ranges::stable_sort(kinds, {}, [](const ItemKey& kind) { return Entry(kind)->buyPrice; });
	return std::ranges::any_of(kinds, [&](const ItemKey& kind) {
		// With a price of 40, more than 120 is needed. SetUp only notes a wish when the kind isn't
		// there yet, and then the next kind is tried.
		return Money() > Entry(kind)->buyPrice * wealthFactor && Entry(kind)->unlockLevel <= Level() && SetUp(kind, wanting[ToText(kind)]);
	});
}

// ---- growing

bool BeachHost::Buy(const UnlockSign& sign) {
	// Signs that belong to an upgrade are bought at the computer. They are told apart by address,
	// so `sign` has to be the object in the scene, not a copy.
	for (const Ref<OffersUpgrades>& business : Scene()->FindAllBelow<OffersUpgrades>())
		for (const UpgradeGroup& group : business->Upgrades())
			for (const Upgrade& upgrade : group.upgrades)
				if (&*upgrade.sign == &sign)
					return Try("buy " + upgrade.name, [&] { work.AtComputer({"tab5", group.category, "side/" + group.title, upgrade.name + "/action"}); });
	if (sign.Object()->name.starts_with("fuelTank"))
		return Try("buy a tank", [&] { work.AtComputer({"tab2", "upgrade"}); });
	return Try("buy " + sign.title, [&] {
		work.FreeHands();
		work.Tap(Handiwork::PathOf(sign.Object()), 2);
	});
}

// Buys the cheapest thing that the level allows, once all rooms are ready.
bool BeachHost::Buy() {
	const auto isToPrepare = [](const Ref<Room>& room) { return IsInPreparation(*room); };
	if (std::ranges::any_of(RoomManager::instance->rooms, isToPrepare))
		return false;
	for (const DeliveryTrucks& truck : DeliveryTruckManager::instance->availabeDeliveryTruck)
		if (!DeliveryTruckManager::instance->IsVehiclePurchased(truck.deliveryTruckId) && Money() > truck.truckPrice * 2
			&& Try("buy a truck", [&] { work.AtComputer({"tab6", truck.truckname, "purchaseBtnImg", "purchaseBtnImg"}); })) { // the second press selects the truck
			news.push_back(Clock(GameTime() - begin) + " buys " + truck.truckname);
			return true;
		}
	Ref<UnlockSign> cheapest;
	for (const Ref<UnlockSign>& sign : Scene()->FindAllBelow<UnlockSign>()) {
		const bool isTooEarly = sign == PoolManager::instance->counterLock && PoolManager::instance->record->status == BusinessStatus::NotPurchased;
		const bool isForSale = !sign->isUnlocked && !sign->costsVavod && sign->Price() > 0 && sign->IsLevelReached() && (!sign->partOf || sign->partOf->isUnlocked) && !isTooEarly;
		if (isForSale && (!cheapest || sign->Price() < cheapest->Price()))
			cheapest = sign;
	}
	const std::string name = !cheapest ? Format("level {0}", Level() + 1) : cheapest->title.empty() ? cheapest->Object()->name : cheapest->title;
	waitsFor = name;
	// A sign for 200 is bought from 320 on, which leaves twice the reserve.
	if (!cheapest || Money() < cheapest->Price() + 2 * reserve || !Buy(*cheapest))
		return false;
	if (cheapest->isUnlocked)
		news.push_back(Clock(GameTime() - begin) + " buys " + name);
	return true;
}

// ---- goods

bool BeachHost::Has(const ItemKey& kind, int boxes) {
	// True means that the goods can be used now. What is still on the truck only counts against
	// ordering it again.
	if (Handiwork::IsInYard(kind))
		return true;
	int count = int(std::ranges::count_if(Scene()->FindAllBelow<PaintBox>(), [&](const Ref<PaintBox>& can) { return can->itemsSavingProps && can->itemsSavingProps->Key() == kind; }));
	if (count > 0)
		return true;
	count += int(std::ranges::count_if(Scene()->FindAllBelow<Box>(), [&](const Ref<Box>& box) { return box->itemData && box->itemData->Key() == kind; })); // on the truck
	for (const Shared<PlacedDelivery>& delivery : DeliveryTruckManager::instance->truckData->placedDeliveries)
		count += int(std::ranges::count_if(delivery->deliveryItems, [&](const Shared<DeliveryTruckItems>& line) { return line->Key() == kind; }));
	// Adds one entry per box, but only if none is on its way or on the list, or each turn would
	// ask for more.
	if (count == 0 && std::ranges::find(wishes, kind) == wishes.end())
		wishes.insert(wishes.end(), std::size_t(boxes), kind);
	return false;
}

bool BeachHost::Fill(const ItemKey& kind, Ref<SceneObject> shelf, int boxes) {
	// Has comes after the checks of the catalogue and the level, because it would otherwise wish
	// for goods that can't be had yet.
	return Entry(kind) && Entry(kind)->unlockLevel <= Level() && Has(kind, boxes) && Try("fill " + Entry(kind)->itemName, [&] { work.Fill(kind, Handiwork::PathOf(shelf)); });
}

// Fills the racks, each shelf with its own kind. If there is a restocker, only orders the boxes.
bool BeachHost::FillRacks() {
	for (const Ref<StoreRack>& rack : SuperStoreManager::instance->storeRacks)
		for (const Ref<GoodsShelf>& shelf : rack->shelves) {
			const int there = shelf->Find<StoreRackShelf>()->shelfPlaceableItemIds.shelfItemId, free = shelf->GetAvailableSlotCount();
			// A shelf keeps the kind it holds; an empty one takes the item whose id is its own
			// index.
			const ItemKey kind{CategoryName::Food, rack->placableSubCatIds.at(0), there >= 0 ? there : shelf->shelfIndex};
			if (free < 3 || !Entry(kind))
				continue;
			// As many boxes as fit, from 1 to 3: with 8 in a box, 5 free places give 1 box, 20
			// give 2 and 40 give 3.
			const int boxes = std::clamp(free / Entry(kind)->itemquantity, 1, 3);
			// Has is called only for the wish that it leaves, as the restocker does the filling.
			if (IsEmployed(Restocker))
				Has(kind, boxes);
			else if (Fill(kind, shelf->Object(), boxes))
				return true;
		}
	return false;
}

bool BeachHost::FillKitchen() {
	for (const Ref<CafeMachine>& machine : CafeManager::instance->Furniture<CafeMachine>())
		for (const Ref<CafeMachineContainer>& container : machine->machineContainers)
			if (container->takesCrates && container->Count() < 4 && Fill({CategoryName::Furniture, 4, int(container->ingredient)}, machine->Object(), 1))
				return true;
	return false;
}

bool BeachHost::Order() {
	const Ref<DeliveryTruckManager> trucks = DeliveryTruckManager::instance;
	const DeliveryTrucks& truck = trucks->ActiveTruck();
	if (trucks->truckData->placedDeliveries.size() > 1)
		return false;
	std::vector<ItemKey> cart;
	int price = truck.deliveryCharges + truck.unloadingCharges;
	// The list is emptied: what doesn't fit on the truck or exceeds the money is dropped, and Has
	// notes it again if it is still lacking. With 100 in hand, 15 of charges and wishes for 50, 40
	// and 30, the first and the last go in, for 95.
	for (const ItemKey& wish : std::exchange(wishes, {}))
		if (int(cart.size()) < truck.deliveryTruckCapacity && price + Entry(wish)->buyPrice <= Money()) {
			cart.push_back(wish);
			price += Entry(wish)->buyPrice;
		}
	return !cart.empty() && Try("order", [&] { work.Order(cart); });
}
