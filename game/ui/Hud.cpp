/*
 * Gives the rest of the game short calls for messages, for offers on the thing looked at, and for
 * changes of a balance. The offer calls only fill lookOffer; the others go straight to the
 * managers. A balance is booked in PlayerDataManager before UIController shows the change, because
 * the display reads the booked amount.
 */
#include "game/ui/Hud.h"

#include "engine/audio/Sound.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/SoundController.h"
#include "game/ui/UIController.h"

void Say(const std::string& text) { UIController::instance->DisplayInstructions(text); }
void Mention(const std::string& text) { UIController::instance->MentionInstruction(text); }

// ---- what the player looks at

void Hint(const std::string& text, HoverInstructionType type) {
	// A later hint replaces the text and icon of an earlier one, whereas outlines add up.
	lookOffer.hint = text;
	lookOffer.icon = type;
}

void Warn(const std::string& text) { Hint(text, HoverInstructionType::Warning); }

void OfferPrice(int price) { lookOffer.price = "$" + std::to_string(price); }

void OfferOutline(Ref<SceneObject> thing) { lookOffer.outlined.push_back(thing); }

void OfferAction(InteractType type) {
	lookOffer.button = type;
	lookOffer.takesTap = true;
}

void OfferTap(Ref<SceneObject> thing, const std::string& text, HoverInstructionType type) {
	Hint(text, type);
	OfferAction();
	OfferOutline(thing);
}

// ---- paying and earning

void Pay(int price) {
	IfThere(SoundController::instance)->OnPlayInteractionSound({"money_spent"});
	PlayerDataManager::instance->UpdatePlayerSpending(price);
	// The negative amount keeps Earn from playing the gain sound over the spending sound: Pay(30)
	// books -30 and shows "-30".
	Earn(-price);
}

void Earn(int money, Ref<SceneObject> where) {
	if (money > 0 && where)
		PlaySoundAt("money_gain", where->Position());
	else if (money > 0)
		IfThere(SoundController::instance)->OnPlayInteractionSound({"money_gain"});
	PlayerDataManager::instance->UpdateCash(money);
	// A change of 0 is still booked, but no "+0" pops up.
	if (money != 0)
		UIController::instance->UpdateCurrency(money);
}

void EarnVavod(int amount) {
	PlayerDataManager::instance->UpdateBlitz(amount);
	UIController::instance->UpdateBlitz(amount);
}

void EarnXP(int amount, bool useXPBooster) {
	PlayerDataManager::instance->UpdateXP(amount, useXPBooster);
	UIController::instance->UpdateXP(amount, useXPBooster);
}
