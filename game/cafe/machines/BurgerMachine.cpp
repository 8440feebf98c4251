/*
 * Builds burgers from taps on food containers. OnContainerClicked puts a copy of a piece on the
 * stack and Drop animates it; a closing bun leads to CheckRecipe, which either has Finish turn the
 * stack into a tray or sends the layers back. These steps share stackedIngredients, whose pieces
 * are only hidden until Finish uses them up, and isPlacingItem, which blocks taps meanwhile. A
 * player's visit runs from SwitchToMachineCamera to OnCompleteLeaveToCounter, and ShowNextStep
 * keeps the card and the hint in step with the stack.
 */
#include "game/cafe/machines/BurgerMachine.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "engine/render/Effects.h"
#include "game/business/counter/CounterCamera.h"
#include "game/cafe/business/CafeManager.h"
#include "game/cafe/business/CafePanels.h"
#include "game/cafe/business/CafeSavableData.h"
#include "game/cafe/machines/CafeMachineContainer.h"
#include "game/cafe/machines/GrillMachine.h"
#include "game/cafe/service/CafeCustomerManager.h"
#include "game/cafe/service/CafeTray.h"
#include "game/ui/UIController.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <ranges>

REGISTER(BurgerMachine)

static constexpr int bunsOfBurger = 2;
static constexpr float hop = 0.14f;  // metres above its place from which a layer drops
// With the default placingProductDuration of 0.25 s, a layer flies for 0.15 s and falls for 0.1 s.
static constexpr float flight = 0.6f; // share of a layer's time until it is above its place; then it falls
static constexpr float squashSeconds = 0.4f, sharper = 1.06f; // `sharper`: how much higher each landing sounds than the one before
static constexpr Vec3 squashed{1.16f, 0.66f, 1.16f};
static constexpr float aside = 0.4f; // seconds that a finished burger takes to its tray's place, and a layer back to its container

CafeMachineCategory BurgerMachine::Category() const { return CafeMachineCategory::BurgerMachine; }
bool BurgerMachine::IsPlayerThere() const { return machineCameraScript->IsServing(); }

// ---- building a burger

std::vector<IngredientType> BurgerMachine::Stacked() const {
	std::vector<IngredientType> all;
	// The result runs from bottom to top, as requiredIngredients does, so the two can be compared
	// directly.
	for (const Layer& layer : stackedIngredients)
		all.push_back(layer.container->ingredient);
	return all;
}

void BurgerMachine::OnContainerClicked(Ref<CafeMachineContainer> container) {
	// Drop reads the top of the stack after its waits, so a second layer added meanwhile would
	// give it the wrong ingredient.
	if (isPlacingItem)
		return;
	const Ref<CafeManager> cafe = CafeManager::instance;
	const Ingredient& ingredient = cafe->Of(container->ingredient);
	const Ref<SceneObject> piece = container->NextPiece();
	if (!piece) {
		Say(Format("No items available, Place {0} in it", ingredient.ingredientName));
		return;
	}
	// Finish takes a free place without checking for one, so no layer may be added while all
	// places are taken.
	if (!FreePlaceForTray()) {
		Say("Place order at delivery counter");
		return;
	}
	// The first child of each copy marks where the next layer lies, so the sum is the top of the
	// stack. Marks at 0.03 and 0.02 put the third layer at 0.05.
	float height = 0;
	for (const Layer& layer : stackedIngredients)
		height += layer.copy->Child(0)->LocalPosition().y;
	// On an empty stack a bun is the bottom half; on any other it is the lid, even after a wrong
	// layer.
	const bool closes = container->ingredient == IngredientType::Bun && !stackedIngredients.empty();
	const Ref<SceneObject> copy = Spawn(closes ? cafe->upperBun : ingredient.layer, piece->Position(), piece->Rotation(), makingPoint);
	// The piece is hidden rather than used up, so that it can reappear if the burger turns out to
	// be no recipe.
	piece->Deactivate();
	stackedIngredients.push_back({container, piece, copy});
	if (IsPlayerThere())
		cooksHands->PlayOnce("grab");
	Drop(copy, height);
}

// Lets a layer fly onto the burger, which is squashed for a moment. The next layer may follow after the landing.
Routine BurgerMachine::Drop(Ref<SceneObject> copy, float height) {
	isPlacingItem = true;
	TurnLocal(copy, {}, placingProductDuration * flight);
	MoveLocal(copy, {0, height + hop, 0}, placingProductDuration * flight).With(Ease::OutSine);
	Await(Seconds(placingProductDuration * flight));
	MoveLocal(copy, {0, height, 0}, placingProductDuration * (1 - flight)).With(Ease::InQuad);
	Await(Seconds(placingProductDuration * (1 - flight)));
	const Ingredient& ingredient = CafeManager::instance->Of(Stacked().back());
	// The new layer is already counted: the first sounds at 1.06, the fourth at 1.06 to the power
	// of 4, about 1.26.
	layerSounds->pitch = std::pow(sharper, float(stackedIngredients.size()));
	layerSounds->Play(ingredient.layerSound.name);
	crumbs->colours = {ingredient.crumbs};
	crumbs->Restart();
	// The copies are children of makingPoint, so scaling it squashes the whole stack at once.
	makingPoint->SetLocalScale(squashed);
	ScaleTo(makingPoint, {1, 1, 1}, squashSeconds).With(Ease::OutElastic);
	// The bottom bun alone must not count as a lid, hence the check of the size.
	const bool isClosed = stackedIngredients.size() > 1 && Stacked().back() == IngredientType::Bun;
	// Taps open again at once for an unfinished burger, but stay blocked for a closed one until it
	// has been checked.
	isPlacingItem = isClosed;
	ShowNextStep();
	if (!isClosed)
		co_return;
	// Lets the squash end, so that the stack has its full size again before its layers are removed
	// or sent back.
	Await(Seconds(squashSeconds));
	isPlacingItem = false;
	// Whatever the outcome, stackedIngredients is empty afterwards, and the next tap starts a new
	// burger.
	CheckRecipe();
	ShowNextStep();
}

void BurgerMachine::CheckRecipe() {
	const std::vector<Recipe>& recipes = CafeManager::instance->allRecipes;
	// Order counts as well as content: bun, cheese, tomato, bun doesn't match a recipe of bun,
	// tomato, cheese, bun. The position found in allRecipes is the recipe's number.
	const auto found = std::ranges::find(recipes, Stacked(), &Recipe::requiredIngredients);
	if (found != recipes.end()) {
		Finish(int(found - recipes.begin()));
		return;
	}
	Say("Wrong Recipe");
	if (IsPlayerThere())
		PlaySoundOf(wrongSound);
	ResetPlacedStackedIngredients();
}

void BurgerMachine::Finish(int recipe) {
	for (const Layer& layer : stackedIngredients) {
		layer.container->UseUp(layer.piece);
		Destroy(layer.copy);
	}
	stackedIngredients.clear();
	const Ref<SceneObject> place = FreePlaceForTray();
	// The tray appears where the burger was built and then moves to its place.
	const Ref<CafeTray> tray = CafeManager::instance->MakeTray(recipe, makingPoint->Position(), place->Rotation());
	tray->machineId = Id();
	tray->StandOn(place, aside);
	// Chefs build through the same code, but sound, sparkle, message and XP are for the player's
	// own burgers.
	if (IsPlayerThere()) {
		PlaySoundOf(doneSound);
		sparkle->Play();
		Say("Order prepared, place at delivery counter");
		EarnXP(xpPerProduct, true);
	}
}

void BurgerMachine::ResetPlacedStackedIngredients() {
	// The list is emptied before the layers move, so a new burger can be started while they are
	// still on their way. Each callback keeps its own copy of the layer.
	for (const Layer& layer : std::exchange(stackedIngredients, {}))
		MoveTo(layer.copy, layer.piece->Position(), aside).With(Ease::InOutSine).Then({this, [this, layer] {
			// The real piece returns only when its copy arrives, so that the food is never seen
			// twice. The hint is renewed each time, since a container may have just got back its
			// only piece.
			layer.piece->Activate();
			Destroy(layer.copy);
			ShowNextStep();
		}});
}

std::vector<IngredientType> BurgerMachine::MissingFor(int recipe) const {
	// Counting first matters for buns: bun, patty, bun needs two, so a stock of one reports Bun as
	// missing. Each missing ingredient is listed once, in the order of IngredientType.
	std::map<IngredientType, int> needed;
	for (const IngredientType ingredient : CafeManager::instance->RecipeOf(recipe).requiredIngredients)
		needed[ingredient]++;
	std::vector<IngredientType> missing;
	for (const auto& [ingredient, count] : needed)
		if (Stock(ingredient) < count)
			missing.push_back(ingredient);
	return missing;
}

std::string BurgerMachine::CheckAnyProductMissingInMachine() const {
	for (const Ref<CafeMachineContainer>& container : machineContainers) {
		const int needed = container->ingredient == IngredientType::Bun ? bunsOfBurger : 1;
		// Cooked patties are left out, as they come from a grill and not from the store. The first
		// container that is short decides the text.
		if (container->ingredient != IngredientType::CookedPatty && container->Count() < needed)
			return Format("Place {0} At {1}", CafeManager::instance->Of(container->ingredient).ingredientName, itemName);
	}
	return "";
}

// ---- finished orders

std::vector<Ref<CafeTray>> BurgerMachine::Trays() const {
	std::vector<Ref<CafeTray>> trays = CafeManager::instance->trays;
	// Trays are matched by where they hang in the scene, not by machineId, so one that has been
	// carried off no longer counts. Filtering keeps the oldest first.
	std::erase_if(trays, [this](const Ref<CafeTray>& tray) { return !tray->Object()->IsBelow(*Object()); });
	return trays;
}

std::string BurgerMachine::WhyNotPick() const {
	// One reserved tray is enough to keep the player from all trays of this machine.
	return std::ranges::any_of(Trays(), &CafeTray::IsReserved) ? "Machine Already Occupied by Waiter" : "";
}

void BurgerMachine::PickFinalProduct() {
	for (const Ref<CafeTray>& tray : Trays())
		if (!tray->IsGliding()) {
			tray->OnInteract();
			return;
		}
}

Ref<SceneObject> BurgerMachine::FreePlaceForTray() const {
	for (const Ref<SceneObject>& place : finalProductSpawnPoint)
		if (place->ChildCount() == 0)
			return place;
	return none;
}

// ---- the player cooks

void BurgerMachine::OfferUse() {
	if (IsPlayerThere())
		return;
	OfferTap(Object(), "Tap the Button To Enter Cooking Mode");
	CafeManager::instance->PlayerTriggerWithMachine(this);
}

void BurgerMachine::TurnOffOutline() {
	// While the player cooks, the machine must remain the current one even though it is no longer
	// outlined.
	if (!IsPlayerThere())
		CafeManager::instance->ResetPlayerTriggerWithMachine();
}

void BurgerMachine::SwitchToMachineCamera() {
	if (!IsFree() || !machineCameraScript->Enter({this, &BurgerMachine::OnCompleteEnterToCounter}))
		return;
	CafeManager::instance->PlayerTriggerWithMachine(this);
	CafePanels::instance->EnableMachineInteractBtn(false);
	CafePanels::instance->EnableTransparentImgOnMachine(true);
	EnableOwnColliders(false); // taps reach the food
}

void BurgerMachine::OnCompleteEnterToCounter() {
	// Subscribed only once the camera has arrived, so a leave event during the approach doesn't
	// reach this machine.
	UIController::instance->onLeaveCounter.Subscribe({this, &BurgerMachine::LeaveMachine});
	CafePanels::instance->EnableCafeMachineLeaveBtn(true);
	ShowNextStep();
}

void BurgerMachine::LeaveMachine() {
	if (!IsPlayerThere() || machineCameraScript->IsGliding())
		return;
	// The counter's leave button raises the same event, so a machine that stayed subscribed would
	// be called for it too.
	UIController::instance->onLeaveCounter.Unsubscribe(this);
	const Ref<CafePanels> screen = CafePanels::instance;
	screen->EnableCafeMachineLeaveBtn(false);
	screen->DisableCurrentRecipeUI();
	// Forgetting the recipe makes the next visit call ShowRecipeUI; otherwise the same order would
	// pass for already shown, and the card would stay hidden.
	currentRecipeOrder = -1;
	screen->EnableCafeMachineProgressText(false);
	machineCameraScript->Leave({this, &BurgerMachine::OnCompleteLeaveToCounter});
}

void BurgerMachine::OnCompleteLeaveToCounter() {
	EnableOwnColliders(true);
	CafePanels::instance->EnableTransparentImgOnMachine(false);
	CafeManager::instance->ResetPlayerTriggerWithMachine();
	CafeManager::instance->CheckProgress(false);
}

// Shows the next order on the card with its placed ingredients marked, and tells the player what to do next.
void BurgerMachine::ShowNextStep() {
	if (!IsPlayerThere() || machineCameraScript->IsGliding())
		return;
	const Ref<CafePanels> screen = CafePanels::instance;
	const int recipe = CafeCustomerManager::instance->FindCurrentRecipe();
	const std::vector<IngredientType> stack = Stacked();
	const std::vector<IngredientType> order = recipe < 0 ? std::vector<IngredientType>() : CafeManager::instance->RecipeOf(recipe).requiredIngredients;
	// A new recipe redraws the whole card, which also clears its ticks. For an unchanged recipe
	// they are cleared only when the stack is empty.
	if (recipe < 0)
		screen->DisableCurrentRecipeUI();
	else if (recipe != currentRecipeOrder)
		screen->ShowRecipeUI(recipe);
	else if (stack.empty())
		screen->OnWrongRecipeResetPlacedProductUI();
	currentRecipeOrder = recipe;
	// Ticks are set again from the stack each time, so a burger left half built shows them on the
	// next visit. Positions count singly: bun, cheese against bun, tomato, bun ticks only slot 0.
	for (std::size_t i = 0; i < std::min(stack.size(), order.size()); i++)
		if (stack[i] == order[i])
			screen->OnCorrectlyItemPlaced(int(i));
	screen->UpdateCafeMachineProgressText(true, NextStep(recipe));
}

// Returns the next ingredient of the order. After a wrong layer, that is a bun: it closes the burger, and all layers go back.
std::optional<IngredientType> BurgerMachine::NextLayer(const std::vector<IngredientType>& order) const {
	const std::vector<IngredientType> stack = Stacked();
	if (stack == order)
		return {};
	// For an order of bun, tomato, bun, a stack of just a bun gives tomato, while bun, cheese
	// gives a bun. The size check also keeps the index below within the order.
	const bool isRight = stack.size() < order.size() && std::ranges::equal(stack, order | std::views::take(stack.size()));
	return isRight ? order[stack.size()] : IngredientType::Bun;
}

std::string BurgerMachine::NextStep(int recipe) const {
	// Also catches -1, for which RecipeOf would throw.
	if (recipe < 0 || !FreePlaceForTray())
		return HasProducts() ? "Place order at delivery counter" : "Prepare recipe";
	const std::optional<IngredientType> next = NextLayer(CafeManager::instance->RecipeOf(recipe).requiredIngredients);
	if (!next)
		return "Prepare recipe";
	const std::string& name = CafeManager::instance->Of(*next).ingredientName;
	// Needs a container here for each ingredient that a recipe uses, as the result of ContainerOf
	// isn't checked.
	if (ContainerOf(*next)->NextPiece())
		return Format("Tap on the {0} to take it", name);
	// Patties alone take the longer way over a grill; anything else can be bought ready to use.
	if (next != IngredientType::CookedPatty)
		return Format("Order Some {0} from Store", name);
	const std::vector<Ref<GrillMachine>> grills = CafeManager::instance->Furniture<GrillMachine>();
	if (grills.empty())
		return "Order and place Grill Machine To Prepare Patties For Burger";
	const bool areCooked = std::ranges::any_of(grills, &GrillMachine::HasCookedPatties);
	return areCooked ? "Get Burger Patties From Grill Machine" : "Order Patties And Cook Patties in Grill Machine";
}

// ---- workers at the machine

std::string BurgerMachine::WhyBusy() const {
	return IsReserved() || !WhyNotPick().empty() ? "Machine Already Occupied by Employee" : "";
}

// The base class only knows whether the machine stands in its place, so a cooking player is added
// here.
bool BurgerMachine::IsInUse() const { return IsPlayerThere() || CafeMachine::IsInUse(); }

void BurgerMachine::ReleaseReservation() {
	CafeMachine::ReleaseReservation();
	// Cleared together with the reservation, or the machine would still seem to have a chef's
	// recipe in progress.
	recipeOfChef = -1;
}
