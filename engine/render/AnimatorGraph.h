#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Record.h"

#include <map>
#include <memory>

// The states of an animator. content/animators/<graph>.json names them; the first one is the beginning.
//
//     [
//         { "name": "idle" },
//         { "name": "walk", "when": "AnimationState=1 and !isCarrying" },
//         { "name": "sitDown", "when": "isSitting", "events": { "OnSat": 1 }, "next": { "to": "sit" } },
//         { "name": "sit" }
//     ]
//
// In every frame the first state whose `when` holds is entered, from wherever the animator is. What follows it
// by `next` lasts as long; then a first state without a `when` is the rest. Conditions are parameter, !parameter, or a comparison with
// = != < >, joined by "and". One that asks for a trigger uses it up, and the clip it begins plays to its end
// before other states count. The parameter "pace" is the object's own speed in metres a second.

struct AnimatorCondition {
	struct Term {
		std::string parameter;
		std::string comparison;
		float value;
	};
	std::vector<Term> terms; // all must hold

	bool Read(const std::string& text); // false when it is no condition
};

struct AnimatorChange {
	std::string FIELD(to);
	std::string FIELD(when); // empty: when the clip is over
	float FIELD(fade) = -1;  // seconds; less than 0: as the next state says
	AnimatorCondition condition;
};

struct AnimatorState {
	std::string FIELD(name);
	std::string FIELD(clip); // empty: the state's name
	std::string FIELD(when);
	float FIELD(speed) = 1;   // less than 0: backwards
	bool FIELD(once) = false; // also a clip that usually goes round
	float FIELD(until) = 1;   // the phase at which the clip stays, such as with the hand held out
	float FIELD(fade) = 0.2f; // seconds, on the way in
	std::vector<AnimatorChange> FIELD(next);    // looked at first
	std::map<std::string, float> FIELD(events); // operations to call, with their phase; on top of the clip's own
	std::map<std::string, float> FIELD(beginsWith); // in the first state: parameters that don't begin at 0
	AnimatorCondition condition;
};

struct AnimatorGraph {
	std::vector<AnimatorState> states;

	const AnimatorState* Find(const std::string& state) const;
	void Check(const std::string& title); // completes what was read and logs its faults

	static std::shared_ptr<const AnimatorGraph> Named(const std::string& graph);
	static std::shared_ptr<const AnimatorGraph> Of(const std::map<std::string, std::vector<MotionName>>& motions);
};
