/*
 * Shows the state kept by DeliveryTruckManager and passes the player's presses back to it. One
 * index serves as the button's position, as the truck's id and as currentVehicleIndex, so the list
 * of trucks must stay in the order of its ids. Whatever is pressed on the page ends in
 * OnSelectVehicle, which reads everything from the manager again. The manager's instance and its
 * truckData must exist before a method other than OnCreated runs.
 */
#include "game/logistics/trucks/DeliveryTruckUIManager.h"

#include "engine/core/Register.h"
#include "engine/data/Numbers.h"
#include "engine/ui/Widgets.h"
#include "game/logistics/trucks/DeliveryTruckManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/Hud.h"

#include <cmath>

REGISTER(DeliveryTruckUIManager)

void DeliveryTruckUIManager::OnCreated() {
	instance = this;
	FindWidgets(*this);
}

// ---- the page of trucks

void DeliveryTruckUIManager::InitializeVehiclePanels() {
	// Call this once: each call adds a button for every truck, and OnSelectVehicle finds buttons
	// by their position under the container.
	const std::vector<DeliveryTrucks>& trucks = DeliveryTruckManager::instance->availabeDeliveryTruck;
	for (int i = 0; i < int(trucks.size()); i++) {
		const Ref<SceneObject> button = Spawn(vehicleBtnRef, vehicleBtnsContentCntnr);
		button->name = trucks[std::size_t(i)].truckname;
		button->Child("picture")->Find<Image>()->Show(trucks[std::size_t(i)].deliveryTruckImage);
		ShowLocalized(button->Child("middle/name")->Find<Label>(), trucks[std::size_t(i)].truckname);
		// The index is captured by value, since the loop's variable is gone by the time of a
		// press.
		button->Find<Button>()->onPress.Subscribe({this, [this, i] { OnSelectVehicle(i); }});
	}
}

void DeliveryTruckUIManager::OnDeliveryTabPressed() {
	OnSelectVehicle(DeliveryTruckManager::instance->truckData->activeTruckId);
}

void DeliveryTruckUIManager::OnSelectVehicle(int index) {
	const Ref<DeliveryTruckManager> trucks = DeliveryTruckManager::instance;
	const DeliveryTrucks& truck = trucks->Truck(index);
	const bool isActive = truck.deliveryTruckId == trucks->truckData->activeTruckId, isOwned = trucks->IsVehiclePurchased(truck.deliveryTruckId);
	// OnPurchaseVehiclePressed acts on this index, so it has to follow what the page shows.
	currentVehicleIndex = index;
	for (int i = 0; i < vehicleBtnsContentCntnr->ChildCount(); i++)
		vehicleBtnsContentCntnr->Child(i)->Child("mark")->Activate(i == index);

	vehicleDisplyImg->Show(truck.deliveryTruckImage);
	ShowLocalized(vehicleNameText, truck.truckname);
	ShowLocalized(vehicleCapacityText, Format("{0} boxes", truck.deliveryTruckCapacity));
	ShowPlain(vehicleChargesText, Format("$ {0}.00", truck.deliveryCharges));
	ShowPlain(vehicleUnloadingCharges, Format("$ {0}.00", truck.unloadingCharges));
	// Both switches are set from the saved data, so the page shows the stored settings even if
	// they changed elsewhere.
	unloadToggle->Set(trucks->truckData->autoDeliveryUnloading);
	saveSettingToggle->Set(trucks->truckData->saveDeliverySettings);

	// Being active is tested before being owned, because a truck in use would otherwise offer
	// "Select" again. A truck that is neither, with a price of 500, shows the coin and "$500".
	purchaseBtnImg->Show(isActive ? selectedBtnSprite : isOwned ? selectBtnSprite : purchaseBtnSprite);
	purchaseBtnImg->Find<Rect>()->ReleaseFinger(); // or lifting a thumb that rests there would buy this truck
	purchaseBtnImg->Object()->Child("coin")->Activate(!isOwned);
	ShowLocalized(vehiclePriceText, isActive ? "Selected" : isOwned ? "Select" : Format("${0}", truck.truckPrice));
}

void DeliveryTruckUIManager::OnPurchaseVehiclePressed() {
	const Ref<DeliveryTruckManager> trucks = DeliveryTruckManager::instance;
	// The truck in use has nothing left to buy or select.
	if (currentVehicleIndex == trucks->truckData->activeTruckId)
		return;
	// Switching to an owned truck takes no money and only changes the active id.
	if (trucks->IsVehiclePurchased(currentVehicleIndex)) {
		trucks->truckData->activeTruckId = currentVehicleIndex;
		Say("Vehicle Selected Successfully!");
	} else if (trucks->OnPurchasedVehicle(currentVehicleIndex)) {
		// There is no message for a failed purchase here, since OnPurchasedVehicle tells the
		// player itself.
		Say("Vehicle Purchased Successfully!");
	}
	// Draws the page again, or the button would still show the price or "Select" after a success.
	OnSelectVehicle(currentVehicleIndex);
}

// ---- the settings

void DeliveryTruckUIManager::UpdateAutoUnloading(bool isOn) {
	// Stores the new value and compares the old one with it in one step. Should Set below call
	// this method again, the value already matches and the second call ends here.
	if (std::exchange(DeliveryTruckManager::instance->truckData->autoDeliveryUnloading, isOn) == isOn)
		return; // the player didn't press the switch: code has set it to show the stored value
	unloadToggle->Set(isOn);
	Say("Delivery Unloading Updated!");
}

void DeliveryTruckUIManager::UpdateSettingSave(bool isOn) {
	if (std::exchange(DeliveryTruckManager::instance->truckData->saveDeliverySettings, isOn) == isOn)
		return;
	saveSettingToggle->Set(isOn);
	Say("Save Delivery Settings Updated!");
}

// ---- the wait

void DeliveryTruckUIManager::ShowCountdown(float secondsLeft, int blitzCount, bool canSkip) {
	EnableDeliveryCounterPanel(true);
	// Rounds up, so 11.2 seconds left shows as 12 and the clock doesn't reach zero while there is
	// still time to wait.
	ShowLocalized(nextDeliveryTimer, secondsLeft > 0 ? "Delivery Arrives In: " + ClockText(int(std::ceil(secondsLeft))) : "Truck Arriving!");
	ShowPlain(blitzButton->Object()->Child("label")->Find<Label>(), ToText(blitzCount));
	blitzButton->isUsable = adButton->isUsable = canSkip;
}

void DeliveryTruckUIManager::OnClickBlitz() {
	// The tutorial hears of the press before the manager acts on it, whether or not the wait is
	// then skipped.
	GameTutorialManager::instance->OnActionBtnPressed("Blitz_Btn");
	DeliveryTruckManager::instance->OnBlitzBtnPressed();
}

void DeliveryTruckUIManager::OnClickRV() { DeliveryTruckManager::instance->OnRVBtnPressed(); }
