#pragma once
#include "engine/core/Ref.h"
#include "engine/render/model/FaceLife.h"

#include <utility>

class Model;
class SceneObject;

using ClipEvents = std::vector<std::pair<float, std::string>>; // phase of the clip, name

// Plays the clips of one shown model, each fading away from the pose before it.
class ClipMixer {
public:
	struct Way {
		bool once = false; // also a clip that usually goes round
		bool isBackwards = false;
		float until = 1; // the phase where it stays, when it doesn't go round
		ClipEvents events; // on top of the clip's own
	};

	// The model is the nearest one on the object or below it. A clip that it lacks is replaced by its idle one.
	void Play(const SceneObject& object, const std::string& clip, float fadeSeconds, const Way& way);
	void Move(float seconds);
	void Show(); // poses the model

	std::vector<std::string> TakeEvents() { return std::exchange(passed, {}); } // what the last moves came by
	bool IsOver() const { return time >= Length() * way.until; } // it has run to its end once
	bool GoesRound() const { return clip && !way.once; }
	float Length() const { return clip ? clip->seconds : 0; }
	float Pace() const { return clip ? clip->pace : 0; }
	float time = 0;

private:
	void Follow(); // the model may show something else by now
	void FindClip();
	std::vector<JointChange> Changes() const;

	Ref<Model> model;
	const ModelText* text = nullptr;
	const ModelClip* clip = nullptr;
	std::string name;
	Way way;
	ClipEvents events; // all of them, in their order
	std::vector<std::string> passed;
	std::vector<JointChange> before; // the pose it fades away from
	float fadeTime = 0, fadeSeconds = 0;
	bool hasMoved = false;
	FaceLife face;
};

// Calls the operations of these names on the object's behaviours.
void CallOperations(const SceneObject& object, const std::vector<std::string>& names);
