#pragma once
#include "engine/core/Behaviour.h"

// The order of animation steps in a frame: first those that move joints and widgets, then those of things that follow a joint, last those
// of effects, such as particles, hoses and things that turn to the camera.
enum class AnimationOrder { Movers, OnJoints, ToCamera };

// Registers a step that moves things once a frame, after the behaviours' calls and before layout and drawing. Replaces the behaviour's old
// step of the same order.
void AddAnimationStep(AnimationOrder order, Ref<Behaviour> behaviour, void (*step)(Behaviour& behaviour));
void RemoveAnimationStep(AnimationOrder order, const Behaviour& behaviour);
