#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Record.h"

#include <map>
#include <memory>

// The states of an animator, as content/animators/<graph>.json lists them. The animator begins in the first one.
//
//     [
//         { "name": "idle" },
//         { "name": "walk", "when": "AnimationState=1 and !isCarrying" },
//         { "name": "sitDown", "when": "isSitting", "events": { "OnSat": 1 }, "next": { "to": "sit" } },
//         { "name": "sit" }
//     ]
//
// In each frame, the animator enters the first state whose `when` holds, from any other state. Once that `when` no longer holds, also
// after moving on by `next`, the animator returns to the state at the top of the list, unless that has a `when`.
// A condition is a parameter, !parameter, or a comparison with = != < >; "and" joins several. A condition that asks for a trigger uses
// the trigger up, and the clip that it starts plays to its end, unless another trigger comes. The parameter "pace" is the speed of the
// object in metres a second.

struct AnimatorCondition {
	struct Term {
		std::string parameter;
		std::string comparison;
		float value;
	};
	std::vector<Term> terms; // all must hold

	bool Read(const std::string& text); // returns false if the text isn't a condition
};

struct AnimatorChange {
	std::string FIELD(to);
	std::string FIELD(when); // "": when the clip is over
	float FIELD(fade) = -1;  // seconds; less than 0: the `fade` of the next state
	AnimatorCondition condition;
};

struct AnimatorState {
	std::string FIELD(name);
	std::string FIELD(clip); // "": the clip has the state's name
	std::string FIELD(when);
	float FIELD(speed) = 1;   // less than 0: plays backwards
	bool FIELD(once) = false; // also plays a looping clip only once
	float FIELD(until) = 1;   // phase at which the clip stops, such as with the hand held out
	float FIELD(fade) = 0.2f; // seconds from the pose before to this state's clip
	std::vector<AnimatorChange> FIELD(next);    // checked before the `when` of other states
	std::map<std::string, float> FIELD(events); // operations to call besides the clip's own, each with its phase
	std::map<std::string, float> FIELD(beginsWith); // only in the first state: parameters that don't begin at 0
	AnimatorCondition condition;
};

struct AnimatorGraph {
	std::vector<AnimatorState> states;

	const AnimatorState* Find(const std::string& state) const;
	void Check(const std::string& title); // fills in default clips, reads the conditions and logs faults

	static std::shared_ptr<const AnimatorGraph> Named(const std::string& graph);
	static std::shared_ptr<const AnimatorGraph> Of(const std::map<std::string, std::vector<MotionName>>& motions);
};
