/*
 * Shows the player's balances, the clock, the ad countdown and the saving banner. Each change of a
 * balance fills a pop-up label and starts a routine, which shows it for a second and then fades
 * it. A flag for each balance keeps one routine running at a time, and amounts are booked before
 * they get here.
 */
#include "game/ui/UIController.h"

#include "engine/render/Animator.h"
#include "engine/ui/Widgets.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/notifications/NotificationUIManager.h"

#include <cmath>
#include <cstdlib>

// Day 0 is a Monday; UpdateGameTime picks the entry by the remainder of 7.
static constexpr const char* daysOfWeek[] = {"Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday", "Sunday"};

static constexpr Colour moneyGained{0.643f, 0.89f, 0.416f}, vavodGained{0.561f, 0.89f, 1}, lost{1, 0.478f, 0.4f};

static const PlayerData& Player() {
	return *PlayerDataManager::instance->playerData;
}

// The object has to be active before its animator is told to fade in.
static void ShowPopUp(Ref<Label> popUp) {
	popUp->Object()->Activate();
	popUp->Find<Animator>()->Set("fade", 1);
}

static void FadePopUp(Ref<Label> popUp) {
	popUp->Find<Animator>()->Set("fade", 0);
}

// ---- money, Vavod, XP

// Shows a change of money for a second, and then the new amount.
void UIController::UpdateCurrency(int amount) {
	// The sign comes from the format, so the number is made positive. Widening to long long first
	// keeps the smallest int from overflowing in std::abs.
	ShowPlain(CashTextAnimation, Format(amount < 0 ? "-{0}" : "+{0}", std::abs((long long)amount)));
	CashTextAnimation->colour = amount < 0 ? lost : moneyGained;
	// A change during the running second replaces the text and colour but starts no second
	// routine.
	if (!isPlayingCurrencyAnim) {
		isPlayingCurrencyAnim = true;
		AddCurrancy();
	}
}

Routine UIController::AddCurrancy() {
	ShowPopUp(CashTextAnimation);
	Await(Seconds(1));
	// The balance is read after the wait, so it includes changes that were booked while the pop-up
	// was shown.
	SetPlayerCurrency();
	FadePopUp(CashTextAnimation);
	isPlayingCurrencyAnim = false;
	Await(NextFrame());
	CashTextAnimation->Object()->Deactivate();
}

void UIController::UpdateBlitz(int amount) {
	ShowPlain(BlitzTextAnimation, Format(amount < 0 ? "{0}" : "+${0}", amount));
	BlitzTextAnimation->colour = amount < 0 ? lost : vavodGained;
	if (!isPlayingBlitzAnim) {
		isPlayingBlitzAnim = true;
		AddBlitz();
	}
}

Routine UIController::AddBlitz() {
	ShowPopUp(BlitzTextAnimation);
	Await(Seconds(1));
	ShowPlain(BlitzText, Format("${0}", Player().Vavod()));
	FadePopUp(BlitzTextAnimation);
	isPlayingBlitzAnim = false;
	Await(NextFrame());
	BlitzTextAnimation->Object()->Deactivate();
}

void UIController::UpdateXP(int amount, bool useXPBooster) {
	// Shows what the player gets after boosting, not the amount passed in.
	ShowPlain(XPTextAnimation, Format("+{0}", PlayerDataManager::BoostedXP(amount, useXPBooster)));
	if (!isPlayingXPAnim) {
		isPlayingXPAnim = true;
		AddXP();
	}
}

Routine UIController::AddXP() {
	ShowPopUp(XPTextAnimation);
	Await(Seconds(1));
	FadePopUp(XPTextAnimation);
	isPlayingXPAnim = false;
	Await(NextFrame());
	XPTextAnimation->Object()->Deactivate();
	// Comes after the pop-up is gone, so whatever follows from the new XP doesn't compete with it.
	OnXPShown();
}

void UIController::SetPlayerCurrency() {
	ShowPlain(CashText, ToText(Player().Money()));
}

// ---- clock and countdown

void UIController::UpdateGameTime(float time, int day) {
	const int minutes = int(std::floor(time));
	// `time` counts minutes from midnight: 785 gives 13 % 12 = 1 and 785 % 60 = 5, so "01:05 PM".
	// Hour 0 is written as 12, both at midnight and at noon.
	const int hour = minutes / 60 % 12;
	ShowLocalized(timeDisplay, Format("{0:00}:{1:00} {2}", hour == 0 ? 12 : hour, minutes % 60, minutes < 720 ? "AM" : "PM"));
	// std::abs keeps the index from being negative; day 8 gives index 1, a Tuesday.
	ShowLocalized(dayDisplay, daysOfWeek[std::abs(day) % 7]);
}

void UIController::UpdateAdsTimer(int time) {
	adsTimerDisplay->Object()->Parent()->Activate(time > 0);
	// Skips the formatting and translation when the same second is passed again.
	if (shownAdsTime != time) {
		shownAdsTime = time;
		ShowLocalized(adsTimerDisplay, Format("Displaying Ad In: {0} Seconds", time));
	}
}

// ---- the saving banner

void UIController::EnableSavingProgressNotification(bool enable) {
	// Hiding only clears the flag and leaves the object active, so the animator can still play the
	// banner out.
	if (enable)
		savingNotification->Activate();
	savingNotification->Find<Animator>()->SetFlag("Display", enable);
}

void UIController::UpdateSavingProgressText(const std::string& msg, int typeIndex) {
	ShowLocalized(savingNotificationText, msg);
	// at() throws if the type has no picture; a negative index becomes a huge one and throws too.
	savingNotificationImg->Show(savingNotificationImgs.at(std::size_t(typeIndex)));
	savingNotificationImg->Object()->Child("spinner")->Activate(typeIndex == int(GameController::SavingMsgType::InProgress));
}

void UIController::SaveGameData() {
	GameController::instance->SaveData(false);
}

// ---- hiding the HUD at a counter

void UIController::EnableFPSPanel(bool enable) {
	fpsModePanel->Activate(enable);
	crossHairUI->Activate(enable);
	NotificationUIManager::instance->notificationUICntnr->Parent()->Activate(enable); // the whole notification bar, which would cover the goods on a counter
	EnableCashContainers(enable);
}

void UIController::EnableCashContainers(bool enable) {
	EnableCashContainer(enable);
	BlitzText->Object()->Parent()->Activate(enable);
}

void UIController::EnableCashContainer(bool enable) {
	CashText->Object()->Parent()->Activate(enable);
}
