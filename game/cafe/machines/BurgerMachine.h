#pragma once
#include "engine/core/Asset.h"
#include "game/cafe/machines/CafeMachine.h"

#include <optional>

class CafeTray;
class ClipPlayer;
class Particles;
class CounterCamera;
class SoundSource;

// Here burgers are built, layer by layer: a bun begins and the next one closes it. What is no recipe is taken apart again.
class BurgerMachine : public CafeMachine {
public:
	int FIELD(xpPerProduct) = 4;
	float FIELD(placingProductDuration) = 0.25f; // of a layer's way onto the burger
	Ref<CounterCamera> FIELD(machineCameraScript);
	Ref<ClipPlayer> FIELD(cooksHands); // the player's
	Ref<Particles> FIELD(crumbs);      // of a layer that lands
	Ref<SoundSource> FIELD(layerSounds);
	Ref<Particles> FIELD(sparkle);     // of a finished burger
	Ref<SceneObject> FIELD(makingPoint);
	std::vector<Ref<SceneObject>> FIELD(finalProductSpawnPoint);
	Ref<SceneObject> FIELD(machineProductPickPoint); // here a waiter stands
	SoundName FIELD(doneSound){"burger_done"};
	SoundName FIELD(wrongSound){"recipe_wrong"};

	int recipeOfChef = -1;       // what he builds here
	int currentRecipeOrder = -1; // on the card

	CafeMachineCategory Category() const override;
	bool IsPlayerThere() const;
	void OnContainerClicked(Ref<CafeMachineContainer> container) override;
	void ResetPlacedStackedIngredients();        // all goes back to where it came from
	std::string CheckAnyProductMissingInMachine() const; // "Place Buns At Burger Machine", or ""
	std::vector<IngredientType> MissingFor(int recipe) const;
	Ref<SceneObject> FreePlaceForTray() const; // none: somebody has to take one away first
	std::vector<Ref<CafeTray>> Trays() const; // the oldest first
	bool HasProducts() const override { return !Trays().empty(); }
	std::string WhyNotPick() const override;
	void PickFinalProduct() override;

	// ---- the player cooks

	void SwitchToMachineCamera();
	void LeaveMachine();
	void LeaveWith(Ref<CafeTray> tray);
	void ShowNextStep(); // on the recipe's card and in words

	void ReleaseReservation() override;
	void TurnOffOutline() override;

protected:
	std::string WhyBusy() const override;
	bool IsInUse() const override;
	void OfferUse() override;
	void Use() override { SwitchToMachineCamera(); }

private:
	struct Layer {
		Ref<CafeMachineContainer> container;
		Ref<SceneObject> piece; // sleeps there meanwhile
		Ref<SceneObject> copy;  // on the burger
	};

	Routine Drop(Ref<SceneObject> copy, float height);
	void CheckRecipe();
	void Finish(int recipe);
	void OnCompleteEnterToCounter();
	void OnCompleteLeaveToCounter();
	std::string NextStep(int recipe) const;
	std::optional<IngredientType> NextLayer(const std::vector<IngredientType>& order) const; // none: it is complete
	std::vector<IngredientType> Stacked() const;

	std::vector<Layer> stackedIngredients;
	bool isPlacingItem = false;
	Ref<CafeTray> trayToTake;
};
