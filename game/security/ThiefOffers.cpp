/*
 * Runs two offers that the player pays for with an ad: help against thieves and the return of
 * stolen money. A press gives AskForAd one handler for success and one for failure. Success has
 * SecurityGuardManager or ThiefManager give the reward and then takes the button away; failure
 * shows the message and leaves the button as it is.
 */
#include "game/ui/UIController.h"

#include "game/security/SecurityGuardManager.h"
#include "game/security/ThiefManager.h"
#include "game/shell/app/Report.h"

void UIController::OnPressThiefBusterRVMonetization() {
	AskForAd("watchthiefbbusterad", "Clicthiefbuster_no_net", {this, &UIController::OnSuccessMonetizationRVTheifBuster}, {this, &UIController::OnFailMonetizationRVThiefBuster});
}

void UIController::OnSuccessMonetizationRVTheifBuster(std::string) {
	thiefBusterBtn->Deactivate();
	IfThere(SecurityGuardManager::instance)->ThiefBusterRewardSuccess();
	Report("theifbusteraquired");
}

void UIController::OnFailMonetizationRVThiefBuster(std::string message) {
	Report("theifbusteraquirfailed");
	DisplayInstructions(message);
}

void UIController::OnPressTheftMoneyRecoverRVMonetization() {
	const Ref<ThiefManager> thieves = ThiefManager::instance;
	// The loot may have gone while the button was still shown, so it is checked before an ad is
	// asked for.
	if (!thieves || !thieves->HasRecoverableEscapedLoot()) {
		DisplayInstructions("Nothing stolen to recover");
		recoverTheftMoneyBtn->Deactivate();
		return;
	}
	thieves->ShowRecoverMoneyBtn(); // its time starts anew, or the offer could end just before the ad brings the money
	AskForAd("watchtheftmoneyrecoverad", "Clicktheftmoneyrecover_no_net",
		{this, &UIController::OnSuccessMonetizationRVTheftMoneyRecover}, {this, &UIController::OnFailMonetizationRVTheftMoneyRecover});
}

void UIController::OnSuccessMonetizationRVTheftMoneyRecover(std::string) {
	const Ref<ThiefManager> thieves = ThiefManager::instance;
	// Unless the manager confirms the recovery, the button stays and no success is reported.
	if (!thieves || !thieves->TheftMoneyRecoverSuccess())
		return;
	recoverTheftMoneyBtn->Deactivate();
	Report("theftmoneyrecovered");
}

void UIController::OnFailMonetizationRVTheftMoneyRecover(std::string message) {
	Report("theftmoneyrecoverfailed");
	DisplayInstructions(message);
}
