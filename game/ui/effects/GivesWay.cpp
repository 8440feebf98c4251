/*
 * Compares the card's usual place with the tops of the open windows each frame, and shifts the
 * card up by a fixed distance if one reaches it or the named screen is active.
 */
#include "game/ui/effects/GivesWay.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/ui/effects/OpenWindow.h"

#include <algorithm>

REGISTER(GivesWay)

static constexpr float beyondTheEdge = 200;
static constexpr float halfSign = 31; // units of the screen by which a window's title stands out above the window

void GivesWay::OnFirstFrame() {
	usualOffset = Find<Rect>()->offset.y;
}

void GivesWay::OnEveryFrame() {
	const Ref<Rect> card = Find<Rect>();
	// Taking out the current offset gives the edge at the usual place. Measured where it is now, a
	// card that has moved away would seem free and come back the next frame, then leave again.
	const float lowerEdge = card->Low().y - card->offset.y + usualOffset;
	const auto reachesIt = [lowerEdge](const Ref<OpenWindow>& window) { return window && window->Find<Rect>()->High().y + halfSign > lowerEdge; };
	const bool isNeeded = (screen && screen->IsActiveInScene()) || std::ranges::any_of(OpenWindow::all, reachesIt);
	card->offset.y = usualOffset + (isNeeded ? beyondTheEdge : 0);
}
