#pragma once
#include "game/cafe/business/CafeSavableData.h"
#include "game/progression/GameObjectiveManager.h"

class BurgerMachine;
class CafeCustomer;
class CafeDeliveryCounter;
class CafeFurniture;
class CafeMachine;
class CafeTray;

// A chair at a table.
struct Seat {
	Ref<CafeFurniture> table;
	int place = -1;
};

// The burger cafe on the square. It knows what its kitchen can cook, and so what its guests may order.
class CafeManager : public Business, public KnowsGoals {
public:
	static inline Ref<CafeManager> instance;

	std::vector<Ingredient> FIELD(ingredients); // by IngredientType
	std::vector<Recipe> FIELD(allRecipes);
	Ref<SceneObject> FIELD(upperBun); // on every other layer; below them lies the lower half
	Ref<CafeDeliveryCounter> FIELD(cafeDeliveryCounter);
	Ref<SceneObject> FIELD(openSign); // turns around

	Shared<CafeSavableData> cafeSaveableData;
	std::vector<Ref<CafeTray>> trays; // every finished order, wherever it is

	void OnCreated() override;
	Routine InitializeCafeData();
	void CheckProgress(bool isNews) override;
	int CountDone(const std::string& task) const override;
	std::optional<ComputerPage> NextPage() const override;

	const Ingredient& Of(IngredientType type) const { return ingredients.at(std::size_t(type)); }
	const Recipe& RecipeOf(int recipe) const { return allRecipes.at(std::size_t(recipe)); }

	// ---- orders

	bool CanMake(int recipe) const;         // besides all that is ordered already
	int GetCustomerOrderOfRecipe() const;   // -1: nobody comes
	Seat FindFreeSpaceAvailableAtTable(Ref<CafeCustomer> guest); // and keeps it for him; none: he takes his burger along
	Ref<CafeTray> MakeTray(int recipe, Vec3 position, Quat rotation);
	void OnCompleteServing(int recipe);
	void OnFoodUsed();

	// ---- the machine at which the player is

	Ref<BurgerMachine> playerTriggerWithMachine; // he looks at it, or cooks there
	void PlayerTriggerWithMachine(Ref<BurgerMachine> machine);
	void ResetPlayerTriggerWithMachine();

protected:
	std::vector<Chore> Chores() const override;
	std::string ReadyLine() const override;
	void OnOpen(bool open, bool byPlayer) override;

private:
	Ref<CafeMachine> GetMachine(CafeMachineCategory category, int number) const;
	std::string MissingIngredient() const;
	void FillContainer(CafeItems items);
	void RestoreTray(FinalProductSaved product);
	void WarnOfEmptyKitchen();
	void WriteDown();

	std::vector<CafeItems> lostItems; // which couldn't be brought back
	std::vector<FinalProductSaved> lostTrays;
};
