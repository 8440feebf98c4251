#include "game/shell/save/Saved.h"

#include "game/shell/app/GameController.h"

void WriteWithEverySave(const std::string& key, Shared<Record> record, Ref<Behaviour> owner, Action<> gather) {
	GameController::instance->AddSavingAction({owner, [key, record, gather] {
		gather();
		PlayServicesManager::instance->AddFileInGameData(key, record);
	}});
}
