#include "game/business/counter/CounterCamera.h"

#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/input/Input.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Model.h"
#include "engine/ui/Widgets.h"
#include "game/business/customers/Customers.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameController.h"
#include "game/ui/UIController.h"

#include <algorithm>
#include <cmath>

REGISTER(CounterCamera)

static constexpr float usualShape = 16.f / 9;

// Returns a larger field of view for narrow screens, so that they show the counter from its left to its right end, too.
static float FitWidth(float fieldOfView) {
	const float narrower = usualShape * ScreenSize().y / ScreenSize().x, half = fieldOfView / 2 * degree;
	return 2 / degree * std::atan(std::tan(half) * std::max(1.f, narrower));
}

bool CounterCamera::Enter(Action<> onThere) {
	const Ref<UIController> screen = UIController::instance;
	if (ofPlayer)
		return false;
	if (GameController::instance->IsMountedOnTrolley()) {
		Say(withTrolleyText);
		return false;
	}
	ofPlayer = this;
	whenDone = onThere;
	screen->OnPressDeactivateAllToolsButton();
	Controlsmanager::instance->ActivateControls(false);
	screen->EnableFPSPanel(false);
	PlayerInteraction::instance->LookAway();
	PlayerInteraction::instance->Disable(); // the view isn't that of the player's eyes
	onPlayerServes.Raise(true);

	place = Object()->WorldPose();
	if (const Ref<Model> counter = Object()->FindAbove<Model>())
		counter->FindJoint("cam", place);
	fieldOfView = Find<Camera>()->fieldOfView;
	Object()->Activate();
	const Ref<Camera> eyes = GameController::instance->gameMainCamera;
	Glide(eyes->Object()->WorldPose(), place, eyes->fieldOfView, FitWidth(fieldOfView), &CounterCamera::FinishEntering);
	return true;
}

static constexpr float twoBodies = 0.7f; // metres; closer than this, the player and a customer touch

bool CounterCamera::IsPlayerAt(Vec3 place) {
	const bool isServing = ofPlayer && !ofPlayer->isGliding;
	return !isServing && Distance(Controlsmanager::instance->Object()->Position(), place) < twoBodies;
}

void CounterCamera::Leave(Action<> onGone) {
	if (!IsServing() || isGliding)
		return;
	whenDone = onGone;
	const Ref<Camera> eyes = GameController::instance->gameMainCamera;
	Glide(place, eyes->Object()->WorldPose(), Find<Camera>()->fieldOfView, eyes->fieldOfView, &CounterCamera::FinishLeaving);
	for (const Ref<NavAgent>& person : FindAgents(Controlsmanager::instance->Object()->Position(), twoBodies))
		IfThere(person->Find<Customers>())->MakeRoomForPlayer(); // the player's body has stayed where the customers stand
}

// Moves the camera without tilting it to a side.
void CounterCamera::Glide(const Pose& from, const Pose& to, float fromView, float toView, void (CounterCamera::*then)()) {
	const float seconds = 1 / transitionSpeed;
	isGliding = true;
	Object()->SetPosition(from.position);
	const Vec3 start = from.rotation.ToAngles(), turn = to.rotation.ToAngles() - start;
	const Vec3 shortest{std::remainder(turn.x, 360.f), std::remainder(turn.y, 360.f), 0};
	Change(Object(), 0, 1, seconds, {this, [this, start, shortest](float share) { Object()->SetRotation(Quat::FromAngles(start + shortest * share)); }}).With(Ease::InOutSine);
	Change(Object(), fromView, toView, seconds, {this, [this](float view) { Find<Camera>()->fieldOfView = view; }}).With(Ease::InOutSine);
	MoveTo(Object(), to.position, seconds).With(Ease::InOutSine).Then({this, then});
}

void CounterCamera::FinishEntering() {
	isGliding = false;
	UIController::instance->EnableCashContainers(true);
	std::exchange(whenDone, none)();
}

void CounterCamera::FinishLeaving() {
	isGliding = false;
	Object()->SetPosition(place.position);
	Object()->SetRotation(place.rotation);
	Find<Camera>()->fieldOfView = fieldOfView;
	ofPlayer = none;
	PlayerInteraction::instance->Enable();
	Controlsmanager::instance->ActivateControls(true);
	UIController::instance->EnableFPSPanel(true);
	onPlayerServes.Raise(false);
	std::exchange(whenDone, none)();
	Object()->Deactivate();
}

// ---- taps on things at the counter

void CounterCamera::OnEveryFrame() {
	if (IsServing() && !isGliding)
		for (const Touch& touch : Touches())
			if (touch.hasBegun && !IsOverWidget(touch.position))
				Tap(touch.position);
}

// Taps the first thing behind this point that belongs to this counter. Looks past the things of the counter beside it, past a box that was thrown
// onto the counter, and past the counter's own colliders: they are larger than it looks, and would cover what a small customer holds out over its edge.
void CounterCamera::Tap(Vec2 point) {
	Vec3 from, direction;
	Find<Camera>()->ScreenRay(point, from, direction);
	for (const RayHit& hit : CastRayThrough(from, direction, reach))
		if (const Ref<ICounterThing> thing = hit.object->FindAbove<ICounterThing>(); thing && thing->Counter().Get() == this) {
			thing->OnTapped();
			IfThere(SoundController::instance)->PlayButtonSound();
			return;
		}
}
