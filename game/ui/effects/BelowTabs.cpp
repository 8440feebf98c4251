/*
 * Works out the height anew each frame from the usual or the counter's offset, lowered by as much
 * as active tabs take up below the parent's upper edge.
 */
#include "game/ui/effects/BelowTabs.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"

REGISTER(BelowTabs)

void BelowTabs::OnFirstFrame() {
	usualOffset = Find<Rect>()->offset.y;
}

void BelowTabs::OnEveryFrame() {
	const auto isSeen = [](const Ref<SceneObject>& panel) { return panel && panel->IsActiveInScene(); };
	const bool areSeen = tabs && isSeen(tabs->Object());
	const float offset = isSeen(counter) && !isSeen(questCard) ? offsetAtCounter : usualOffset;
	// With the parent's top at 1080 and the tabs' lower edge at 1000, the widget goes 80 lower.
	Find<Rect>()->offset.y = offset - (areSeen ? Object()->Parent()->Find<Rect>()->High().y - tabs->Low().y : 0);
}
