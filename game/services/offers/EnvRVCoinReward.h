#pragma once
#include "game/player/interaction/WorldOffer.h"

class BoxCollider;
class ClipPlayer;
class Model;

// A chest of coins in the world. The player gets the coins for watching ads; then the chest disappears for respawnTime seconds.
class EnvRVCoinReward : public WorldOffer {
public:
	Ref<Model> FIELD(meshRenderer);
	Ref<BoxCollider> FIELD(rewardCollider);
	Ref<SceneObject> FIELD(canvas);
	Ref<SceneObject> FIELD(glowParticle);
	Ref<ClipPlayer> FIELD(anim);
	int FIELD(coinReward) = 100;
	float FIELD(respawnTime) = 240;

	bool isOnCooldown = false;

	void OnEnabled() override;
	void OnDisabled() override;
	void OnFailureRV(std::string message);

protected:
	std::string Name() const override { return "Coin chest"; }
	Ref<SceneObject> Panel() const override;
	void FillPanel() override;
	void Give() override;
	bool IsThere() const override { return !isOnCooldown; }

private:
	Routine RewardCooldown();
	void Show(bool show);
};
