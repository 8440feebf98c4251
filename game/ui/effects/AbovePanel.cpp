/*
 * Starts every frame from the offset saved on the first one and raises the widget only as far as
 * the overlapping panels demand.
 */
#include "game/ui/effects/AbovePanel.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/ui/effects/OpenOffer.h"

#include <algorithm>

REGISTER(AbovePanel)

static constexpr float gap = 5; // units of the screen between the panel and the widget

void AbovePanel::OnFirstFrame() {
	usualOffset = Find<Rect>()->offset.y;
}

void AbovePanel::OnEveryFrame() {
	const Ref<Rect> widget = Find<Rect>();
	const float lowerEdge = Object()->Parent()->Find<Rect>()->Low().y;
	// Without this reset, std::max would keep the last lift after the panel has closed.
	widget->offset.y = usualOffset;
	// With the parent's lower edge at 0 and a panel's top at 120, the offset becomes at least 125;
	// the highest panel decides.
	for (const Ref<Rect>& open : panel ? std::vector{panel} : OpenOffer::all)
		if (open->Object()->IsActiveInScene() && open->Low().x < widget->High().x && open->High().x > widget->Low().x)
			widget->offset.y = std::max(widget->offset.y, open->High().y + gap - lowerEdge);
}
