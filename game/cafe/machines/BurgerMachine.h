#pragma once
#include "engine/core/Asset.h"
#include "game/cafe/machines/CafeMachine.h"

#include <optional>

class CafeTray;
class ClipPlayer;
class Particles;
class CounterCamera;
class SoundSource;

// The machine at which burgers are built layer by layer. The second bun closes a burger; if it is no recipe, its layers go back.
class BurgerMachine : public CafeMachine {
public:
	int FIELD(xpPerProduct) = 4;
	float FIELD(placingProductDuration) = 0.25f; // seconds that a layer takes to the burger
	Ref<CounterCamera> FIELD(machineCameraScript);
	Ref<ClipPlayer> FIELD(cooksHands); // the player's
	Ref<Particles> FIELD(crumbs);      // when a layer lands
	Ref<SoundSource> FIELD(layerSounds);
	Ref<Particles> FIELD(sparkle);     // over a finished burger
	Ref<SceneObject> FIELD(makingPoint);
	std::vector<Ref<SceneObject>> FIELD(finalProductSpawnPoint);
	Ref<SceneObject> FIELD(machineProductPickPoint); // where a waiter stands
	SoundName FIELD(doneSound){"burger_done"};
	SoundName FIELD(wrongSound){"recipe_wrong"};

	int recipeOfChef = -1;       // the recipe that a chef builds here; -1: none
	int currentRecipeOrder = -1; // the recipe on the player's card; -1: none

	CafeMachineCategory Category() const override;
	bool IsPlayerThere() const;
	void OnContainerClicked(Ref<CafeMachineContainer> container) override;
	void ResetPlacedStackedIngredients();        // puts the layers of an unfinished burger back
	std::string CheckAnyProductMissingInMachine() const; // "Place Buns At Burger Machine", or ""
	std::vector<IngredientType> MissingFor(int recipe) const;
	Ref<SceneObject> FreePlaceForTray() const; // none: all are taken
	std::vector<Ref<CafeTray>> Trays() const; // the oldest first
	bool HasProducts() const override { return !Trays().empty(); }
	std::string WhyNotPick() const override;
	void PickFinalProduct() override;

	// ---- the player cooks

	void SwitchToMachineCamera();
	void LeaveMachine();
	void ShowNextStep(); // on the recipe's card and in the line of text

	void ReleaseReservation() override;
	void TurnOffOutline() override;

protected:
	std::string WhyBusy() const override;
	bool IsInUse() const override;
	void OfferUse() override;

private:
	struct Layer {
		Ref<CafeMachineContainer> container;
		Ref<SceneObject> piece; // in the container; inactive while its copy is on the burger
		Ref<SceneObject> copy;  // on the burger
	};

	Routine Drop(Ref<SceneObject> copy, float height);
	void CheckRecipe();
	void Finish(int recipe);
	void OnCompleteEnterToCounter();
	void OnCompleteLeaveToCounter();
	std::string NextStep(int recipe) const;
	std::optional<IngredientType> NextLayer(const std::vector<IngredientType>& order) const; // none: the burger is complete
	std::vector<IngredientType> Stacked() const;

	std::vector<Layer> stackedIngredients;
	bool isPlacingItem = false;
};
