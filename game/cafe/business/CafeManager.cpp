#include "game/cafe/business/CafeManager.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "game/business/grounds/PaintedSurface.h"
#include "game/cafe/business/CafeFurniture.h"
#include "game/cafe/business/CafePanels.h"
#include "game/cafe/business/CafeSavableData.h"
#include "game/cafe/machines/BurgerMachine.h"
#include "game/cafe/machines/CafeMachineContainer.h"
#include "game/cafe/machines/GrillMachine.h"
#include "game/cafe/service/CafeCustomerManager.h"
#include "game/cafe/service/CafeDeliveryCounter.h"
#include "game/cafe/service/CafeTray.h"
#include "game/shell/save/Saved.h"
#include "game/ui/UIController.h"

#include <map>

REGISTER(CafeSavableData)
REGISTER(CafeManager)

static constexpr int firstGuests = 5, firstRecipes = 2; // the first guests only order the first recipes

void CafeManager::OnCreated() {
	Business::OnCreated();
	instance = this;
}

// ---- loading and saving

Routine CafeManager::InitializeCafeData() {
	cafeSaveableData = Saved<CafeSavableData>("_CafeData", this, {this, &CafeManager::UpdateRecord});
	if (!cafeSaveableData->state)
		cafeSaveableData->state = New<BusinessRecord>();
	surfaces.at(0)->Restore(cafeSaveableData->floorTilesTextureIds);
	surfaces.at(1)->Restore(cafeSaveableData->ceilTilesTextureIds);
	Await(RestoreEach(cafeSaveableData->placedItems, {this, &CafeManager::FillContainer}, 10, {this, [this](CafeItems items) { lostItems.push_back(items); }}));
	Await(RestoreEach(cafeSaveableData->finalProductsSaved, {this, &CafeManager::RestoreTray}, 10, {this, [this](FinalProductSaved tray) { lostTrays.push_back(tray); }}));
	Restore(cafeSaveableData->state);
	CheckProgress(false);
}

// Writes the cafe into its record. Layers of an unfinished burger are saved as food in their containers.
void CafeManager::UpdateRecord() {
	CafeSavableData& data = *cafeSaveableData;
	data.floorTilesTextureIds = surfaces.at(0)->paints;
	data.ceilTilesTextureIds = surfaces.at(1)->paints;
	std::vector<CafeItems> items = lostItems;
	for (const Ref<CafeMachine>& machine : Scene()->FindAllBelow<CafeMachine>()) // also outside the cafe
		if (machine->Object()->IsActive()) // false: it was sold
			for (const Ref<CafeMachineContainer>& container : machine->machineContainers)
				items.push_back({machine->Category(), machine->Id(), container->ingredient, container->Count()});
	std::vector<FinalProductSaved> products = lostTrays;
	for (const Ref<CafeTray>& tray : trays)
		products.push_back({tray->machineId, tray->recipeId, cafeDeliveryCounter->SlotOf(tray), tray->isXpGivenOnDelivery});
	data.placedItems = items;
	data.finalProductsSaved = products;
}

void CafeManager::FillContainer(CafeItems items) {
	if (const Ref<CafeMachine> machine = GetMachine(items.machineCategory, items.machineId)) // none: older saves also hold the food of sold machines
		machine->ContainerOf(items.ingredient)->Fill(items.count);
}

void CafeManager::RestoreTray(FinalProductSaved product) {
	const Ref<CafeTray> tray = MakeTray(product.recipeId, Object()->Position(), {});
	tray->machineId = product.machineId;
	tray->isXpGivenOnDelivery = product.isXpGivenOnDelivery;
	const Ref<BurgerMachine> machine = OfNumber<BurgerMachine>(product.machineId);
	const Ref<SceneObject> place = machine && product.delieveryCounterID < 0 ? machine->FreePlaceForTray() : none;
	if (place)
		tray->StandOn(place);
	else
		cafeDeliveryCounter->PutBack(tray, product.delieveryCounterID);
}

// Prefers a machine in the cafe: in older saves, one outside may have the same number.
Ref<CafeMachine> CafeManager::GetMachine(CafeMachineCategory category, int number) const {
	Ref<CafeMachine> found;
	for (const Ref<CafeMachine>& machine : Scene()->FindAllBelow<CafeMachine>())
		if (machine->Category() == category && machine->Id() == number && (!found || machine->isJoined))
			found = machine;
	return found;
}

// ---- what is left to do

std::vector<Chore> CafeManager::Chores() const {
	std::vector<Chore> chores = Business::Chores();
	const auto sold = [](int page) { return ComputerPage{StoreTab, CategoryName::Furniture, page}; };
	chores.push_back({"Table", "Place Furniture in Cafe", 0, 0, !Furniture<CafeFurniture>().empty(), sold(2)});
	const bool hasMachine = !Furniture<BurgerMachine>().empty();
	chores.push_back({"BurgerMachine", "Place Burger Machine in Cafe's Kitchen", 0, 0, hasMachine, sold(3)});
	const std::string missing = MissingIngredient();
	chores.push_back({"Ingredients", missing.empty() ? "Fill The Burger Machine" : missing, 0, 0, hasMachine && missing.empty(), sold(4)});
	return chores;
}

// Returns "" if one burger machine has all ingredients, else what the last one lacks.
std::string CafeManager::MissingIngredient() const {
	std::string missing;
	for (const Ref<BurgerMachine>& machine : Furniture<BurgerMachine>()) {
		missing = machine->CheckAnyProductMissingInMachine();
		if (missing.empty())
			break;
	}
	return missing;
}

// Returns the page of the first open chore that has one: the player can buy paint before all is clean.
std::optional<ComputerPage> CafeManager::NextPage() const {
	for (const Chore& chore : Chores())
		if (!chore.isDone && chore.page)
			return chore.page;
	return record->openStatus ? ComputerPage{StoreTab, CategoryName::Furniture} : ComputerPage{HomeTab};
}

std::string CafeManager::ReadyLine() const {
	const Ref<CafeCustomerManager> guests = CafeCustomerManager::instance;
	if (!IsBusinessOpend() || !guests->IsAnybodyWaiting())
		return Business::ReadyLine();
	const bool isReady = ItemPickandPlace::Held<CafeTray>() || guests->FindTrayToServe() || guests->OpenOrders(true).empty();
	return isReady ? "Place Prepared Product on Delivery Counter" : "Prepare Required Product At Burger Machine";
}

void CafeManager::CheckProgress(bool isNews) {
	Business::CheckProgress(isNews);
	IfThere(playerTriggerWithMachine)->ShowNextStep();
}

void CafeManager::OnOpen(bool open, bool byPlayer) {
	openSign->SetLocalRotation(Quat::FromAngles({0, open ? 0.f : 180.f, 0}));
	if (open && byPlayer)
		IfThere(GameObjectiveManager::instance)->OnPerformTask("OpenCafe");
}

// ---- orders

// Takes the food for a burger out of a machine's stock, and patties also from the grills. Returns false, and takes nothing, if some is missing.
static bool TakeFood(const Recipe& recipe, std::vector<int>& stock, int& grilled) {
	std::vector<int> left = stock;
	int leftOnGrills = grilled;
	for (const IngredientType ingredient : recipe.requiredIngredients)
		if (left.at(std::size_t(ingredient))-- <= 0 && (ingredient != IngredientType::CookedPatty || leftOnGrills-- <= 0))
			return false;
	stock = left;
	grilled = leftOnGrills;
	return true;
}

// Returns whether a spare burger of this recipe is ready, or one machine has all food for it beyond what open orders need.
bool CafeManager::CanMake(int recipe) const {
	if (CafeCustomerManager::instance->IsSpareReady(recipe))
		return true;
	int grilled = 0;
	for (const Ref<GrillMachine>& grill : Furniture<GrillMachine>())
		grilled += grill->Stock(IngredientType::CookedPatty);
	std::vector<std::vector<int>> stocks;
	for (const Ref<BurgerMachine>& machine : Furniture<BurgerMachine>()) {
		stocks.emplace_back();
		for (std::size_t i = 0; i < ingredients.size(); i++)
			stocks.back().push_back(machine->Stock(IngredientType(i)));
	}
	const auto cook = [&](int order) {
		return std::ranges::any_of(stocks, [&](std::vector<int>& stock) { return TakeFood(RecipeOf(order), stock, grilled); });
	};
	std::ranges::for_each(CafeCustomerManager::instance->OpenOrders(false), cook);
	return cook(recipe);
}

// Chooses what the next guest orders: a burger that is ready and nobody has ordered, else something that can be cooked.
int CafeManager::GetCustomerOrderOfRecipe() const {
	const int offered = cafeSaveableData->totalServedCustomers < firstGuests ? firstRecipes : int(allRecipes.size());
	std::vector<int> ready, possible;
	for (int recipe = 0; recipe < offered; recipe++)
		if (CafeCustomerManager::instance->IsSpareReady(recipe))
			ready.push_back(recipe);
		else if (CanMake(recipe))
			possible.push_back(recipe);
	return !ready.empty() ? AnyOf(ready) : !possible.empty() ? AnyOf(possible) : -1;
}

Seat CafeManager::FindFreeSpaceAvailableAtTable(Ref<CafeCustomer> guest) {
	for (const Ref<CafeFurniture>& table : Furniture<CafeFurniture>())
		if (const int place = table->GetFreeSpaceAtTable(guest); place >= 0)
			return {table, place};
	return {};
}

Ref<CafeTray> CafeManager::MakeTray(int recipe, Vec3 position, Quat rotation) {
	const Ref<CafeTray> tray = Spawn(RecipeOf(recipe).finalItemPrefab, position, rotation, Object())->Find<CafeTray>();
	tray->recipeId = recipe;
	trays.push_back(tray);
	return tray;
}

void CafeManager::OnCompleteServing(int recipe) {
	cafeSaveableData->totalServedCustomers++;
	const auto tell = [](const std::string& task) { IfThere(GameObjectiveManager::instance)->OnPerformTask(task); };
	tell(Format("SrvSpcfcCafeOrdr_{0}", recipe));
	tell("SrvCafeCustmr");
	if (Contains(RecipeOf(recipe).requiredIngredients, IngredientType::CookedPatty)) {
		cafeSaveableData->servedWithPatties++;
		tell("SrvPattySpcfcCafeOrdr");
	}
	CheckProgress(false);
}

int CafeManager::CountDone(const std::string& task) const {
	if (task == "OpenCafe")
		return IsBusinessOpend();
	if (task == "SrvCafeCustmr")
		return cafeSaveableData->totalServedCustomers;
	return task == "SrvPattySpcfcCafeOrdr" ? cafeSaveableData->servedWithPatties : -1;
}

// ---- the machine at which the player is

void CafeManager::PlayerTriggerWithMachine(Ref<BurgerMachine> machine) {
	playerTriggerWithMachine = machine;
	CafePanels::instance->EnableMachineInteractBtn(true);
}

void CafeManager::ResetPlayerTriggerWithMachine() {
	playerTriggerWithMachine = none;
	CafePanels::instance->EnableMachineInteractBtn(false);
}
