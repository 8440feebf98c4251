#pragma once
#include "engine/core/Behaviour.h"

class SoundSource;

// A sound of the place itself, such as wind or birds: silent while the player has sounds switched off.
class AmbientSound : public Behaviour {
public:
	void OnFirstFrame() override;
	void OnEveryFrame() override;

private:
	Ref<SoundSource> source;
};
