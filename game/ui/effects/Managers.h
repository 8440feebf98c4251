#pragma once
#include "engine/core/Behaviour.h"

// Marks the object below which the scene's managers stand.
class Managers : public Behaviour {};
