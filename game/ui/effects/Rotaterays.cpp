/*
 * Advances the turn of its Rect by rotationSpeed times the frame's duration on each frame.
 */
#include "game/ui/effects/Rotaterays.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"

REGISTER(Rotaterays)

void Rotaterays::OnFirstFrame() {
	rectTransform = Find<Rect>();
}

void Rotaterays::OnEveryFrame() {
	rectTransform->turn += rotationSpeed * FrameTime();
}
