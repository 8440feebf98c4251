/*
 * Sells what a sign stands for, or gives it away for watched ads. Buy checks lesson, level and
 * money, each with its own message, then pays; OnAdWatched counts an ad and lowers the price. Both
 * end in Unlock, which shows the new state before it raises onChange. Price() is the full price
 * less `discount`, which isn't saved: Restore works it out again from the number of watched ads.
 */
#include "game/business/UnlockSign.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/progression/LevelManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(UnlockSign)
REGISTER(UnlockByAd)
REGISTER(LockedBoards)

static constexpr float popupSeconds = 2;

void UnlockSign::OnFirstFrame() {
	LevelManager::instance->onLevelUp.Subscribe({this, &UnlockSign::OnLevelUp});
	// The sign itself is left out, as it already answers to looks and taps.
	for (const Ref<SceneObject>& board : lockParent)
		if (board != Object())
			board->Add<LockedBoards>()->sign = this;
	Refresh();
}

// ---- what the sign shows

bool UnlockSign::IsLevelReached() const {
	return PlayerDataManager::instance->playerData->playerLevel >= requiredLevel;
}

SpriteName UnlockSign::Coin() const { return {costsVavod ? "iconGem" : "iconCoin"}; }

std::string UnlockSign::LevelText() const {
	return Format(levelText, title, requiredLevel);
}

bool UnlockSign::IsTooEarly(const std::string& event) const {
	if (IsLevelReached())
		return false;
	Report(event);
	UIController::instance->EnablePopupNotification(LevelText(), popupSeconds);
	return true;
}

int UnlockSign::AdsNeeded() const {
	// Reckons with the full price, not Price(), so the number of ads doesn't shrink while ads
	// lower the price.
	return adsNeeded > 0 ? adsNeeded : GameController::instance->CalculateAdsRequired(price);
}

void UnlockSign::LowerPrice() {
	// Whole numbers: a price of 1000 and 3 ads give 333 for each. The share comes from the price
	// as already lowered, so a repeated call takes off less.
	pricePerAd = adsLowerPrice ? Price() / AdsNeeded() : 0;
	discount += pricePerAd * adsWatched;
}

// With `adsLowerPriceAgain`, takes the discount for the watched ads off the price twice more.
void UnlockSign::OnLevelUp() {
	if (adsLowerPriceAgain && IsLevelReached() && !isUnlocked) {
		// With 1000, 4 ads needed and 1 watched, the price is 750; the first call takes off 187
		// and the second 140, which leaves 423. Without watched ads nothing changes.
		LowerPrice();
		LowerPrice();
	}
	Refresh();
}

void UnlockSign::Refresh() {
	const Ref<UIController> screen = UIController::instance;
	const bool isReached = IsLevelReached();
	for (const Ref<SceneObject>& board : lockParent)
		board->Activate(!isUnlocked);
	for (const Ref<SceneObject>& part : unlockedParts)
		part->Activate(isUnlocked);
	for (const Ref<Image>& image : lockBtnImgs)
		image->Show(isReached ? screen->unPurchase3dBtnImg : screen->lock3dBtnImg);
	for (const Ref<Label>& label : lockPriceTexts) {
		label->colour = isReached ? screen->unPurchasedBtnTxtClr : screen->lock3dBtnTxtClr;
		label->icon = isReached ? Coin() : SpriteName();
		ShowLocalized(label, isReached ? Format("${0}", Price()) : Format("Level {0}", requiredLevel));
	}
	IfThere(unlockByAdsCollider)->Activate((isReached || !adsNeedLevel) && !isUnlocked);
	for (const Ref<Label>& label : adsTexts)
		ShowPlain(label, isUnlocked ? "" : Format(adsText, AdsNeeded() - adsWatched, adsWatched, AdsNeeded()));
}

// Doesn't raise onChange, so loading doesn't set off the saving that hangs on it.
void UnlockSign::Restore(bool unlocked, int watched) {
	isUnlocked = unlocked;
	adsWatched = std::clamp(watched, 0, AdsNeeded());
	// LowerPrice adds to the discount, so it has to start from 0 or a second Restore would count
	// the ads twice.
	discount = 0;
	LowerPrice();
	// Has to follow LowerPrice, as it needs the lowered price.
	if (countsAdsAnew && watched > 0)
		adsNeeded = GameController::instance->CalculateAdsRequired(Price());
	Refresh();
}

// ---- buying

void UnlockSign::OnHoverItems() {
	Hint(Format(prompt, title, Price()));
	OfferAction();
}

bool UnlockSign::IsWholeUnlocked() const {
	if (!partOf || partOf->isUnlocked)
		return true;
	// When partOf itself waits for another sign, the inner call has already named that one. So the
	// player hears only of the outermost locked sign.
	if (partOf->IsWholeUnlocked())
		Say(Format(partOfText, partOf->title));
	return false;
}

bool UnlockSign::MayBuy() {
	if (lessonBefore.empty() || GameTutorialManager::instance->IsAreaTutorialComplete(lessonBefore))
		return IsWholeUnlocked();
	Say(lessonText);
	return false;
}

bool UnlockSign::Buy() {
	const Ref<UIController> screen = UIController::instance;
	const Shared<PlayerData> player = PlayerDataManager::instance->playerData;
	// The order matters: the first check that fails ends it, so the player gets one message, and
	// none if it is already unlocked.
	if (isUnlocked || !MayBuy() || IsTooEarly(tooEarlyEvent))
		return false;
	const int cost = Price();
	if ((costsVavod ? player->Vavod() : player->Money()) < cost) {
		Report(noMoneyEvent);
		costsVavod ? screen->EnableNotEnoughBlitzPanel() : screen->EnableNoCashPanel();
		return false;
	}
	costsVavod ? EarnVavod(-cost) : Pay(cost);
	Report(boughtEvent);
	IfThere(PlayerInteraction::instance)->UpdateCurrentInteractingObj(); // a double tap would also use what it has bought
	Unlock();
	return true;
}

// Doesn't check whether it is unlocked already; Buy and OnAdWatched do so before they call it.
// isUnlocked is set first, so that subscribers of onChange see and save the new state.
void UnlockSign::Unlock() {
	isUnlocked = true;
	Refresh();
	Report(unlockedEvent);
	if (!unlockedText.empty())
		Say(Format(unlockedText, title));
	onChange.Raise();
	IfThere(GameController::instance)->onProgress.Raise();
}

// ---- unlocked by ads

void UnlockSign::OnAdWatched() {
	// It may have been bought while the ad was playing.
	if (isUnlocked)
		return;
	// With no ads watched this takes nothing off; it only sets pricePerAd from the present price.
	if (adsWatched == 0)
		LowerPrice();
	discount += pricePerAd;
	if (++adsWatched >= AdsNeeded()) {
		if (adsXP > 0)
			EarnXP(adsXP);
		Unlock();
		// Unlock has already refreshed the sign and raised onChange.
		return;
	}
	Refresh();
	onChange.Raise();
}

std::string UnlockByAd::Prompt() const {
	// The button has to sit below an UnlockSign; this isn't checked.
	const Ref<UnlockSign> sign = Object()->FindAbove<UnlockSign>();
	const int left = sign->AdsNeeded() - sign->adsWatched;
	return left > 1 && !promptForSeveral.empty() ? Format(promptForSeveral, left) : prompt;
}

bool UnlockByAd::MayWatch() {
	const Ref<UnlockSign> sign = Object()->FindAbove<UnlockSign>();
	// The level comes last and counts only with adsNeedLevel, so a lesson or a locked whole is
	// named first.
	return sign->MayBuy() && !(sign->adsNeedLevel && sign->IsTooEarly(tooEarlyEvent));
}

void UnlockByAd::OnWatched() {
	const Ref<UnlockSign> sign = Object()->FindAbove<UnlockSign>();
	sign->OnAdWatched();
	if (sign->isUnlocked)
		Report(successEvent);
}
