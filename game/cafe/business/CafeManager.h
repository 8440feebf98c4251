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

// The burger cafe on the square. It knows what its kitchen can cook, so guests order only that.
class CafeManager : public Business, public KnowsGoals {
public:
	static inline Ref<CafeManager> instance;

	std::vector<Ingredient> FIELD(ingredients); // in the order of IngredientType
	std::vector<Recipe> FIELD(allRecipes);
	Ref<SceneObject> FIELD(upperBun); // the half of a bun that closes a burger; the other half lies at its bottom
	Ref<CafeDeliveryCounter> FIELD(cafeDeliveryCounter);
	Ref<SceneObject> FIELD(openSign); // turned round to show "open" or "closed"

	Shared<CafeSavableData> cafeSaveableData;
	std::vector<Ref<CafeTray>> trays; // all finished orders, the oldest first

	void OnCreated() override;
	Routine InitializeCafeData();
	void CheckProgress(bool isNews) override;
	int CountDone(const std::string& task) const override;
	std::optional<ComputerPage> NextPage() const override;

	const Ingredient& Of(IngredientType type) const { return ingredients.at(std::size_t(type)); }
	const Recipe& RecipeOf(int recipe) const { return allRecipes.at(std::size_t(recipe)); }

	// ---- orders

	bool CanMake(int recipe) const;         // true: a spare burger of this recipe is ready, or a machine has food for one after the open orders
	int GetCustomerOrderOfRecipe() const;   // returns a random recipe that can be served; -1: none can, so no guest comes
	Seat FindFreeSpaceAvailableAtTable(Ref<CafeCustomer> guest); // reserves a chair; none: the guest takes the burger along
	Ref<CafeTray> MakeTray(int recipe, Vec3 position, Quat rotation);
	void OnCompleteServing(int recipe);

	// ---- the machine at which the player is

	Ref<BurgerMachine> playerTriggerWithMachine; // the player looks at it, or cooks there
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
	void UpdateRecord();

	std::vector<CafeItems> lostItems; // saved food and orders that couldn't be restored; they are saved again
	std::vector<FinalProductSaved> lostTrays;
};
