/*
 * Plays a random call and then books the next one, so the chain ends when a call comes due while
 * disabled.
 */
#include "game/farm/animals/AnimalVoice.h"

#include "engine/audio/Sound.h"
#include "engine/core/Lists.h"
#include "engine/core/Register.h"

REGISTER(AnimalVoice)

void AnimalVoice::OnFirstFrame() {
	CallAfter(RandomFloat(0, longestPause), &AnimalVoice::Call);
}

void AnimalVoice::Call() {
	if (!IsEnabled())
		return;
	source->PlayOnce(AnyOf(calls).name);
	CallAfter(RandomFloat(shortestPause, longestPause), &AnimalVoice::Call);
}
