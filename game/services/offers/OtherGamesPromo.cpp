/*
 * Shows a message when the player points at the object, and on a tap opens the other game's store
 * page. The link and the reported event carry the same campaign name, so the two can be matched.
 */
#include "game/services/offers/OtherGamesPromo.h"

#include "engine/core/Register.h"
#include "engine/data/Device.h"
#include "game/shell/Configuration.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/remote/FirebaseManager.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(OtherGamesPromo)

void OtherGamesPromo::OnHoverItems() {
	Warn(showMsg);
	OfferAction();
}

void OtherGamesPromo::OnInteract() {
	if (url.empty())
		return;
	std::string game = gameToPromote;
	// The letter is taken as an unsigned char, since tolower is undefined for negative values.
	std::transform(game.begin(), game.end(), game.begin(), [](unsigned char letter) { return char(std::tolower(letter)); });
	// For a gameToPromote of "Farm" the name ends in "to_farm_promo".
	const std::string campaign = "dunmore_to_" + game + "_promo";
	OpenAddress(GameConfiguration().appPageAddress + url + "&utm_source=dunmore_game&utm_medium=in_app&utm_campaign=" + campaign);
	GameManager::instance->CallFireBase("cross_promo_click", {{"promo_campaign", campaign}, {"promo_target", game + "_game"}});
}
