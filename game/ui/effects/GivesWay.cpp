#include "game/ui/effects/GivesWay.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"

REGISTER(GivesWay)

static constexpr float beyondTheEdge = 200;

void GivesWay::OnFirstFrame() {
	usualOffset = Find<Rect>()->offset.y;
}

void GivesWay::OnEveryFrame() {
	Find<Rect>()->offset.y = usualOffset + (screen && screen->IsActiveInScene() ? beyondTheEdge : 0);
}
