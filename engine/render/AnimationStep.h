#pragma once
#include "engine/core/Behaviour.h"

// What moves in every frame after the game's own calls, before layout and drawing: first whoever moves joints
// and widgets, then things on joints, then what turns to the camera. Entering twice is harmless.
enum class AnimationTurn { Movers, OnJoints, ToCamera };

void EnterAnimation(AnimationTurn turn, Ref<Behaviour> behaviour, void (*step)(Behaviour& behaviour));
void LeaveAnimation(AnimationTurn turn, const Behaviour& behaviour);
