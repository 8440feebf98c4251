#include "game/progression/tutorial/ItemLessons.h"

#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/progression/tutorial/PlacingLessons.h"

static constexpr const char* furnishingArea = "Room_1_Item";

static constexpr ItemKey unpackOrder[] = {
	{CategoryName::Furniture, 0, 0}, {CategoryName::Food, 0, 0}, {CategoryName::Furniture, 1, 0}, {CategoryName::Food, 1, 0},
	{CategoryName::Animal, 0, 0}, {CategoryName::Furniture, 2, 0}, {CategoryName::Packaging, 0, 0}, {CategoryName::Machine, 0, 0},
	{CategoryName::Furniture, 3, 0}};

static void Complete(const std::string& area, const std::string& task, const std::string& step) {
	const Ref<GameTutorialManager> tutorial = GameTutorialManager::instance;
	if (!tutorial->IsAreaTutorialComplete(area, task, step))
		tutorial->OnSubTaskComplete(task, step, area);
}

bool ItemLessons::MayUnpack(const ItemKey& item) {
	const Ref<GameTutorialManager> tutorial = GameTutorialManager::instance;
	if (item == unpackOrder[0] || tutorial->IsAreaTutorialComplete(PlacingLessons::firstOrder))
		return true;
	for (const ItemKey& next : unpackOrder)
		if (!PlacingLessons::IsPlaced(next))
			return item == next;
	return true;
}

// The coop comes later than all else, in an area of its own.
static const char* UnpackingNow() {
	using namespace PlacingLessons;
	return GameTutorialManager::instance->IsAreaTutorialComplete(firstOrder) ? coop : firstOrder;
}

void ItemLessons::OnBoxPicked(const ItemKey& item) {
	const Ref<GameTutorialManager> tutorial = GameTutorialManager::instance;
	const std::string key = ToText(item);
	tutorial->OnActionBtnPressed("Box_Interact");
	Complete(UnpackingNow(), "F1BoxPick_" + key, "F1Box_" + key);
}

void ItemLessons::OnBoxOpened(const ItemKey& item) {
	const Ref<GameTutorialManager> tutorial = GameTutorialManager::instance;
	const std::string key = ToText(item), pick = "F1BoxPick_" + key;
	if (tutorial->IsAreaTutorialComplete(UnpackingNow(), pick, "F1Open_" + key))
		return;
	PlacingLessons::OnTaken(item, UnpackingNow());
	tutorial->SetSubTaskToComplete(UnpackingNow(), pick, true);
}

void ItemLessons::OnBoxOpenedByRestocker(const ItemKey& item) {
	const Ref<GameTutorialManager> tutorial = GameTutorialManager::instance;
	if (tutorial->IsAreaTutorialComplete("SuperStore"))
		return;
	const std::string key = ToText(item);
	tutorial->OnSubTaskComplete("Store_Box_" + key, "SS_BoxPick_" + key, "SuperStore");
	tutorial->OnSubTaskComplete("Store_Box_" + key, "SS_BoxOpen_" + key, "SuperStore");
	tutorial->OnSubTaskComplete("Store_ItemPlace_" + key, "SS_ItemPick_" + key, "SuperStore");
}

void ItemLessons::OnItemPicked(const ItemKey& item) {
	const std::string key = ToText(item);
	Complete(furnishingArea, "R1Place_" + key, "R1_" + key);
}

void ItemLessons::OnItemPlaced(const ItemKey& item) {
	const Ref<GameTutorialManager> tutorial = GameTutorialManager::instance;
	const std::string key = ToText(item), task = "R1Place_" + key;
	if (!tutorial->IsAreaTutorialComplete(furnishingArea, task, "R1PlaceS_" + key))
		tutorial->SetSubTaskToComplete(furnishingArea, task, true);
}
