#include "game/ui/effects/AbovePanel.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"

#include <algorithm>

REGISTER(AbovePanel)

void AbovePanel::OnFirstFrame() {
	usualOffset = Find<Rect>()->offset.y;
}

void AbovePanel::OnEveryFrame() {
	const bool isSeen = panel && panel->Object()->IsActiveInScene();
	Find<Rect>()->offset.y = isSeen ? std::max(usualOffset, panel->High().y + distance - Object()->Parent()->Find<Rect>()->Low().y) : usualOffset;
}
