#pragma once
#include "engine/core/Behaviour.h"

// Marks the object that holds the scene's managers.
class Managers : public Behaviour {};
