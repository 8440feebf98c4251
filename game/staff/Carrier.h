#pragma once
#include "game/staff/Employee.h"

// Fetches things and brings them to where they are needed. Its Job reads like this:
//
//     Await(Take(basket, washer->standPoint));
//     Await(Bring(dryer->standPoint));
//     if (const Ref<SceneObject> washed = HandOver())
//         dryer->Accept(washed);
//
// When the job ends before that, the thing falls where the carrier stands.
class Carrier : public Employee {
public:
	Ref<SceneObject> FIELD(hand); // where a carried thing is

	Ref<SceneObject> carried;

protected:
	// Both end with the job. Nothing is in its hand after them if the thing is gone by then.
	Routine Take(Ref<SceneObject> thing, Ref<SceneObject> stand, float distance = 0.3f); // a thing that lies about is its own stand
	Routine Bring(Ref<SceneObject> stand, float distance = 0.3f);

	void Hold(Ref<SceneObject> thing); // at once
	Ref<SceneObject> HandOver();       // to whoever calls it; none: it carries nothing
	void OnJobEnd() override;
	void OnStuck() override;

private:
	Ref<SceneObject> wanted; // on its way there
};
