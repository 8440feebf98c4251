/*
 * Keeps a shared list of enabled windows, which other widgets read to find their place. A window
 * that comes unasked also starts a routine that holds back taps over several frames, and is
 * remembered on closing so that IsQuiet can measure the time since.
 */
#include "game/ui/effects/OpenWindow.h"

#include "engine/core/Register.h"
#include "engine/input/Input.h"
#include "engine/ui/Widgets.h"

#include <algorithm>

REGISTER(OpenWindow)

static constexpr double surpriseSeconds = 0.5, pauseSeconds = 1, quietSeconds = 60;

void OpenWindow::OnEnabled() {
	all.push_back(this);
	if (comesUnasked)
		LetTapsThrough();
}

void OpenWindow::OnDisabled() {
	std::erase(all, this);
	closedAt = GameTime();
	if (comesUnasked)
		lastUnasked = this;
}

bool OpenWindow::HasJustCome() {
	// LetTapsThrough keeps takesTaps false until its wait is over, so the flag tells whether the
	// window is still new.
	return std::ranges::any_of(all, [](const Ref<OpenWindow>& window) { return window->comesUnasked && !window->Find<Fade>()->takesTaps; });
}

bool OpenWindow::IsQuiet() {
	// Until an unasked window has closed, lastUnasked is empty and only open windows count.
	return all.empty() && (!lastUnasked || GameTime() - lastUnasked->closedAt > quietSeconds);
}

Routine OpenWindow::LetTapsThrough() {
	const Ref<Fade> fade = Find<Fade>();
	fade->takesTaps = false;
	const double seconds = waitsForPause ? pauseSeconds : surpriseSeconds;
	for (double start = RealTime(); RealTime() - start < seconds;) {
		Await(NextFrame());
		// A press after 0.8 seconds starts the second anew, so taps pass after 1.8 at the
		// earliest.
		if (waitsForPause && (WasPressed(Key::Interact) || WasPressed(Key::Jump)))
			start = RealTime();
	}
	fade->takesTaps = true;
}
