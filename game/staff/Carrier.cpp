#include "game/staff/Carrier.h"

#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "game/shell/app/GameController.h"

REGISTER(Carrier)

static constexpr float beforeTaking = 1, afterTaking = 0.5f, beforeSettingDown = 0.2f; // seconds
static constexpr float pullSeconds = 0.25f; // in which the thing comes to the hands from where it lies
static constexpr float armsLength = 1.1f; // metres; enough to reach across a counter
enum { carrying = 2, pickingUp, settingDown }; // values of AnimationState in the worker's animator

Routine Carrier::Take(Ref<SceneObject> thing, Ref<SceneObject> stand, float distance) {
	wanted = thing;
	SetWorkerToWalking();
	if (stand == thing)
		Await(Until([this, thing, distance] { return !thing || WalkUpTo(thing->Position(), std::max(distance, armsLength)); }));
	else
		Await(GoTo(stand, distance));
	SetWorkerToIdle();
	Await(Seconds(beforeTaking));
	Animate(pickingUp);
	Await(NextFrame()); // the animation has moved the hands to the thing
	wanted = none;
	if (!thing || GameController::instance->IsCarried(*thing)) // the player has taken away the furniture on which it stands
		co_return;
	Hold(thing);
	Await(Seconds(afterTaking));
}

Routine Carrier::Bring(Ref<SceneObject> stand, float distance) {
	if (!carried)
		co_return;
	Animate(carrying);
	wanted = stand;
	Await(GoTo(stand, distance));
	wanted = none;
	Animate(settingDown);
	Await(Seconds(beforeSettingDown));
}

// ---- the carried thing

static void SetPhysics(Ref<SceneObject> thing, bool isOn) {
	for (const Ref<Collider>& collider : thing->FindAllBelow<Collider>())
		isOn ? collider->Enable() : collider->Disable();
	if (const Ref<RigidBody> body = thing->Find<RigidBody>()) {
		body->isKinematic = !isOn;
		body->hasGravity = isOn;
	}
}

void Carrier::Hold(Ref<SceneObject> thing) {
	carried = thing;
	thing->PutUnder(hand);
	MoveLocal(thing, {}, pullSeconds);
	TurnLocal(thing, {}, pullSeconds);
	SetPhysics(thing, false);
}

Ref<SceneObject> Carrier::HandOver() {
	const Ref<SceneObject> thing = std::exchange(carried, none);
	if (thing) {
		StopTweens(thing);
		thing->PutUnder(none);
		SetPhysics(thing, true);
	}
	return thing;
}

void Carrier::OnJobEnd() {
	HandOver();
	wanted = none;
}

void Carrier::OnStuck() {
	GiveUpOn(wanted);
	Employee::OnStuck();
}
