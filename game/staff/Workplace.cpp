/*
 * Decides when a workplace is open and when a worker for hire may stand there.
 */
#include "game/staff/Workplace.h"

#include "engine/core/Register.h"
#include "game/business/UnlockSign.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/Permissions.h"
#include "game/shell/PlayerDataManager.h"
#include "game/staff/EmployeeRV.h"

REGISTER(Workplace)

bool Workplace::IsOpen() const { return !sign || sign->isUnlocked; }

bool Workplace::IsOffered(int departmentLevel) const {
	// With requiredLevel -1 and a department level of 5, the offer starts at level 5; a
	// requiredLevel of 2 starts it at 2, whatever the department says.
	return IsOpen() && May(Permission::Hire) && PlayerDataManager::instance->playerData->playerLevel >= (requiredLevel < 0 ? departmentLevel : requiredLevel) &&
		(lessonBefore.empty() || GameTutorialManager::instance->IsAreaTutorialComplete(lessonBefore));
}
