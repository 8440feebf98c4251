#include "game/ui/effects/MovesUp.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/ui/effects/OpenWindow.h"

#include <algorithm>

REGISTER(MovesUp)

static constexpr float belowWindow = 8;

void MovesUp::OnFirstFrame() {
	usualOffset = Find<Rect>()->offset.y;
}

void MovesUp::OnEveryFrame() {
	const bool isOpen = (forWindows && !OpenWindow::all.empty()) || std::ranges::any_of(screens, [](const Ref<SceneObject>& screen) { return screen->IsActiveInScene(); });
	const float top = Object()->Parent()->Find<Rect>()->High().y;
	const bool isTaken = card && card->Object()->IsActiveInScene() && card->Low().y < top;
	float& place = Find<Rect>()->offset.y;
	place = isOpen && !isTaken ? offset : usualOffset;
	if (forWindows && isTaken)
		for (const Ref<OpenWindow>& window : OpenWindow::all)
			place = std::min(place, window->Find<Rect>()->Low().y - belowWindow - top);
}
