/*
 * Runs one pump: its purchase, the flow of fuel into the car, the player's taps and the screens. A
 * tap passes through OnInteract(), which buys the pump, moves the nozzle or sets isFueling;
 * OnEveryFrame() then moves fuel through the station's manager for as long as IsFlowing() holds.
 * Price and reserve come from the station's shared books, so all pumps draw on one tank. Changes
 * that may alter the player's next step call CheckProgress() of the manager, which asks NextTap()
 * for the hint.
 */
#include "game/roadside/gas/FuelMachine.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/ui/Fingers.h"
#include "engine/ui/Widgets.h"
#include "game/business/EarningBoost.h"
#include "game/business/UnlockSign.h"
#include "game/business/customers/CounterQueue.h"
#include "game/roadside/gas/FuelNozel.h"
#include "game/roadside/gas/GasStationData.h"
#include "game/roadside/gas/GasStationManager.h"
#include "game/roadside/gas/GasStationVehicle.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(FuelMachine)

static const GasStationData& Books() { return *GasStationManager::instance->gasData; }

// ---- buying the pump

void FuelMachine::Restore(bool isBought, int adsWatched) {
	sign->Restore(isBought, adsWatched);
	sign->onChange.Subscribe({this, &FuelMachine::OnSignChange});
	GasStationManager::instance->updateGasReserve.Subscribe({this, &FuelMachine::UpdateGasReserve});
	ShowPlain(fuelPriceText, Format("${0}", Books().gasPrice));
	// The handler was subscribed only after sign->Restore(), so this call applies the restored
	// state to the lane and the boost.
	OnSignChange();
}

void FuelMachine::OnSignChange() {
	fuelStopPoints->Object()->Activate(sign->isUnlocked); // no car comes to a pump that isn't bought
	boost->Offer(sign->isUnlocked);
}

void FuelMachine::SetAttendant(Ref<FuelAttendant> attendant) {
	fuelStationEmployee = attendant;
	GasStationManager::instance->CheckProgress(false);
}

// ---- fuel

Ref<GasStationVehicle> FuelMachine::VehicleAtStation() const {
	const Ref<SceneObject> first = fuelStopPoints->First();
	const Ref<GasStationVehicle> vehicle = first ? first->Find<GasStationVehicle>() : none;
	// A car that holds the first place in the queue may still be driving up; it counts only once
	// it has arrived.
	return vehicle && vehicle->IsVehicleAtStation() ? vehicle : none;
}

bool FuelMachine::IsNozelAttachedToVehicle() const { return bool(fuelNozel->vehicle); }

bool FuelMachine::IsFlowing() const {
	// isFueling is tested first because the vehicle may be none while the pump is off. The pump
	// can run with no flow, when the tank is empty or the car is full.
	return isFueling && Books().reserveGas > 0 && fuelNozel->vehicle->currentDeliveredFuel < fuelNozel->vehicle->maxFuel;
}

void FuelMachine::OnEveryFrame() {
	pumpSound->isMuted = !IsFlowing(); // with an empty tank, the pump only waits
	if (!IsFlowing())
		return;
	const Ref<GasStationVehicle> vehicle = fuelNozel->vehicle;
	// Comparing the state before and after this frame's fuel refreshes the hint just once, in the
	// frame that completes the order. The pump doesn't stop there: fuel flows on up to maxFuel
	// until somebody stops it.
	const bool hadEnough = vehicle->IsRequiredFuelDelivered();
	GasStationManager::instance->AddFuelToVehicle(*vehicle);
	UpdateCurrentFuelText(*vehicle);
	if (hadEnough != vehicle->IsRequiredFuelDelivered())
		GasStationManager::instance->CheckProgress(false);
}

bool FuelMachine::StartFueling() {
	if (!IsNozelAttachedToVehicle() || Books().reserveGas <= 0)
		return false;
	isFueling = true;
	pumpSound->Play();
	GasStationManager::instance->CheckProgress(false);
	return true;
}

void FuelMachine::StopFueling() {
	// A second stop does nothing, so the attendant may call this after the player has already
	// stopped the pump.
	if (!std::exchange(isFueling, false))
		return;
	pumpSound->Stop();
	GasStationManager::instance->CheckProgress(false);
}

// ---- hints and taps

void FuelMachine::OnHoverItems() {
	if (!sign->isUnlocked && ItemPickandPlace::Held())
		return; // a player with full hands can't buy a pump
	if (!sign->isUnlocked)
		OfferTap(Object(), "Unlock Fuel Machine!", HoverInstructionType::Warning);
	else if (fuelNozel->IsReserved())
		return; // the attendant holds the nozzle
	else if (isFueling)
		OfferTap(Object(), "Stop Fueling", HoverInstructionType::Warning);
	else if (IsNozelAttachedToVehicle())
		OfferTap(Object(), "Start Fueling");
	else if (fuelNozel->toolPlace == ToolPlace::Player)
		OfferTap(Object(), "Tap To Place Fuel Nozzle!", HoverInstructionType::Warning);
	else if (fuelNozel->toolPlace == ToolPlace::Rest && !ItemPickandPlace::Held())
		OfferTap(Object(), "Tap to pick up the fuel pump nozzle");
}

bool FuelMachine::IsCostly() const { return !sign->isUnlocked; }

// The order of the branches matters: the first ones deal with a pump that isn't bought, so the
// later ones can rely on an unlocked sign, and a running pump is stopped before the nozzle is
// considered.
void FuelMachine::OnInteract() {
	if (const Ref<ItemPickandPlace> held = ItemPickandPlace::Held(); held && !sign->isUnlocked) {
		Say(held->itemName + " already picked"); // so that a player who holds another pump's nozzle doesn't buy this pump by mistake
	} else if (!sign->isUnlocked && PlayerDataManager::instance->playerData->Money() < sign->Price()) {
		Report("NoCshFlMchn");
		UIController::instance->EnableNoCashPanel();
	} else if (!sign->isUnlocked) {
		sign->Buy();
	} else if (fuelNozel->IsReserved() || (IsNozelAttachedToVehicle() && IsDoubleTap())) {
		return; // the attendant holds the nozzle, or the second tap would undo the first one
	} else if (isFueling) {
		Report("FuelingStopped");
		StopFueling();
	} else if (fuelNozel->toolPlace == ToolPlace::Player) {
		fuelNozel->HangBack();
	} else if (!IsNozelAttachedToVehicle()) {
		// The sign is unlocked here, so the nozzle handles the tap itself and doesn't hand it back
		// to this method.
		fuelNozel->OnInteract();
	} else if (StartFueling()) {
		Report("FuelingStarted");
	} else {
		// The nozzle is in a car on this branch, so StartFueling() can only have failed for lack
		// of fuel.
		Say("Do Not Have Fuel Order Fuel From PC!");
	}
}

std::string FuelMachine::NextTap() const {
	if (!sign->isUnlocked)
		return "Unlock This Fuel Machine!";
	const Ref<GasStationVehicle> vehicle = VehicleAtStation();
	const bool isHeld = fuelNozel->toolPlace == ToolPlace::Player;
	if (!vehicle)
		return isHeld ? "Tap On Fuel Machine To Place Fuel Nozzle Back" : "";
	// An attendant silences the hints unless the player holds the nozzle, since the attendant
	// can't go on without it.
	if (fuelStationEmployee && !isHeld)
		return ""; // the attendant serves
	const bool hasEnough = vehicle->IsRequiredFuelDelivered();
	if (isFueling)
		return hasEnough ? "Tap On Fuel Machine To Stop Fueling" : "Check Fuel Machine For Required Fuel Delivery";
	// Tested after isFueling, so a pump that is still running on an empty tank keeps its hint.
	if (Books().reserveGas <= 0)
		return "";
	if (isHeld)
		return "Tap On Vehicle Fuel Point To Attach Nozzle To Vehicle";
	if (!IsNozelAttachedToVehicle())
		return "Tap On Fuel Machine To Pick Nozzle";
	return hasEnough ? "Tap On Fuel Nozzle To Eject Nozzle From Vehicle" : "Tap On Fuel Machine To Start Fueling";
}

// ---- the pump's screens

void FuelMachine::UpdateGasReserve() { ShowPlain(reserveGasText, FormatNumber("##0.0#", Books().reserveGas)); }

void FuelMachine::SetOrderedFuelText(float amount) { ShowPlain(orderedFuelText, FormatNumber("#0.00", amount)); }

void FuelMachine::UpdateCurrentFuelText(const GasStationVehicle& vehicle) {
	// The last frame can add a little more than the car has room for, so the screens stop at
	// maxFuel. With 10 of 40 units at a price of 2, they show 10 and 20, and the bar has a scale
	// of 0.25.
	const float shown = std::min(vehicle.currentDeliveredFuel, vehicle.maxFuel), share = shown / vehicle.maxFuel;
	ShowPlain(currentFuelText, FormatNumber("#0.0#", shown));
	ShowPlain(currentPriceText, FormatNumber("####.##", shown * Books().gasPrice));
	fuelBar->SetLocalScale({share, share, 1});
}

void FuelMachine::ResetValues() {
	for (const Ref<Label>& text : {orderedFuelText, currentFuelText, currentPriceText})
		ShowPlain(text, "00.00");
	fuelBar->SetLocalScale({0, 0, 1});
}
