/*
 * Shows the offer's prompt and, when the player accepts, asks UIController for an ad, whose
 * outcome comes back through OnWatched() or OnNoAd().
 */
#include "game/business/AdOffer.h"

#include "engine/core/Register.h"
#include "game/shell/app/Report.h"
#include "game/ui/UIController.h"

REGISTER(AdOffer)

void AdOffer::OnHoverItems() {
	Hint(Prompt());
	OfferAction();
}

void AdOffer::OnInteract() {
	if (!MayWatch())
		return;
	Report(tappedEvent);
	UIController::instance->AskForAd(watchingEvent, offlineEvent, {this, &AdOffer::OnWatched}, {this, &AdOffer::OnNoAd});
}

void AdOffer::OnNoAd(std::string message) {
	Report(failureEvent);
	Say(message);
}
