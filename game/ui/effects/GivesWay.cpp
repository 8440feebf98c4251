#include "game/ui/effects/GivesWay.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/shell/app/GameManager.h"

REGISTER(GivesWay)

static constexpr float beyondTheEdge = 200;

void GivesWay::OnFirstFrame() {
	usualOffset = Find<Rect>()->offset.y;
}

void GivesWay::OnEveryFrame() {
	const bool isNeeded = (screen && screen->IsActiveInScene()) || (GameManager::instance && GameManager::instance->IsChoosingLanguage());
	Find<Rect>()->offset.y = usualOffset + (isNeeded ? beyondTheEdge : 0);
}
