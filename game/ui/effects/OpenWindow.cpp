#include "game/ui/effects/OpenWindow.h"

#include "engine/core/Register.h"
#include "engine/input/Input.h"
#include "engine/ui/Widgets.h"

#include <algorithm>

REGISTER(OpenWindow)

static constexpr double surpriseSeconds = 1, quietSeconds = 60;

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
	return std::ranges::any_of(all, [](const Ref<OpenWindow>& window) { return window->comesUnasked && !window->Find<Fade>()->takesTaps; });
}

bool OpenWindow::IsQuiet() {
	return all.empty() && (!lastUnasked || GameTime() - lastUnasked->closedAt > quietSeconds);
}

static bool IsTapping() {
	return WasPressed(Key::Interact) || WasPressed(Key::Jump) || std::ranges::any_of(Touches(), &Touch::hasBegun);
}

// Until he pauses: whoever shoots as fast as he can would bet again.
Routine OpenWindow::LetTapsThrough() {
	const Ref<Fade> fade = Find<Fade>();
	fade->takesTaps = false;
	for (double lastTap = RealTime(); RealTime() - lastTap < surpriseSeconds;) {
		Await(NextFrame());
		if (IsTapping())
			lastTap = RealTime();
	}
	fade->takesTaps = true;
}
