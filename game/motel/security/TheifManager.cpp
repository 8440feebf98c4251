/*
 * Sets when robberies may start, scales theft and spawn interval by theftLevel, and turns each
 * thief's end into reports, messages and rewards.
 */
#include "game/motel/security/TheifManager.h"

#include "engine/core/Register.h"
#include "game/security/SecurityGuardManager.h"
#include "game/security/ThiefController.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/ui/Hud.h"

REGISTER(TheifManager)

static constexpr float haste[] = {1, 1.2f, 1.5f}; // by theftLevel: how many times as often thieves come

void TheifManager::OnCreated() {
	ThiefManager::OnCreated();
	minimumTheftAmount = GameManager::instance->minimumTheftAmount;
}

bool TheifManager::CanStartRobbery() const {
	return PlayerDataManager::instance->playerData->playerLevel >= SecurityGuardManager::instance->securityGuardRequiredLevel && ThiefManager::CanStartRobbery();
}

// With a theftPercent of 10, levels 0, 1 and 2 give 10, 20 and 30.
float TheifManager::GetTheftPercentage() const { return float(GameManager::instance->theftPercent * (int(theftLevel) + 1)); }
// A spawnInterval of 60 becomes 40 at level 2 (60 / 1.5). A further level needs its own entry in
// haste.
float TheifManager::GetSpawnInterval() const { return spawnInterval / haste[int(theftLevel)]; }

void TheifManager::OnThiefArrived() { Report("Theif_Arrived"); }

// A thief who leaves with nothing and was not hit brings neither message nor XP.
void TheifManager::OnThiefEscaped(bool hasStolen, bool wasHitByPlayer) {
	if (hasStolen) {
		Report("thiefescaped_stolen");
		Say("Thief Escaped with your Money.");
	} else if (wasHitByPlayer) {
		Report("thiefescaped_notstolen");
		EarnXP(driveOffXP, true);
		if (activeThieves.empty())
			Say("Congratulations! Your motel is saved from theft.");
	}
}

void TheifManager::OnThiefKilled(const ThiefController& thief, bool hadStolen, bool byGuard) {
	Report(hadStolen ? "thiefdied_stolen" : "thiefdied_notstolen");
	if (!hadStolen) {
		Report("TheifEscaped_Withoutcash");
		Say("Thief Killed.");
		// Only without a guard's help does the kill drop coins, wrapped as a theft ticket so that
		// DropTheft can place them. This needs at least one entry in lootStrategies.
		if (!byGuard) {
			const Shared<TheftTicket> purse = New<TheftTicket>();
			purse->strategy = lootStrategies.at(0);
			purse->value = moneytoAddBack;
			DropTheft(purse, thief.Object()->Position());
		}
	}
	if (activeThieves.empty())
		Say("Congratulations! You have saved your motel from theft.");
}
