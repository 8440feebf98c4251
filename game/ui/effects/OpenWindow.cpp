#include "game/ui/effects/OpenWindow.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"

REGISTER(OpenWindow)

static constexpr double surpriseSeconds = 0.5, quietSeconds = 60;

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

bool OpenWindow::IsQuiet() {
	return all.empty() && (!lastUnasked || GameTime() - lastUnasked->closedAt > quietSeconds);
}

Routine OpenWindow::LetTapsThrough() {
	const Ref<Fade> fade = Find<Fade>();
	fade->takesTaps = false;
	Await(RealSeconds(surpriseSeconds));
	fade->takesTaps = true;
}
