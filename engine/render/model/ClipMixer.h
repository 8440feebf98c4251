#pragma once
#include "engine/core/Ref.h"
#include "engine/render/model/FaceLife.h"

#include <utility>

class Model;
class SceneObject;

using ClipEvents = std::vector<std::pair<float, std::string>>; // phase in the clip, name of the event

// Plays the clips of one shown model. Each clip fades in from the pose before it.
class ClipMixer {
public:
	struct Way {
		bool once = false; // also plays a looping clip only once
		bool isBackwards = false;
		float until = 1; // phase at which a clip that plays once stops
		ClipEvents events; // added to the clip's own
	};

	// Plays a clip on the nearest model on the object or below it. If the model doesn't have the clip, it plays "idle".
	void Play(const SceneObject& object, const std::string& clip, float fadeSeconds, const Way& way);
	void Move(float seconds);
	void Show(); // poses the model

	std::vector<std::string> TakeEvents() { return std::exchange(passed, {}); } // returns the events since the last call
	bool IsOver() const { return time >= Length() * way.until; } // the clip has run to its end at least once
	bool GoesRound() const { return clip && !way.once; }
	float Length() const { return clip ? clip->seconds : 0; }
	float Pace() const { return clip ? clip->pace : 0; }
	float time = 0;

private:
	void Follow(); // adapts to the model that is shown now
	void FindClip();
	void PlaceTakenThing();
	std::vector<JointChange> Changes() const;

	Ref<Model> model;
	const ModelText* text = nullptr;
	const ModelClip* clip = nullptr;
	std::string name;
	Way way;
	ClipEvents events; // all events of the current clip, in order of time
	std::vector<std::string> passed; // events since the last TakeEvents()
	std::vector<JointChange> before; // pose from which the clip fades in
	float fadeTime = 0, fadeSeconds = 0;
	bool hasMoved = false;
	FaceLife face;
};

// Calls the operations of these names on the object's behaviours.
void CallOperations(const SceneObject& object, const std::vector<std::string>& names);
