/*
 * Asks for the lesson record at each call; without one, ads are refused, while all other
 * permissions are granted in any case.
 */
#include "game/progression/tutorial/SavedPermissions.h"

#include "engine/core/Register.h"
#include "game/progression/tutorial/TutorialRecords.h"
#include "game/shell/save/PlayServicesManager.h"

REGISTER(SavedPermissions)

bool SavedPermissions::Allows(Permission permission) const {
	const Shared<TutorialSavable> saved = PlayServicesManager::instance->FetchData<TutorialSavable>("TutorialData");
	return permission != Permission::SeeAds || (saved && saved->seesAds);
}
