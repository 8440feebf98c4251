#pragma once
#include "game/staff/Employee.h"

// Fetches things and brings them to where they are needed. Its Job reads like this:
//
//     Await(Take(basket, washer->standPoint));
//     Await(Bring(dryer->standPoint));
//     if (const Ref<SceneObject> washed = HandOver())
//         dryer->Accept(washed);
//
// If the job ends before HandOver(), the thing falls where the carrier stands.
class Carrier : public Employee {
public:
	Ref<SceneObject> FIELD(hand); // the place of a carried thing

	Ref<SceneObject> carried;

protected:
	// Both stop when the job ends. If the thing is destroyed meanwhile, the worker carries nothing afterwards.
	Routine Take(Ref<SceneObject> thing, Ref<SceneObject> stand, float distance = 0.3f); // for a thing that lies about, `stand` is the thing itself
	Routine Bring(Ref<SceneObject> stand, float distance = 0.3f);

	void Hold(Ref<SceneObject> thing); // takes it into the hand at once
	Ref<SceneObject> HandOver();       // returns the carried thing and lets go of it; none: the worker carries nothing
	void OnJobEnd() override;
	void OnStuck() override; // gives up on `wanted` for a while

	Ref<SceneObject> wanted; // what the worker is on the way to; Take and Bring set it
};
