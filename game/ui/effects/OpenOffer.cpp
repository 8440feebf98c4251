/*
 * Keeps a shared list of enabled offers, which AbovePanel reads each frame.
 */
#include "game/ui/effects/OpenOffer.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"

REGISTER(OpenOffer)

void OpenOffer::OnEnabled() { all.push_back(Find<Rect>()); }
void OpenOffer::OnDisabled() { std::erase(all, Find<Rect>()); }
