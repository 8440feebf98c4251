/*
 * Registers the young animal's brain, whose own code is in its header.
 */
#include "game/farm/animals/BabyChickenAI.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "engine/render/Animator.h"
#include "game/farm/animals/AnimalBase.h"

REGISTER(BabyChickenAI)
