#include "game/player/interaction/WorldOffer.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/shell/language/ShowLocalized.h"

REGISTER(WorldOffer)

void WorldOffer::OnFirstFrame() {
	ShowAdsLeft();
}

void WorldOffer::ShowAdsLeft() {
	if (totalAdsText)
		ShowPlain(totalAdsText, ToText(AdsLeft()));
}

void WorldOffer::OnSuccessRV() {
	if (!IsThere())
		return;
	totalRVWatched++;
	if (AdsLeft() == 0)
		Give();
	else if (PlayerInteraction::instance->interactingObj == Object()) // the panel would stay if the player has turned away
		FillPanel(); // offers the next ad
	ShowAdsLeft();
}
