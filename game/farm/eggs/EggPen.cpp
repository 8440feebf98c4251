#include "game/farm/eggs/EggPen.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "game/farm/eggs/EggCrate.h"
#include "game/farm/eggs/EggLessons.h"
#include "game/farm/hub/FarmManager.h"
#include "game/logistics/trucks/DeliveryTruckManager.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/UIController.h"

REGISTER(EggPen)

void EggPen::InitializeList() {
	AnimalPen::InitializeList();
	penEggIds.clear();
}

void EggPen::RegisterEggInPen(int id) {
	if (Contains(penEggIds, id))
		return;
	penEggIds.push_back(id);
	UpdateGameProgressBar(true);
}

void EggPen::RemoveEggFromPen(int id) {
	if (std::erase(penEggIds, id) > 0)
		UpdateGameProgressBar(true);
}

Ref<ItemDatabase> EggPen::MissingCrates() const {
	const ItemKey crates{CategoryName::Packaging, animalsPage}; // the store lists the crates in the same order as the animals
	const Ref<DeliveryTruckManager> trucks = DeliveryTruckManager::instance;
	if (penEggIds.empty() || !EggLessons::AreOver() || ItemsSavingManager::instance->FindUnplaced(crates) || (trucks && trucks->HasLessonItem(crates)))
		return none;
	for (const Ref<SceneObject>& object : FarmManager::instance->GetContainersOfType(FarmContainerType::EggCrate))
		if (const Ref<EggCrate> crate = object->Find<EggCrate>(); crate->IsAnyEggSlotAvailable() && crate->IsValidCrateTypeForWorker(allowedAnimals[0]))
			return none;
	return GameManager::instance->GetItem(crates);
}

bool EggPen::HandleProductionProgress() {
	if (const Ref<ItemDatabase> crates = MissingCrates())
		ShowNeed(Format("Order Some {0} from Store", crates->itemName), ComputerPage{StoreTab, CategoryName::Packaging, animalsPage});
	else if (!IsPenHaveLimitToLayEgg())
		ShowNeed(Format("Pen Full, Collect Eggs ({0}/{1}) In Crate", penEggIds.size(), maxEggsLimitInPen));
	else
		return false;
	return true;
}
