/*
 * Chooses between two heights each frame, and takes the raised one only if something listed is
 * open and no card is in the way.
 */
#include "game/ui/effects/MovesUp.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/ui/effects/OpenWindow.h"

#include <algorithm>

REGISTER(MovesUp)

void MovesUp::OnFirstFrame() {
	usualOffset = Find<Rect>()->offset.y;
}

void MovesUp::OnEveryFrame() {
	const bool isOpen = (forWindows && !OpenWindow::all.empty()) || std::ranges::any_of(screens, [](const Ref<SceneObject>& screen) { return screen->IsActiveInScene(); });
	// An active card that lies wholly above the parent's upper edge doesn't count, since it takes
	// up no room there.
	const bool isTaken = card && card->Object()->IsActiveInScene() && card->Low().y < Object()->Parent()->Find<Rect>()->High().y;
	Find<Rect>()->offset.y = isOpen && !isTaken ? offset : usualOffset;
}
