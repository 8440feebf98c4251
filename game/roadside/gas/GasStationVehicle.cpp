/*
 * Takes a car through its visit: it drives to a pump, waits for the nozzle, then pays or gives up,
 * and drives out. vehicleStatus steers this: OnStop() sets InQueue or AtStation, LeaveStation()
 * sets MovingOut, and patience, hints and taps work only in AtStation. Payment and lost patience
 * both end in LeaveStation(), which takes back the waiting car that OnStop() counted.
 */
#include "game/roadside/gas/GasStationVehicle.h"

#include "engine/audio/Sound.h"
#include "engine/core/Random.h"
#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/business/EarningBoost.h"
#include "game/business/customers/Arrivals.h"
#include "game/roadside/gas/FuelAttendant.h"
#include "game/roadside/gas/FuelMachine.h"
#include "game/roadside/gas/FuelNozel.h"
#include "game/roadside/gas/GasStationData.h"
#include "game/roadside/gas/GasStationManager.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/Hud.h"

#include <algorithm>
#include <cmath>

REGISTER(GasStationVehicle)

static constexpr float enough = 0.9f; // share of the wanted fuel from which a car pays and leaves
static constexpr const char* otherNozelText = "This Nozzle Belongs To Another Fuel Machine!";

void GasStationVehicle::OnCreated() {
	RoadVehicle::OnCreated();
	targetFuel = RandomFloat(leastWanted, mostWanted);
}

// ---- driving to the pump

void GasStationVehicle::UpdateEnqueueCustomerTarget(int place, Ref<SceneObject> point) {
	// Only the first call chooses the pump and lays the route; later calls just move the car up.
	// The point must belong to a pump, as its routeParent is read at once.
	if (!fuelMachine) {
		const Ref<GasStationManager> station = GasStationManager::instance;
		fuelMachine = station->MachineAt(point);
		std::vector<Ref<SceneObject>> route;
		for (const Ref<SceneObject>& part : {station->vehiclesRouteParent, fuelMachine->routeParent, station->vehiclesEndRouteParent})
			for (const Ref<SceneObject>& next : part->Children())
				route.push_back(next);
		Drive(route);
	}
	vehicleStatus = GasVehicleStatus::MovingIn;
	RoadVehicle::UpdateEnqueueCustomerTarget(place, point);
}

void GasStationVehicle::OnStop() {
	vehicleStatus = stopPointIndex == 0 ? GasVehicleStatus::AtStation : GasVehicleStatus::InQueue;
	const Ref<GasStationManager> station = GasStationManager::instance;
	const auto nearer = [this](const Ref<SceneObject>& a, const Ref<SceneObject>& b) {
		const Vec3 pump = fuelMachine->Object()->Position();
		return Distance(a->Position(), pump) < Distance(b->Position(), pump);
	};
	// Takes the filler nearest the pump, whichever way the car stands. The list must not be empty,
	// since the result is dereferenced.
	activeFuelPoint = *std::ranges::min_element(fuelPoints, nearer);
	station->CheckProgress(false);
	// A car stops again when it moves up, but it is counted and announced at its first stop only,
	// to match the single -1 in LeaveStation().
	if (std::exchange(isAddedToWaitQueue, true))
		return;
	station->arrivals->UpdateCustomersInWait(1);
	if (!fuelMachine->fuelStationEmployee) // without an attendant, the player has to serve
		Mention("Vehicle Arrived At Gas Station");
}

// ---- at the pump

void GasStationVehicle::OnEveryFrame() {
	RoadVehicle::OnEveryFrame();
	if (!IsVehicleAtStation())
		return;
	// Patience pauses while the nozzle is in the car and isn't reset by it.
	const bool hasNozel = fuelMachine->fuelNozel->vehicle == this;
	waitTimeContainer->Activate(!hasNozel);
	if (!hasNozel)
		UpdatePatience();
}

void GasStationVehicle::UpdatePatience() {
	waitTime += FrameTime();
	// With a limit of 120 and 45.5 seconds waited, 74.5 are left, which shows as 1 minute and 14
	// seconds.
	const float left = GasStationManager::instance->vehicleWaitTime - waitTime;
	const int seconds = std::max(0, int(left));
	ShowPlain(remWaitTimeText, Format("{0} : {1:00}", seconds / 60, seconds % 60));
	if (left > 0)
		return;
	GasStationManager::instance->OnFailedFuelDelivery(currentDeliveredFuel);
	LeaveStation();
}

void GasStationVehicle::OnNozelDetached(bool byPlayer) {
	fuelMachine->StopFueling();
	// A car that wants 10 doesn't pay below 9. It stays and keeps its fuel, so the nozzle can be
	// put in again.
	if (currentDeliveredFuel < enough * targetFuel)
		return;
	const Ref<GasStationManager> station = GasStationManager::instance;
	// Rounds up before the boost: 9.2 of fuel at a price of 3 is 27.6, so 28, and a factor of 2
	// makes 56.
	const int payment = int(std::ceil(currentDeliveredFuel * station->gasData->gasPrice)) * fuelMachine->boost->Factor();
	Earn(payment, Object());
	if (byPlayer)
		EarnXP(refuleXP, true);
	station->OnSuccessFuelDelivered(currentDeliveredFuel);
	Say(Format("${0} is Added!", payment));
	PlaySoundAt(customerHappySound.name, Object()->Position());
	LeaveStation();
}

void GasStationVehicle::LeaveStation() {
	vehicleStatus = GasVehicleStatus::MovingOut;
	waitTimeContainer->Deactivate();
	fuelMachine->ResetValues();
	fuelMachine->fuelStopPoints->OnRemoveCustomerFromQueue();
	GasStationManager::instance->arrivals->UpdateCustomersInWait(-1);
	GoOn();
	GasStationManager::instance->CheckProgress(false);
}

// ---- hints and taps

void GasStationVehicle::OnHoverItems() {
	const Ref<FuelNozel> nozel = fuelMachine->fuelNozel;
	if (!IsVehicleAtStation())
		return;
	// This pump's own nozzle is tested first, so a held nozzle found further down can only be
	// another pump's. OnInteract() keeps the same order.
	if (nozel->toolPlace == ToolPlace::Player)
		OfferTap(Object(), "Tap To Place Fuel Nozzle!", HoverInstructionType::Warning);
	else if (nozel->vehicle == this)
		nozel->OnHoverItems();
	else if (ItemPickandPlace::Held<FuelNozel>())
		Warn(otherNozelText);
	else if (ItemPickandPlace::Held())
		Hint("Vehicle Fuel Point!");
	else
		Hint("Vehicle Fuel Point", HoverInstructionType::Unknown);
}

void GasStationVehicle::OnInteract() {
	const Ref<FuelNozel> nozel = fuelMachine->fuelNozel;
	if (!IsVehicleAtStation())
		return;
	if (nozel->toolPlace == ToolPlace::Player)
		nozel->InjectInto(this);
	else if (nozel->vehicle == this)
		nozel->OnInteract();
	else
		Say(ItemPickandPlace::Held<FuelNozel>() ? otherNozelText : "Get Fuel Nozzle From Fuel Machine");
}
