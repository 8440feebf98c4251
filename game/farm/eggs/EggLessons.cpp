#include "game/farm/eggs/EggLessons.h"

#include "game/farm/eggs/EggManager.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/ui/UIController.h"

static const Lesson selling{"Farm_SellEgg"}, filling{"Farm_SellEgg", "F_PlaceEggInCrate"}, loading{"Farm_SellEgg", "F_PlaceCrateInMachine"};
static const Lesson pressing{"Farm_SellEgg", "F_BtnPress"};
static const Lesson housing{"Farm_PlaceEggInCoop", "F1Place_Furniture_3_0"}, hatching{"Farm_PlaceEggInCoop", "F_PlaceEggInCoop"};
static const Lesson placingMachine{"Farm_ItemPlace", "F1Place_Machine_0_0"}, placingCrates{"Farm_ItemPlace", "F1Place_Packaging_0_0"};
static const Lesson market{"ServeBuyItemCustomerAtGunShop"}; // the market's lesson on the farm has the toy shop's name
static const Lesson stocking{market.area, "Farm_FullCrate"};

static bool Allow(bool isAllowed) {
	if (!isAllowed)
		Say(followTutorial);
	return isAllowed;
}

bool EggLessons::MayTakeCrate() { return Allow(placingMachine.IsDone("F1PlaceS_Machine_0_0")); }
bool EggLessons::MayUseMachine() { return Allow(placingCrates.IsDone()); }

// Returns whether lessons let the player take an egg. After the first sale, the player has to place the coop first.
bool EggLessons::MayTakeEgg() { return Allow(selling.IsDone() ? housing.IsDone() : filling.IsDone("F_SellEgg_PickCrate")); }

// Returns how many early eggs hens may lay in the whole game: one for the first sale, a second for the hen house, and more to fill the market's
// first crate. The first two come only while no egg lies on the ground.
int EggLessons::MostHurriedEggs() {
	if (Lesson{"Farm_PlaceEggInCoop"}.IsDone())
		return market.IsDone() ? 0 : 12;
	if (!placingCrates.IsDone() || !EggManager::instance->GetEggsByState(EggState::OnGround).empty())
		return 0;
	return selling.IsDone() ? 2 : 1;
}

void EggLessons::OnCratePicked() { filling.Teach("F_SellEgg_PickCrate"); }

void EggLessons::OnEggPicked() {
	if (selling.IsDone())
		hatching.Teach("F_Coop_PickEgg");
}

void EggLessons::OnEggInCrate() { filling.Teach("F_SellEgg_PickEgg"); }

void EggLessons::OnCrateInMachine() {
	loading.Complete();
	stocking.BeginAnew(); // the player needs another crate for the market
}

bool EggLessons::OnEggsSold() {
	if (pressing.IsDone("F_SellEgg_PressBtn"))
		return false;
	pressing.Teach("F_SellEgg_PressBtn");
	return true;
}
