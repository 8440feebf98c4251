#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

#include <map>
#include <memory>

class AnimatorLife;
class ClipMixer;

// Animates a model or a widget by states. content/animators/<graph>.json lists the states, the clips they play and
// what leads from one to the next; AnimatorGraph.h describes that file.
// Without a file, each name in `motions` is a state. If several motions belong to a name such as "fade", the flag or number "fade"
// chooses one of them; a single motion is played by name. "always", "Show" and "Open" play as soon as the widget appears.
//
// Clips belong to the nearest model on the object or below it; widgets play the motions of content/Motions.json.
// A clip's events call the operation of their name on the object's behaviours.
class Animator : public Behaviour {
public:
	AnimatorName FIELD(graph);
	std::map<std::string, std::vector<MotionName>> FIELD(motions);
	float FIELD(speed) = 1;
	bool FIELD(usesRealTime) = false; // goes on while the game's time stands still, as widgets always do

	void Set(const std::string& parameter, float value);
	void SetFlag(const std::string& parameter, bool value) { Set(parameter, value); }
	float Get(const std::string& parameter) const;
	void Trigger(const std::string& parameter);

	void Play(const std::string& state); // from its beginning
	void FadeTo(const std::string& state, float seconds = 0.2f);
	std::string State() const;
	bool IsOver() const; // the clip of the current state has run to its end
	void ShowNow();      // poses the model at once, without waiting for the next frame

	void ReplaceClip(const std::string& clip, const std::string& newClip); // on this animator only

	void OnEnabled() override;
	void OnDisabled() override;

private:
	AnimatorLife& Life() const;
	mutable std::shared_ptr<AnimatorLife> life;
};

// Plays a model's clips by name, without states.
class ClipPlayer : public Behaviour {
public:
	std::string FIELD(clip); // plays as soon as the behaviour is enabled
	float FIELD(speed) = 1;
	bool FIELD(startsAnywhere) = false; // starts at a random moment of the clip, so that neighbours don't move in step
	void Play(const std::string& newClip, float fadeSeconds = 0.15f);
	void PlayOnce(const std::string& newClip, float fadeSeconds = 0.15f); // also plays a looping clip only once
	void Stop(); // puts the model back into its resting pose
	bool IsPlaying() const;
	void OnEnabled() override;
	void OnDisabled() override;

private:
	void Start(const std::string& newClip, float fadeSeconds, bool once);
	std::shared_ptr<ClipMixer> mixer;
};
