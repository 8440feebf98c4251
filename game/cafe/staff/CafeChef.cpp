/*
 * Cooks one ordered burger per job. LookForWork tries the open orders in turn; TakeOrder picks a
 * machine, plus a grill if only patties are lacking, and notes them in the members that Job reads.
 * Job leaves the trip to the grill to FetchPatties, then stacks the layers. The grill is reserved
 * apart from the machine, so that it comes free once the patties are taken; OnJobEnd releases it
 * too, for a job that stops early.
 */
#include "game/cafe/staff/CafeChef.h"

#include "engine/core/Register.h"
#include "game/cafe/business/CafeMachineItemDeliveryRack.h"
#include "game/cafe/business/CafeManager.h"
#include "game/cafe/machines/BurgerMachine.h"
#include "game/cafe/machines/CafeMachineContainer.h"
#include "game/cafe/machines/GrillMachine.h"
#include "game/cafe/service/CafeCustomerManager.h"

REGISTER(CafeChef)

static constexpr float layerSeconds = 1.5f; // for each layer, plus the chef's servingTime
static constexpr float startSeconds = 1.1f, pickUpSeconds = 0.6f;
enum { pickingUp = 3, cooking = 5, startingMachine }; // values for the animator

// ---- looks for an order that can be cooked now

void CafeChef::LookForWork() {
	missing = "";
	for (const int recipe : CafeCustomerManager::instance->OrdersToCook())
		if (TakeOrder(recipe)) {
			BeginJob();
			return;
		}
}

bool CafeChef::TakeOrder(int recipe) {
	for (const Ref<BurgerMachine>& machine : CafeManager::instance->Furniture<BurgerMachine>()) {
		const std::vector<IngredientType> lacks = machine->MissingFor(recipe);
		// The chef can fetch nothing but patties. If the machine lacks a second ingredient as
		// well, no grill is looked for and the machine is passed over.
		const bool needsPatties = lacks == std::vector{IngredientType::CookedPatty};
		const Ref<GrillMachine> grill = needsPatties ? FindGrill() : none;
		if (!lacks.empty() && !grill) {
			missing = "waits for more " + CafeManager::instance->Of(lacks.front()).ingredientName;
			continue;
		}
		// Take comes last because it reserves the machine; a failed check before it leaves no
		// reservation behind.
		if (!machine->FreePlaceForTray() || IsOutOfReach(machine->machineChefPoint) || !reserved.Take(machine))
			continue;
		if (grill) {
			grillReserved.Take(grill);
			grillReserved.Take(grill->controlSwitch);
		}
		if (CafeManager::instance->playerTriggerWithMachine == machine)
			CafeManager::instance->ResetPlayerTriggerWithMachine(); // the player can't cook there now
		machine->recipeOfChef = currentRecipeID = recipe;
		currentMachineRef = machine;
		// Set even if it is none, so that Job doesn't visit the grill of an earlier order.
		currentGrillMachineRef = grill;
		return true;
	}
	return false;
}

// Returns a free grill that has cooked patties or can cook some.
Ref<GrillMachine> CafeChef::FindGrill() const {
	for (const Ref<GrillMachine>& grill : CafeManager::instance->Furniture<GrillMachine>())
		if (!grill->IsReserved() && grill->IsStanding() && !IsOutOfReach(grill->machineChefPoint) && grill->Stock(IngredientType::CookedPatty) > 0)
			return grill;
	return none;
}

// ---- cooks the order

Routine CafeChef::Job() {
	SetWorkerToWalking();
	wanted = currentGrillMachineRef ? currentGrillMachineRef->machineChefPoint : currentMachineRef->machineChefPoint;
	Await(GoTo(wanted));
	if (currentGrillMachineRef)
		Await(FetchPatties());
	SetWorkerToIdle();
	currentMachineRef->ResetPlacedStackedIngredients();
	Await(Seconds(servingTime));
	// Loops over a copy, which stays valid if the recipe's list changes during the waits. With
	// four ingredients and a servingTime of 2, the waits here and above add up to 2 + 4 * (1.5 +
	// 2) = 16 seconds.
	for (const IngredientType ingredient : std::vector(CafeManager::instance->RecipeOf(currentRecipeID).requiredIngredients)) {
		Animate(cooking);
		currentMachineRef->OnContainerClicked(currentMachineRef->ContainerOf(ingredient));
		Await(Seconds(layerSeconds));
		SetWorkerToIdle();
		Await(Seconds(servingTime));
	}
}

Routine CafeChef::FetchPatties() {
	const Ref<GrillMachine> grill = currentGrillMachineRef;
	if (!grill->HasCookedPatties() && grill->controlSwitch->Pull()) {
		Animate(startingMachine);
		Await(Seconds(startSeconds));
	}
	SetWorkerToIdle();
	Await(Until([grill] { return grill->HasCookedPatties(); }));
	const Ref<CafeMachineItemDeliveryRack> patties = grill->TakePatties();
	grillReserved.ReleaseAll();
	// Marks the patties as coming to this container. OnJobEnd takes the mark back if they are
	// dropped on the way.
	currentMachineRef->ContainerOf(IngredientType::CookedPatty)->onItsWay = patties;
	Hold(patties->Object());
	Animate(pickingUp);
	Await(Seconds(pickUpSeconds));
	Await(Bring(currentMachineRef->machineChefPoint));
	currentMachineRef->PlaceRackItemsInMachineContainer(patties, false);
	Await(Until([this] { return !carried; })); // the empty tray disappears
}

// Lets go of the grill. A tray of patties that the chef drops becomes an item that the player can take.
void CafeChef::OnJobEnd() {
	grillReserved.ReleaseAll();
	// Once the patties are being placed in the container, the tray no longer counts as dropped and
	// the mark stays.
	if (const Ref<CafeMachineItemDeliveryRack> patties = carried ? carried->Find<CafeMachineItemDeliveryRack>() : none; patties && !patties->isPlacingProducts) {
		currentMachineRef->ContainerOf(IngredientType::CookedPatty)->onItsWay = none;
		patties->AddItemToSavingList();
	}
	Carrier::OnJobEnd();
}
