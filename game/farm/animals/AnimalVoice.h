#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

class SoundSource;

// Calls now and then, so that a pen is heard from the yard.
class AnimalVoice : public Behaviour {
public:
	std::vector<SoundName> FIELD(calls);
	float FIELD(shortestPause) = 8;
	float FIELD(longestPause) = 40;
	Ref<SoundSource> FIELD(source);

	void OnFirstFrame() override;

private:
	void Call();
};
