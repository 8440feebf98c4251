/*
 * Supplies what TankBottle leaves open for water: the tank that lessons want placed first, and the
 * particles that run while the bottle pours.
 */
#include "game/farm/tanks/WaterBottle.h"

#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "game/catalogue/ItemKey.h"
#include "game/player/interaction/PlayerInteraction.h"

REGISTER(WaterBottle)

ItemKey WaterBottle::TankBefore() const { return {CategoryName::Furniture, 1, 0}; }

void WaterBottle::PlayParticles() { PlayerInteraction::instance->PlayWaterParticle(particlePos); }
void WaterBottle::StopParticles() { PlayerInteraction::instance->StopWaterParticle(); }
