#include "game/farm/eggs/SellMachine.h"
#include "game/farm/hub/FarmManager.h"

void FarmManager::FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) {
	Ref<SceneObject> found;
	if (kind == "SavingPropItem" && ids.size() >= 2)
		found = GetFirstItemWithComponent(ids[0], ids[1]);
	else if (kind == "WaterItem")
		found = GetFirstItemWithComponent("WaterBottle", "Food");
	else if (kind == "FeedItem")
		found = GetFirstItemWithComponent("FeedBottle", "Food");
	else if (kind == "CrateItem")
		found = GetFirstItemWithComponent("EggCrate", "EggCrate");
	else if (kind == "CrateItemEgg")
		found = GetFirstEggCrateWithEggs();
	else if (kind == "Outline")
		found = GetFirstItemWithComponent("SellMachine", "SellMachine");
	if (!found)
		return;
	target = found;
	if (kind == "Outline")
		IfThere(found->Find<SellMachine>())->EnableOutlineOfSellBtn();
}
