/*
 * Redraws the tank page each frame from the station's books, so it needs no events, and passes
 * clicks on the upgrade buttons to the next tank size or the manager. Without a station or its
 * data, it leaves the page as it is.
 */
#include "game/roadside/gas/FuelPanel.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/roadside/gas/FuelTankCapacityLevel.h"
#include "game/roadside/gas/GasStationData.h"
#include "game/roadside/gas/GasStationManager.h"
#include "game/shell/language/ShowLocalized.h"

REGISTER(FuelPanel)

void FuelPanel::OnEveryFrame() {
	const Ref<GasStationManager> station = GasStationManager::instance;
	if (!station || !station->gasData)
		return;
	const GasStationData& books = *station->gasData;
	const Ref<FuelTankCapacityLevel> next = station->GetNextFuelCapacityLevel();
	tank->Show(station->fuelTankCapacityLevel.at(std::size_t(books.currentTankCapacityLevel))->fuelTankImg);
	ShowPlain(reserveText, Format("{0} / {1}", int(books.reserveGas), books.maxReserve));
	const bool isOnItsWay = station->IsAlreadyFuelOrdered();
	const float amount = isOnItsWay ? books.inDeliveryFuel : station->FillingAmount();
	// FreeRoom() leaves out fuel on its way, so that is added back. With 100 of 500 units in the
	// tank and 250 ordered, 250 is less than 150 + 250, and the text names 250 units; with 400
	// ordered, 400 isn't less than 0 + 400, and it says the tank gets filled.
	ShowLocalized(fillText, amount < station->FreeRoom() + books.inDeliveryFuel ? Format("Order {0} Units", amount) : "Fill the tank");
	if (isOnItsWay)
		ShowLocalized(fillPriceText, "On its way");
	else
		ShowPlain(fillPriceText, Format("${0}", station->PriceOf(amount)));
	for (const Ref<SceneObject>& widget : upgradeWidgets)
		widget->Activate(bool(next));
	largestText->Activate(!next);
	if (!next)
		return;
	ShowPlain(priceText, Format("${0}", next->Price()));
	ShowPlain(adsText, Format("{0}/{1}", next->adsWatched, next->AdsNeeded()));
}

void FuelPanel::UpgradeFuelTankBtnClicked() {
	const Ref<GasStationManager> station = GasStationManager::instance;
	IfThere(station ? station->GetNextFuelCapacityLevel() : none)->Buy();
}

void FuelPanel::UpgradeFuelTankByAd() { IfThere(GasStationManager::instance)->UpgradeByAd(); }
