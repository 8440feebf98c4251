/*
 * Turns its object around the local y axis at a pace independent of the frame rate.
 */
#include "game/services/offers/Rotatereward.h"

#include "engine/core/Register.h"

REGISTER(Rotatereward)

void Rotatereward::OnEveryFrame() {
	Object()->SetLocalRotation(Object()->LocalRotation() * Quat::FromAngles({0, rotationSpeed * FrameTime(), 0}));
}
