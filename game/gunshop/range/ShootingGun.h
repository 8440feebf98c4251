#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

struct ShootingGunData {
	int FIELD(shootingGunIndex) = 0;
	int FIELD(pointsRequiredToUnlock) = 0;
	SpriteName FIELD(shootingGunSprite);
};

// A toy gun of the range. It lies on the stand; the player shoots with his own, which looks the same.
class ShootingGun : public Behaviour {
public:
	std::string FIELD(itemName);
	ShootingGunData FIELD(shootingGunData);
	SoundName FIELD(fireAudioClip);
	Ref<SceneObject> FIELD(lockObj); // on it until it is the player's

	void OnFireGun() const;
	void GunPurchased() { IfThere(lockObj)->Deactivate(); }
};
