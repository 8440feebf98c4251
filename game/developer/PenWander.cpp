/*
 * Sends the object's agent to a random place in a pen on each press of the jump key and shows its
 * progress as text on the screen. OnCreated() has to run first: it finds the agent and builds the
 * readout, which the other methods use without a test. The destination is remembered only when a
 * search succeeds, and hasDestination tells the readout whether to show it.
 */
#include "game/developer/PenWander.h"

#include "engine/core/Register.h"
#include "engine/input/Input.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Widgets.h"
#include "game/developer/NavMeshUtils.h"

REGISTER(PenWander)

static std::string ToText(Vec3 point) {
	return Format("({0:0.00}, {1:0.00}, {2:0.00})", point.x, point.y, point.z);
}

void PenWander::OnCreated() {
	agent = Find<NavAgent>();

	const Ref<SceneObject> screen = NewObject("Pen tester", Object());
	screen->Add<Canvas>();
	const Ref<SceneObject> lines = NewObject("Readout", screen);
	const Ref<Rect> place = lines->Add<Rect>();
	place->anchorMin = place->anchorMax = place->pivot = {0, 1};
	place->offset = {20, -20};
	place->size = {500, 210};
	readout = lines->Add<Label>();
	readout->size = 18;
	readout->align = Align::Left;
	readout->isTranslated = false;
}

void PenWander::OnEveryFrame() {
	if (WasPressed(Key::Jump)) // the space key
		TrySetRandomDestination();
	DrawDebugOverlay();
}

void PenWander::TrySetRandomDestination() {
	constexpr int attempts = 50;
	Vec3 point;
	if (!NavMeshUtils::TryGetRandomPointInPen(penCollider, point, attempts, navMeshSampleRadius, agent->kind)) {
		LogWarning("[PenTester] Failed to find a valid point in pen.");
		// A failed search changes nothing: the agent keeps its earlier route and the readout its
		// earlier destination.
		return;
	}
	agent->GoTo(point);
	lastDestination = point;
	hasDestination = true;
	LogInfo("[PenTester] New destination set: {0}", ToText(point));
}

void PenWander::DrawDebugOverlay() const {
	readout->Show(Format("Press [SPACE] to set random destination\nAgent State   : {0}\nPath Pending  : {1}\nRemaining Dist: {2:0.00}\nDestination   : {3}\nAgent Position: {4}",
		agent->isStopped ? "Stopped" : "Moving", agent->IsPathPending(), agent->RemainingDistance(),
		hasDestination ? ToText(lastDestination) : "None", ToText(Object()->Position())));
}
