#include "game/progression/tutorial/PlacingLessons.h"

#include "game/progression/tutorial/GameTutorialManager.h"

static std::string TaskOf(const ItemKey& item) { return "F1Place_" + ToText(item); }

void PlacingLessons::OnTaken(const ItemKey& item, const char* area) {
	const Ref<GameTutorialManager> tutorial = GameTutorialManager::instance;
	const std::string step = "F1_" + ToText(item);
	if (!tutorial->IsAreaTutorialComplete(area, TaskOf(item), step))
		tutorial->OnSubTaskComplete(TaskOf(item), step, area);
}

void PlacingLessons::OnPlaced(const ItemKey& item, const char* area) {
	const Ref<GameTutorialManager> tutorial = GameTutorialManager::instance;
	if (!tutorial->IsAreaTutorialComplete(area, TaskOf(item), "F1PlaceS_" + ToText(item)))
		tutorial->SetSubTaskToComplete(area, TaskOf(item), true);
}

bool PlacingLessons::IsPlaced(const ItemKey& item, const char* area) {
	return GameTutorialManager::instance->IsAreaTutorialComplete(area, TaskOf(item));
}
