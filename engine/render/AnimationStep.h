#pragma once
#include "engine/core/Behaviour.h"

// Registers a step that moves things once a frame, after the behaviours' calls and before layout and drawing. Steps run in the order
// of the enum: first those that move joints and widgets, then those of things that follow a joint, last those of effects, such as
// particles, hoses and things that turn to the camera. Registering again replaces the old step.
enum class AnimationOrder { Movers, OnJoints, ToCamera };

void AddAnimationStep(AnimationOrder order, Ref<Behaviour> behaviour, void (*step)(Behaviour& behaviour));
void RemoveAnimationStep(AnimationOrder order, const Behaviour& behaviour);
