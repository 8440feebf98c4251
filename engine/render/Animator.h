#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

#include <map>
#include <memory>

class AnimatorLife;
class ClipMixer;

// Moves a model or a widget by states. Which states there are, the clips they play and what leads from
// one to the next stands in content/animators/<graph>.json, described in AnimatorGraph.h.
// A state named "fade" whose motions are listed here needs no file: a flag or number "fade" chooses among
// them, a single one is played by name. "always", "Show" and "Open" begin by themselves when the widget appears.
//
// Clips belong to the nearest model on the object or below it; widgets play the motions of content/Motions.json.
// A clip's events call the operation of their name on the object's behaviours.
class Animator : public Behaviour {
public:
	AnimatorName FIELD(graph);
	std::map<std::string, std::vector<MotionName>> FIELD(motions);
	float FIELD(speed) = 1;
	bool FIELD(usesRealTime) = false; // widgets always do

	void Set(const std::string& parameter, float value); // also whole numbers
	void SetFlag(const std::string& parameter, bool value) { Set(parameter, value); }
	float Get(const std::string& parameter) const;
	void Trigger(const std::string& parameter);

	void Play(const std::string& state); // from its beginning
	void FadeTo(const std::string& state, float seconds = 0.2f);
	std::string State() const;
	bool IsOver() const; // the present state's clip has run to its end
	void ShowNow();      // the pose of this moment, without waiting for the frame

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
	std::string FIELD(clip); // plays when it is enabled
	float FIELD(speed) = 1;
	bool FIELD(startsAnywhere) = false; // so that a herd doesn't nod in step
	void Play(const std::string& newClip, float fadeSeconds = 0.15f);
	void PlayOnce(const std::string& newClip, float fadeSeconds = 0.15f); // also a clip that usually goes round
	void Stop(); // at rest
	bool IsPlaying() const;
	void OnEnabled() override;
	void OnDisabled() override;

private:
	void Start(const std::string& newClip, float fadeSeconds, bool once);
	std::shared_ptr<ClipMixer> mixer;
};
