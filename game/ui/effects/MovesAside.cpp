/*
 * Puts the widget back to its saved place and width every frame, then applies at most one move.
 * Open windows come before the listed screens, and among these the first active one counts.
 */
#include "game/ui/effects/MovesAside.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/ui/effects/OpenWindow.h"

#include <algorithm>

REGISTER(MovesAside)

static constexpr float upperEdge = -14, belowWindow = 8;

void MovesAside::OnFirstFrame() {
	usualOffset = Find<Rect>()->offset;
	usualWidth = Find<Rect>()->size.x;
}

void MovesAside::OnEveryFrame() {
	const Ref<Rect> rect = Find<Rect>();
	Vec2& offset = rect->offset;
	offset = usualOffset;
	rect->size.x = usualWidth;
	const float top = Object()->Parent()->Find<Rect>()->High().y;
	// y counts from the parent's top: with that at 1080 and y at -14, an active card is in the way
	// if its lower edge is under 1066.
	const auto coversCard = [&](float y) { return card && card->Object()->IsActiveInScene() && card->Low().y < top + y; };
	const bool hasWindow = forWindows && !OpenWindow::all.empty();
	// If the card covers the place found here, the widget keeps its usual one; later entries
	// aren't tried.
	const auto open = std::ranges::find_if(places, [](const PlaceOnScreen& place) { return place.screen->IsActiveInScene(); });
	// Taking the minimum over the windows puts the widget below the lowest of them.
	if (hasWindow && coversCard(upperEdge))
		for (const Ref<OpenWindow>& window : OpenWindow::all)
			offset.y = std::min(offset.y, window->Find<Rect>()->Low().y - belowWindow - top);
	else if (hasWindow)
		offset.y = upperEdge;
	else if (open != places.end() && !coversCard(open->offset.y)) {
		offset = open->offset;
		// Adding is right only because the width was reset above; otherwise it would grow each
		// frame.
		rect->size.x += open->wider;
	}
}
