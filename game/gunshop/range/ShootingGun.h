#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

struct ShootingGunData {
	int FIELD(shootingGunIndex) = 0;
	int FIELD(pointsRequiredToUnlock) = 0;
	SpriteName FIELD(shootingGunSprite);
};

// A toy gun of the range. It always lies on the stand: the player's hands hold a model that looks the same.
class ShootingGun : public Behaviour {
public:
	std::string FIELD(itemName);
	ShootingGunData FIELD(shootingGunData);
	SoundName FIELD(fireAudioClip);
	Ref<SceneObject> FIELD(lockObj); // shown until the player owns the gun

	void OnFireGun() const;
	void GunPurchased() { IfThere(lockObj)->Deactivate(); }
};
