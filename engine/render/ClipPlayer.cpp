/*
 * Plays single clips on a model through a ClipMixer. Play(), PlayOnce() and Stop() all pass
 * through Start(), which makes the mixer on first use; the step added in OnEnabled() then moves
 * it, shows the pose and calls the clip's operations.
 */
#include "engine/core/Register.h"
#include "engine/render/AnimationStep.h"
#include "engine/render/Animator.h"
#include "engine/render/model/ClipMixer.h"

REGISTER(ClipPlayer)

void ClipPlayer::Play(const std::string& newClip, float fadeSeconds) { Start(newClip, fadeSeconds, false); }
void ClipPlayer::PlayOnce(const std::string& newClip, float fadeSeconds) { Start(newClip, fadeSeconds, true); }

void ClipPlayer::Start(const std::string& newClip, float fadeSeconds, bool once) {
	clip = newClip;
	if (!mixer)
		mixer = std::make_shared<ClipMixer>();
	mixer->Play(*Object(), clip, fadeSeconds, {once, false, 1, {}});
}

void ClipPlayer::Stop() { Play("", 0); }

bool ClipPlayer::IsPlaying() const {
	return IsEnabled() && mixer && !clip.empty() && (mixer->GoesRound() || !mixer->IsOver());
}

void ClipPlayer::OnEnabled() {
	// Comes first, because it makes the mixer that the lines below use without a check.
	Play(clip, 0);
	if (startsAnywhere)
		mixer->time = RandomFloat(0, mixer->Length());
	AddAnimationStep(AnimationOrder::Movers, this, [](Behaviour& behaviour) {
		ClipPlayer& player = static_cast<ClipPlayer&>(behaviour);
		// This copy keeps the mixer alive for the whole step, independent of the player.
		const std::shared_ptr<ClipMixer> mixer = player.mixer;
		mixer->Move(FrameTime() * player.speed);
		mixer->Show();
		CallOperations(*player.Object(), mixer->TakeEvents());
	});
}

void ClipPlayer::OnDisabled() { RemoveAnimationStep(AnimationOrder::Movers, *this); }
