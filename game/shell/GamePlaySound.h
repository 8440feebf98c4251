#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

class SoundSource;

// Music that belongs to one scene.
class GamePlaySound : public Behaviour {
public:
	static inline Ref<GamePlaySound> instance;

	Ref<SoundSource> FIELD(gameSound);

	void OnCreated() override;

	void GameSound(SoundName sound);
	void OnChangeMusicGamePlay() {} // called when the scene starts, and when a sound switch changes
};
