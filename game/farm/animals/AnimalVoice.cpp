#include "game/farm/animals/AnimalVoice.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "game/shell/SoundController.h"

REGISTER(AnimalVoice)

void AnimalVoice::OnFirstFrame() {
	CallAfter(RandomFloat(0, longestPause), &AnimalVoice::Call);
}

void AnimalVoice::Call() {
	if (!IsEnabled()) // it is dead
		return;
	const SoundName& call = calls.at(std::size_t(RandomInt(0, int(calls.size()))));
	if (SoundController::instance && SoundController::instance->isSoundOn)
		source->PlayOnce(call.name);
	CallAfter(RandomFloat(shortestPause, longestPause), &AnimalVoice::Call);
}
