/*
 * Decides which box may be opened now and turns box and item actions into lesson progress.
 * MayUnpack walks a fixed list and asks PlacingLessons what is placed, while the On... functions
 * build task and step ids from the item's text key. Those ids must match the tutorial's content
 * exactly.
 */
#include "game/progression/tutorial/ItemLessons.h"

#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/progression/tutorial/PlacingLessons.h"
#include "game/shell/Permissions.h"

static constexpr const char* furnishingArea = "Room_1_Item";

static constexpr ItemKey unpackOrder[] = {
	{CategoryName::Furniture, 0, 0}, {CategoryName::Food, 0, 0}, {CategoryName::Furniture, 1, 0}, {CategoryName::Food, 1, 0},
	{CategoryName::Animal, 0, 0}, {CategoryName::Furniture, 2, 0}, {CategoryName::Packaging, 0, 0}, {CategoryName::Machine, 0, 0},
	{CategoryName::Furniture, 3, 0}};

// The first item of the list is allowed even before any lesson is done.
bool ItemLessons::MayUnpack(const ItemKey& item) {
	if (item == unpackOrder[0] || May(Permission::UnpackFreely))
		return true;
	// The first entry not yet placed is the one allowed box. With Furniture_0_0 placed and
	// Food_0_0 not, only Food_0_0 passes here; once all are placed, any box does.
	for (const ItemKey& next : unpackOrder)
		if (!PlacingLessons::IsPlaced(next))
			return item == next;
	return true;
}

// Returns the area of lessons in which boxes are opened now. The coop comes last, and has an area of its own.
static const char* UnpackingNow() {
	using namespace PlacingLessons;
	return Lesson{firstOrder}.IsDone() ? coop : firstOrder;
}

void ItemLessons::OnBoxPicked(const ItemKey& item) {
	const std::string key = ToText(item);
	GameTutorialManager::instance->OnActionBtnPressed("Box_Interact");
	Lesson{UnpackingNow(), "F1BoxPick_" + key}.Teach("F1Box_" + key);
}

void ItemLessons::OnBoxOpened(const ItemKey& item) {
	const std::string key = ToText(item);
	const Lesson unpacking{UnpackingNow(), "F1BoxPick_" + key};
	PlacingLessons::OnTaken(item, UnpackingNow());
	unpacking.Complete();
}

void ItemLessons::OnBoxOpenedByRestocker(const ItemKey& item) {
	const std::string key = ToText(item);
	const Lesson unpacking{"SuperStore", "Store_Box_" + key};
	unpacking.Teach("SS_BoxPick_" + key);
	unpacking.Teach("SS_BoxOpen_" + key);
	Lesson{"SuperStore", "Store_ItemPlace_" + key}.Teach("SS_ItemPick_" + key);
}

void ItemLessons::OnItemPicked(const ItemKey& item) {
	const std::string key = ToText(item);
	Lesson{furnishingArea, "R1Place_" + key}.Teach("R1_" + key);
}

void ItemLessons::OnItemPlaced(const ItemKey& item) {
	const std::string key = ToText(item);
	// A thing that is put down again later has this step done, so the task isn't completed twice.
	if (const Lesson placing{furnishingArea, "R1Place_" + key}; !placing.IsDone("R1PlaceS_" + key))
		placing.Complete();
}
