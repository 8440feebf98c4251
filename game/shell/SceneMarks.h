#pragma once
#include "engine/core/SceneObject.h"

// The layers and tags by which scenes mark their objects.

constexpr int stillLayer = 0;   // fixed things, such as walls
constexpr int placingLayer = 2; // the thing about to be set down
constexpr int areaLayer = 3;    // areas and the player
constexpr int movingLayer = 4;  // people, goods, doors, and other things that move or disappear

inline bool IsPlayer(const Ref<SceneObject>& object) { return object->tag == "Player"; }
inline bool IsBox(const Ref<SceneObject>& object) { return object->tag == "Box"; } // a delivery, still packed
inline bool IsBarrier(const Ref<SceneObject>& object) { return object->tag == "Barrier"; } // around a place for sale; takes no taps
inline bool IsDoorway(const Ref<SceneObject>& object) { return object->tag == "Doorway"; } // where nothing can be set down
inline bool IsRamp(const Ref<SceneObject>& object) { return object->tag == "tilttrolly"; } // stairs or a narrow door, through which the trolley is tilted
inline bool IsVisitorsCar(const Ref<SceneObject>& object) { return object->tag == "CustomerCar"; }
