/*
 * Plays the gun's shot through the range's manager, which keeps silent off the deck.
 */
#include "game/gunshop/range/ShootingGun.h"

#include "engine/core/Register.h"
#include "game/gunshop/range/ShootingAreaManager.h"

REGISTER(ShootingGun)

void ShootingGun::OnFireGun() const {
	ShootingAreaManager::instance->PlaySound(fireAudioClip);
}
