/*
 * Moves its object along destination, a direction and not a point, until the Destroy scheduled on
 * the first frame.
 */
#include "game/ui/notifications/Moveup.h"

#include "engine/core/Register.h"

REGISTER(Moveup)

static constexpr double seconds = 1;

void Moveup::OnFirstFrame() {
	destination = {0, 1, 0};
	Destroy(Object(), seconds);
}

void Moveup::OnEveryFrame() {
	Object()->SetPosition(Object()->Position() + destination * Clamp01(speed * FrameTime()));
}
