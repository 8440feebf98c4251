/*
 * Hooks records into each save, and cleans up after a restore that failed.
 */
#include "game/shell/save/Saved.h"

#include "game/shell/app/GameController.h"

void WriteWithEverySave(const std::string& key, Shared<Record> record, Ref<Behaviour> owner, Action<> gather) {
	GameController::instance->AddSavingAction({owner, [key, record, gather] {
		// Gathers first, so that the record is up to date when it enters the table.
		gather();
		PlayServicesManager::instance->AddFileInGameData(key, record);
	}});
}

bool TryToRestore(Ref<Behaviour> owner, const std::function<bool()>& restore) {
	const Ref<SceneObject> homes[] = {Scene(), owner->Object()};
	// Children at or beyond these counts are taken as added by `restore`.
	const int before[] = {homes[0]->ChildCount(), homes[1]->ChildCount()};
	if (restore())
		return true;
	LogWarning("It can't be brought back, and stays in the save");
	for (const int home : {0, 1})
		for (int i = before[home]; i < homes[home]->ChildCount(); i++)
			Destroy(homes[home]->Child(i));
	return false;
}
