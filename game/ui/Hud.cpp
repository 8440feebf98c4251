#include "game/ui/Hud.h"

#include "engine/audio/Sound.h"
#include "engine/render/Effects.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/SoundController.h"
#include "game/ui/UIController.h"

void Say(const std::string& text) { UIController::instance->DisplayInstructions(text); }
void Mention(const std::string& text) { UIController::instance->MentionInstruction(text); }

// ---- what is under the crosshair

void Hint(const std::string& text, HoverInstructionType type) { UIController::instance->DisplayHoverObjectName(text, true, type); }

void Warn(const std::string& text) { Hint(text, HoverInstructionType::Warning); }

void HideHint() { UIController::instance->DisplayHoverObjectName("", false, HoverInstructionType::Unknown); }

void OfferAction(InteractType type) { UIController::instance->OnChangeInteraction(type, true); }

void OfferNoAction() { UIController::instance->OnChangeInteraction(InteractType::Pick, false); }

void OfferTap(Ref<SceneObject> thing, const std::string& text, HoverInstructionType type) {
	Hint(text, type);
	OfferAction();
	Highlight(thing, true);
}

// ---- paying and earning

void Pay(int price) {
	IfThere(SoundController::instance)->OnPlayInteractionSound({"money_spent"});
	PlayerDataManager::instance->UpdatePlayerSpending(price);
	Earn(-price);
}

void Earn(int money, Ref<SceneObject> where) {
	if (money > 0 && where)
		PlaySoundAt("money_gain", where->Position());
	else if (money > 0)
		IfThere(SoundController::instance)->OnPlayInteractionSound({"money_gain"});
	PlayerDataManager::instance->UpdateCash(money);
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
