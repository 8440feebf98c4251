/*
 * Covers the game with a timed card: Show freezes time and keeps the caller's action, then
 * CountDown or OnClose leads to End, which restores time and runs the action.
 */
#include "game/shell/ads/AdCard.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/shell/language/ShowLocalized.h"

REGISTER(AdCard)

void AdCard::OnCreated() {
	instance = this;
	FindWidgets(*this);
}

bool AdCard::IsShown() const {
	return card->IsActive();
}

// Shows the card, and stops the game's time until it is closed.
void AdCard::Show(bool hasReward, Action<bool> whenClosed) {
	closed = whenClosed;
	timeScale = TimeScale();
	SetTimeScale(0);
	card->Activate();
	ShowLocalized(text, hasReward ? "This card stands in for it. Wait until the time is up to get your reward." : "This card stands in for it.");
	ShowLocalized(closeText, hasReward ? "No reward" : "Continue");
	counting = CountDown();
}

Routine AdCard::CountDown() {
	for (int left = seconds; left > 0; left--) {
		ShowPlain(countdown, ToText(left));
		// Real seconds, since game time stands still while the card is up.
		Await(RealSeconds(1));
	}
	End(true);
}

void AdCard::OnClose() {
	counting.Stop();
	End(false);
}

void AdCard::End(bool isWatched) {
	card->Deactivate();
	SetTimeScale(timeScale);
	// Cleared before it runs, so that the action may show the next card.
	std::exchange(closed, none)(isWatched);
}
