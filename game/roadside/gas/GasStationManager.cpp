/*
 * Keeps the books of the gas station and connects its pumps, tank, truck and hints. Ordered fuel
 * is paid at once and waits in inDeliveryFuel until the truck moves it to reserveGas; pumping
 * moves it on to unpaidFuel, where it stays until the car's delivery succeeds or fails.
 * InitializeGasStationData() must run before the rest, since nearly everything reads gasData.
 * Signs of pumps and tanks report their changes here, and these are written back to the saved
 * record.
 */
#include "game/roadside/gas/GasStationManager.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/render/Model.h"
#include "game/business/UnlockSign.h"
#include "game/business/customers/CounterQueue.h"
#include "game/player/controls/PlayerController.h"
#include "game/roadside/gas/FuelMachine.h"
#include "game/roadside/gas/FuelNozel.h"
#include "game/roadside/gas/FuelTankCapacityLevel.h"
#include "game/roadside/gas/FuelTruck.h"
#include "game/roadside/gas/GasStationData.h"
#include "game/roadside/gas/GasStationVehicle.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/save/Saved.h"
#include "game/ui/UIController.h"
#include "game/ui/notifications/NotificationManager.h"

#include <algorithm>
#include <cmath>

REGISTER(GasStationManager)
REGISTER(GasStationTrigger)

void GasStationManager::OnCreated() {
	Business::OnCreated();
	instance = this;
}

void GasStationManager::InitializeGasStationData() {
	gasData = Saved<GasStationData>("_GasData", this);
	if (!gasData->state)
		gasData->state = New<BusinessRecord>();
	// Clearing unpaidFuel in the same step keeps the next start from adding this fuel again. 100
	// units in the tank and 20 unpaid give 120 and 0.
	gasData->reserveGas += std::exchange(gasData->unpaidFuel, 0.f);
	for (int i = 0; i < int(fillingPoints.size()); i++) {
		const Ref<FuelMachine> machine = fillingPoints[std::size_t(i)].fuelMachine;
		machine->Restore(Contains(gasData->activeFillingPointsIndex, i), At(gasData->fuelMachinesRv, i));
		// Subscribed only after this sign is restored: OnPumpSignChange() rebuilds both saved
		// lists from the signs, and those of later pumps aren't restored yet.
		machine->sign->onChange.Subscribe({this, &GasStationManager::OnPumpSignChange});
	}
	for (int i = 0; i < int(fuelTankCapacityLevel.size()); i++) {
		const Ref<FuelTankCapacityLevel> level = fuelTankCapacityLevel[std::size_t(i)];
		const int current = gasData->currentTankCapacityLevel;
		// With a current level of 1, sizes 0 and 1 are unlocked, size 2 gets the saved count of
		// ads, and larger ones start at 0.
		level->Restore(i <= current, i == current + 1 ? gasData->totalAdsWatchedForTankUpgrade : 0);
		level->onChange.Subscribe({this, &GasStationManager::OnTankSign});
	}
	ShowTank();
	Restore(gasData->state);
	// Raised after the pumps have subscribed in their Restore(), so that their screens show the
	// reserve from the start.
	updateGasReserve.Raise();
	// The record keeps the paid order but no truck, so an order that was still open gets a new
	// one.
	if (IsAlreadyFuelOrdered())
		SendTruckSoon();
}

// ---- pumps

bool GasStationManager::HasMachine() const { return !gasData->activeFillingPointsIndex.empty(); }

void GasStationManager::OnPumpSignChange() {
	// Only a larger count means a new purchase. Other changes of a sign just update the saved ads
	// and the hints.
	const std::size_t before = gasData->activeFillingPointsIndex.size();
	gasData->activeFillingPointsIndex.clear();
	gasData->fuelMachinesRv.clear();
	for (int i = 0; i < int(fillingPoints.size()); i++) {
		const Ref<UnlockSign> sign = fillingPoints[std::size_t(i)].fuelMachine->sign;
		gasData->fuelMachinesRv.push_back(sign->adsWatched);
		if (sign->isUnlocked)
			gasData->activeFillingPointsIndex.push_back(i);
	}
	if (gasData->activeFillingPointsIndex.size() > before)
		IfThere(GameObjectiveManager::instance)->OnPerformTask("UnlckFlMchn");
	CheckProgress(true);
}

Ref<FuelMachine> GasStationManager::MachineAt(Ref<SceneObject> stopPoint) const {
	for (const FillingPoint& point : fillingPoints)
		if (point.fuelMachine->fuelStopPoints->Object() == stopPoint->Parent())
			return point.fuelMachine;
	return none;
}

// ---- opening and closing

bool GasStationManager::CanOpen() const {
	if (!CanOrderFuel())
		return false;
	// Fuel on its way is enough to open, even while the tank is empty.
	const bool hasFuel = gasData->reserveGas > 0 || IsAlreadyFuelOrdered();
	if (!hasFuel)
		Say("Order Some Fuel First!");
	return hasFuel;
}

void GasStationManager::OnOpen(bool open, bool byPlayer) {
	if (open && byPlayer)
		IfThere(GameObjectiveManager::instance)->OnPerformTask("OpenGasStation");
}

// ---- ordering fuel

bool GasStationManager::CanOrderFuel() const {
	// The first pump's level stands for the whole station; at() throws if the station has no
	// filling points.
	const Ref<UnlockSign> first = fillingPoints.at(0).fuelMachine->sign;
	if (!first->IsLevelReached())
		Say(Format("Gas Station Will Unlock At Level {0}", first->requiredLevel));
	else if (!HasMachine())
		Say("Purchase A Fuel Machine First!");
	else
		return true;
	return false;
}

bool GasStationManager::IsAlreadyFuelOrdered() const { return gasData->inDeliveryFuel > 0; }

static int Money() { return PlayerDataManager::instance->playerData->Money(); }

// Whole units only, and fuel on its way already takes up room: 500 - 120.5 - 0 gives 379.
float GasStationManager::FreeRoom() const { return std::max(0.f, std::floor(gasData->maxReserve - gasData->reserveGas - gasData->inDeliveryFuel)); }

float GasStationManager::FillingAmount() const {
	const float affordable = std::floor(float(Money()) * shareOfMoney / gasData->gasPurchasingPrice);
	// If the share of the money doesn't buy even one unit, the whole room is offered. OrderFuel()
	// then gets as far as its check of the money, instead of taking an amount below 1 for a full
	// tank.
	return affordable < 1 ? FreeRoom() : std::min(FreeRoom(), affordable);
}

// Rounded up, so a part of a coin costs a whole one: 5 units at 1.5 cost 8.
int GasStationManager::PriceOf(float amount) const { return int(std::ceil(amount * gasData->gasPurchasingPrice)); }

void GasStationManager::FillTank() { OrderFuel(FillingAmount()); }

bool GasStationManager::OrderFuel(float amount) {
	const int price = PriceOf(amount);
	if (!CanOrderFuel())
		return false;
	if (IsAlreadyFuelOrdered()) {
		Say("The Fuel Truck Is On Its Way!");
		return false;
	}
	// Nothing is on its way at this point, so inDeliveryFuel needn't be subtracted. A full tank
	// arrives here as an amount of 0.
	if (amount < 1 || amount > gasData->maxReserve - gasData->reserveGas) {
		Say("The Fuel Tank Is Full!");
		return false;
	}
	if (Money() < price) {
		UIController::instance->EnableNoCashPanel();
		return false;
	}
	Pay(price);
	// From here until OnDeliverFuel() clears it, this amount blocks a second order.
	gasData->inDeliveryFuel = amount;
	Say(Format("{0} Units Of Fuel Ordered!", amount));
	SendTruckSoon();
	CheckProgress(true);
	return true;
}

void GasStationManager::SendTruckSoon() { CallAfter(RandomFloat(soonestTruck, latestTruck), &GasStationManager::SpawnDeliveryTruck); }

void GasStationManager::SpawnDeliveryTruck() {
	Spawn(fuelTruck)->Find<FuelTruck>()->OnSpawnTruck(fuelTruckRouteParent, fuelDeliveryPoint, pipeConnectionPoint);
}

void GasStationManager::OnDeliverFuel() {
	gasData->reserveGas += std::exchange(gasData->inDeliveryFuel, 0.f);
	IfThere(NotificationManager::instance)->OnRemoveNotification("GSStockOut", -1);
	updateGasReserve.Raise();
	Report("fuelOpenAuto");
	CheckProgress(true);
}

// ---- selling fuel

void GasStationManager::AddFuelToVehicle(GasStationVehicle& vehicle) {
	// Limited to what is left, so the reserve ends at exactly 0 and never below. With 0.03 units
	// left and 0.04 due in this frame, the car gets 0.03.
	const float amount = std::min(fuelPerSecond * FrameTime(), gasData->reserveGas);
	vehicle.currentDeliveredFuel += amount;
	gasData->reserveGas -= amount;
	gasData->unpaidFuel += amount;
	updateGasReserve.Raise();
	if (gasData->reserveGas > 0)
		return;
	// Said once for each time the tank runs dry, since IsFlowing() then keeps the pumps from
	// calling this until fuel arrives.
	Say("Fuel Finished, Order More Fuel From PC");
	if (!IsAlreadyFuelOrdered())
		IfThere(NotificationManager::instance)->OnOverrideNotification("GSStockOut", 1);
	CheckProgress(true);
}

void GasStationManager::OnSuccessFuelDelivered(float amount) {
	// Takes off this car's share alone: if two cars hold 20 and 15 units, 15 remain after the
	// first has paid. The lower limit absorbs rounding errors from the many small additions.
	gasData->unpaidFuel = std::max(0.f, gasData->unpaidFuel - amount);
	gasData->servedCustomers++;
	ReportEveryTenth("FuelDelivered_{0}", successFuelDeliverCount);
	IfThere(GameObjectiveManager::instance)->OnPerformTask("SrvGStatnCustmr");
}

void GasStationManager::OnFailedFuelDelivery(float amount) {
	// The amount doesn't return to reserveGas, so this fuel is lost to the station.
	gasData->unpaidFuel = std::max(0.f, gasData->unpaidFuel - amount);
	ReportEveryTenth("FuelFailDeliver_{0}", failFuelDeliverCount);
}

// ---- larger tanks

Ref<FuelTankCapacityLevel> GasStationManager::GetNextFuelCapacityLevel() const {
	return At(fuelTankCapacityLevel, gasData->currentTankCapacityLevel + 1);
}

void GasStationManager::OnTankSign() {
	const Ref<FuelTankCapacityLevel> next = GetNextFuelCapacityLevel();
	// The size after the current one must be read before the level goes up below. When size 1
	// unlocks at level 0, the count of ads returns to 0, the level becomes 1, and maxReserve takes
	// the capacity of size 1.
	gasData->totalAdsWatchedForTankUpgrade = next->isUnlocked ? 0 : next->adsWatched;
	if (!next->isUnlocked)
		return;
	gasData->currentTankCapacityLevel++;
	gasData->maxReserve = next->maxCapacity;
	ShowTank();
	IfThere(GameObjectiveManager::instance)->OnPerformTask("FlTnkUpgrd");
}

// Shows the tank of the current size, and lets the truck's hose end at its inlet.
void GasStationManager::ShowTank() const {
	for (int i = 0; i < int(fuelTankCapacityLevel.size()); i++)
		fuelTankCapacityLevel[std::size_t(i)]->Object()->Activate(i == gasData->currentTankCapacityLevel);
	const Ref<FuelTankCapacityLevel> tank = At(fuelTankCapacityLevel, gasData->currentTankCapacityLevel);
	const Ref<Model> model = tank ? tank->Find<Model>() : none;
	// Without a model or a joint named "pipe", the connection point stays where it was.
	Pose inlet;
	if (model && model->FindJoint("pipe", inlet))
		pipeConnectionPoint->SetPosition(inlet.position);
}

void GasStationManager::UpgradeByAd() {
	const Ref<FuelTankCapacityLevel> next = GetNextFuelCapacityLevel();
	if (!next)
		return;
	Report("watchingadforupgradefueltank");
	UIController::instance->AskForAd("", "", {next, &FuelTankCapacityLevel::OnUpgradeAdWatched}, {next, &FuelTankCapacityLevel::OnNoAd});
}

// ---- the line about the player's next step

void GasStationTrigger::UpdateAround(bool isInside) { IfThere(GasStationManager::instance)->OnPlayerAt(fuelMachine, isInside); }

void GasStationManager::OnPlayerAt(Ref<FuelMachine> machine, bool isThere) {
	// Erasing before adding keeps each pump in the list at most once, and tells a real arrival
	// from a repeated call, which must not be reported again.
	const bool wasThere = std::erase(machinesAround, machine) > 0;
	if (isThere) {
		machinesAround.push_back(machine);
		if (!wasThere)
			Report("PlayerEnterStation");
	}
	isPlayerInside = !machinesAround.empty();
	if (!isPlayerInside)
		HideProgressLine();
}

// Updates the line about the next step when the player walks from one pump to another.
void GasStationManager::OnEveryFrame() {
	const Ref<FuelMachine> machine = MachineOfPlayer();
	// The comparison limits the refresh to frames in which the pump changes, among them those
	// where it becomes none.
	if (std::exchange(shownMachine, machine) != machine)
		CheckProgress(false);
}

// Returns the pump at which the player serves: the one whose nozzle he holds, else one where something is to be done, else one that he
// owns, else one for sale. Of several, the nearest.
Ref<FuelMachine> GasStationManager::MachineOfPlayer() const {
	const auto urgency = [](const Ref<FuelMachine>& machine) {
		const int kind = !machine->sign->isUnlocked ? 0 : machine->fuelNozel->toolPlace == ToolPlace::Player ? 3 : machine->NextTap().empty() ? 1 : 2;
		// Pairs compare by kind first, and the negative distance makes the nearer pump the larger
		// one. A pump with work to do 5 metres away, (2, -5), beats an idle one at 1 metre, (1,
		// -1), but loses to another with work at 3 metres, (2, -3).
		return std::pair(kind, -Distance(machine->Object()->Position(), PlayerController::instance->Object()->Position()));
	};
	const auto most = std::ranges::max_element(machinesAround, {}, urgency);
	return most == machinesAround.end() ? none : *most;
}

std::vector<Chore> GasStationManager::Chores() const {
	const Ref<FuelMachine> machine = MachineOfPlayer();
	// Empty if the player is at no pump or has nothing to do there; the last chore then falls back
	// to its general text.
	const std::string nextTap = machine ? machine->NextTap() : "";
	return {
		{"UnlockFillingPoint", "Unlock Filling Point of Fuel Station", 0, 0, HasMachine()},
		{"OrderFuel", "Order Some Fuel For Station", 0, 0, gasData->reserveGas > 0 || IsAlreadyFuelOrdered(), ComputerPage{FuelTab}},
		{"OpenStation", "Open Fuel Station from Store", 0, 0, record->openStatus, ComputerPage{HomeTab}},
		{"ServeCustomer", nextTap.empty() ? "Serve Customers at Fuel Station" : nextTap},
	};
}

// ---- listing upgrades and counting for goals

std::vector<UpgradeGroup> GasStationManager::Upgrades() const {
	UpgradeGroup group{"Gas Station", "Filling Machines", {}};
	for (const FillingPoint& point : fillingPoints)
		group.upgrades.push_back({point.displayName, point.displayImg, point.fuelMachine->sign});
	return {group};
}

int GasStationManager::CountDone(const std::string& task) const {
	if (task == "OpenGasStation")
		return IsBusinessOpend();
	// With two pumps bought, "UnlckFlMchn" gives 2. The result -1 marks a task that isn't counted
	// here.
	return task == "UnlckFlMchn" ? int(gasData->activeFillingPointsIndex.size()) : task == "FlTnkUpgrd" ? gasData->currentTankCapacityLevel : -1;
}
