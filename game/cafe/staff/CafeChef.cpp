#include "game/cafe/staff/CafeChef.h"

#include "engine/core/Register.h"
#include "game/cafe/business/CafeMachineItemDeliveryRack.h"
#include "game/cafe/business/CafeManager.h"
#include "game/cafe/machines/BurgerMachine.h"
#include "game/cafe/machines/GrillMachine.h"
#include "game/cafe/service/CafeCustomerManager.h"

REGISTER(CafeChef)

static constexpr float layerSeconds = 1.5f; // and his servingTime
static constexpr float startSeconds = 1.1f;

void CafeChef::LookForWork() {
	missing = "";
	for (const int recipe : CafeCustomerManager::instance->OrdersToCook())
		if (TakeOrder(recipe))
			return;
}

bool CafeChef::TakeOrder(int recipe) {
	for (const Ref<BurgerMachine>& machine : CafeManager::instance->Furniture<BurgerMachine>()) {
		const std::vector<IngredientType> lacks = machine->MissingFor(recipe);
		const bool needsPatties = lacks == std::vector{IngredientType::CookedPatty};
		const Ref<GrillMachine> grill = needsPatties ? FindGrill() : none;
		if (!lacks.empty() && !grill) {
			missing = "waits for more " + CafeManager::instance->Of(lacks.front()).ingredientName;
			continue;
		}
		if (!machine->FreePlaceForTray() || !reserved.Take(machine))
			continue;
		if (grill)
			reserved.Take(grill);
		machine->recipeOfChef = recipe;
		ChangeEmployeeState(Employeestate::Serving);
		Cook(machine, grill, recipe);
		return true;
	}
	return false;
}

// Has patties, or will have some.
Ref<GrillMachine> CafeChef::FindGrill() const {
	for (const Ref<GrillMachine>& grill : CafeManager::instance->Furniture<GrillMachine>())
		if (!grill->chef && grill->IsStanding() && grill->Stock(IngredientType::CookedPatty) > 0)
			return grill;
	return none;
}

Routine CafeChef::Cook(Ref<BurgerMachine> machine, Ref<GrillMachine> grill, int recipe) {
	if (grill)
		Await(FetchPatties(machine, grill));
	else
		Await(WalkToPlace(machine->machineChefPoint, Walks));
	machine->ResetPlacedStackedIngredients();
	for (const IngredientType ingredient : std::vector(CafeManager::instance->RecipeOf(recipe).requiredIngredients)) {
		Animate(Cooks);
		machine->OnContainerClicked(machine->ContainerOf(ingredient));
		Await(Seconds(layerSeconds));
		SetWorkerToIdle();
		Await(Seconds(servingTime));
	}
	EndWork();
}

Routine CafeChef::FetchPatties(Ref<BurgerMachine> machine, Ref<GrillMachine> grill) {
	Await(WalkToPlace(grill->machineChefPoint, Walks));
	if (grill->WhyNotStart().empty()) {
		Animate(StartsMachine);
		grill->OperateGrillMachine(false);
		Await(Seconds(startSeconds));
	}
	SetWorkerToIdle();
	Await(Until([grill] { return grill->HasCookedPatties(); }));
	const Ref<CafeMachineItemDeliveryRack> tray = grill->TakePatties();
	Await(PickUp(tray));
	Await(WalkToPlace(machine->machineChefPoint, WalksWithTray));
	Animate(PutsDown);
	machine->PlaceRackItemsInMachineContainer(tray, false);
	Await(Until([tray] { return !tray; }));
}
