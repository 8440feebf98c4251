/*
 * Puts a rewarded video between the tap and the sale. Press() only asks for the ad; the sale at
 * twice the price starts in OnAdSuccess(), and OnAdFailed() shows the message and sells nothing.
 */
#include "game/farm/eggs/SellMachineRVDoubleInteractBtn.h"

#include "engine/core/Register.h"
#include "game/farm/eggs/SellMachine.h"
#include "game/shell/ads/AdsMediationManager.h"
#include "game/shell/app/Report.h"
#include "game/ui/Hud.h"

REGISTER(SellMachineRVDoubleInteractBtn)

std::string SellMachineRVDoubleInteractBtn::Offer() const {
	return Format("Tap To Sell {0} Eggs And Get Double Reward ${1}", sellMachineRef->GetTotalEggs(), FormatNumber("0.00", sellMachineRef->GetTotalPrice() * 2));
}

void SellMachineRVDoubleInteractBtn::Press() {
	AdsMediationManager::instance->ShowRewardedVideo({this, &SellMachineRVDoubleInteractBtn::OnAdSuccess}, {this, &SellMachineRVDoubleInteractBtn::OnAdFailed});
}

void SellMachineRVDoubleInteractBtn::OnAdSuccess(std::string) {
	Report("RVGetOnSellMac");
	sellMachineRef->UpdateSellPrice();
	Sell(2);
}

void SellMachineRVDoubleInteractBtn::OnAdFailed(std::string message) {
	Say(message);
	// OnInteract() has already set isProcessing, and no sale follows that would clear it.
	AddDelayInInteract(1);
}
