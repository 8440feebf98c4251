#pragma once
#include "engine/core/Asset.h"
#include "game/player/interaction/WorldOffer.h"
#include "game/services/offers/GameBoostersManager.h"

// A pick-up in the world: for an ad, the player walks faster or earns double XP for some days of play.
class Booster : public WorldOffer {
public:
	BoosterType FIELD(boosterType) = BoosterType::XP;
	std::string FIELD(boosterName);
	std::string FIELD(description);
	float FIELD(acquireTime) = 1; // days
	SpriteName FIELD(icon);

	Vec3 initialPosition;

	void OnCreated() override;
	void OnFailureRV() {}
	Vec3 GetInitialPosition() const { return initialPosition; }
	void EnableOutline();

protected:
	std::string Name() const override { return boosterName; }
	Ref<SceneObject> Panel() const override;
	void FillPanel() override;
	void Give() override;
};
