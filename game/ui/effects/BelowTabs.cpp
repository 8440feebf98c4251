#include "game/ui/effects/BelowTabs.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"

REGISTER(BelowTabs)

void BelowTabs::OnFirstFrame() {
	usualOffset = Find<Rect>()->offset.y;
}

void BelowTabs::OnEveryFrame() {
	const bool areSeen = tabs && tabs->Object()->IsActiveInScene();
	Find<Rect>()->offset.y = usualOffset - (areSeen ? Object()->Parent()->Find<Rect>()->High().y - tabs->Low().y : 0);
}
