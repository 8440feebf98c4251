#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

class SoundSource;

// Plays an animal's call every now and then.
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
