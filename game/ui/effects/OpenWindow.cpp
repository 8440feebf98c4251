#include "game/ui/effects/OpenWindow.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"

REGISTER(OpenWindow)

static constexpr double surpriseSeconds = 0.5;

void OpenWindow::OnEnabled() {
	all.push_back(this);
	if (comesUnasked)
		LetTapsThrough();
}

Routine OpenWindow::LetTapsThrough() {
	const Ref<Fade> fade = Find<Fade>();
	fade->takesTaps = false;
	Await(RealSeconds(surpriseSeconds));
	fade->takesTaps = true;
}
