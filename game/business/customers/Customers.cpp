#include "game/business/customers/Customers.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/Navigation.h"
#include "engine/render/Animator.h"
#include "game/business/EarningBoost.h"
#include "game/business/counter/Desk.h"
#include "game/business/customers/Arrivals.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/ui/UIController.h"

#include <cmath>

REGISTER(Customers)

static constexpr float stuckSeconds = 2; // after this long at the end of a path, the customer counts as arrived
static constexpr float settlingSeconds = 0.25f;
static constexpr float calmSeconds = 4, calmSpread = 5; // between two looks around while waiting

void Customers::OnCreated() {
	agent = Find<NavAgent>();
	agent->speed = customerSpeed;
	agent->Disable();
	anim = Object()->FindBelow<Animator>();
}

void Customers::BeginVisit() {
	CallAfter(1, &Customers::JoinQueue);
}

// ---- on foot

void Customers::WalkTo(Ref<SceneObject> point) {
	targetPoint = point;
	secondsStuck = 0;
	isWalking = true;
	settling.Stop();
	IfThere(anim)->Set(walking, 1);
	agent->Enable();
}

Routine Customers::GoTo(Ref<SceneObject> point, int movement) {
	WalkTo(point);
	IfThere(anim)->Set(walking, float(movement));
	Await(Until([this] { return !isWalking; }));
}

// Stops the customer. Its agent stays on, so that others walk around it.
void Customers::StandStill() {
	isWalking = false;
	IfThere(anim)->Set(walking, 0);
	agent->Forget();
}

void Customers::SettleAt(Ref<SceneObject> point) { settling = BringTo(Object(), point->WorldPose(), settlingSeconds); }

// Returns whether the walk is over. That is also so if the target point is gone, or after a while at the end of a path that doesn't reach it.
// Near the point, the customer walks on until the path ends or others are in the way.
bool Customers::HasArrived() {
	constexpr float slow = 0.3f; // metres a second
	if (!targetPoint)
		return true;
	const bool isAtEnd = agent->HasArrived() || agent->IsPathPartial() || !agent->HasDestination();
	const float pace = agent->Velocity().Length();
	secondsStuck = isAtEnd && pace < 0.1f ? secondsStuck + FrameTime() : 0;
	if (secondsStuck > stuckSeconds)
		return true;
	return IsAt(targetPoint, Object()->Position()) && (agent->HasArrived() || pace < slow);
}

// Returns whether the feet are at the point, which may lie a little above the ground.
bool Customers::IsAt(Ref<SceneObject> point, Vec3 feet) const {
	const Vec3 way = point->Position() - feet;
	return std::abs(way.y) < 1 && std::hypot(way.x, way.z) < reach;
}

void Customers::OnEveryFrame() {
	if (!isWalking) {
		if (IsBesideHisPlace())
			WalkTo(queuePoint);
		return;
	}
	if (!HasArrived()) {
		agent->GoTo(targetPoint->Position());
		return;
	}
	StandStill();
	if (visit == Visit::Leaving)
		Destroy(Object());
	else if (visit == Visit::Errand)
		OnArrived();
	else
		TakePlaceInQueue();
}

// ---- in the queue

void Customers::UpdateEnqueueCustomerTarget(int place, Ref<SceneObject> point) {
	queueIndex = place;
	queuePoint = point;
	if (visit == Visit::ToQueue || visit == Visit::InQueue)
		JoinQueue();
}

void Customers::JoinQueue() {
	visit = Visit::ToQueue;
	WalkTo(queuePoint);
}

// Returns whether the player or a worker serves at this queue, so that the player needn't be called.
static bool IsServed(const Ref<CounterQueue>& queue) {
	const Ref<Desk> desk = queue->Object()->FindAbove<Desk>();
	return desk && desk->counterCamScript && (desk->counterCamScript->IsServing() || desk->counterCamScript->worker);
}

void Customers::MakeRoomForPlayer() {
	constexpr float pace = 1.6f; // metres a second
	if (!CounterCamera::IsPlayerAt(Object()->Position()))
		return;
	const Ref<SceneObject> player = Controlsmanager::instance->Object();
	const Vec3 right = player->Rotation() * Vec3{1, 0, 0};
	agent->StepAside(right * std::copysign(pace, Dot(Object()->Position() - player->Position(), right)));
	IfThere(anim)->Trigger("stepAside");
}

// Returns whether a waiting customer can step back to his place: a trolley or the player, who stood there, has gone.
bool Customers::IsBesideHisPlace() const {
	constexpr float nearby = 1;
	if ((visit != Visit::InQueue && visit != Visit::AtCounter) || settling.IsRunning() || CounterCamera::IsPlayerAt(queuePoint->Position()))
		return false;
	Vec3 ground;
	return !IsAt(queuePoint, Object()->Position()) && FindNavPoint(queuePoint->Position(), nearby, ground) && IsAt(queuePoint, ground);
}

bool Customers::BeginToWait() {
	if (std::exchange(customerReachedToQueue, true))
		return false;
	IfThere(arrivals)->UpdateCustomersInWait(1);
	return true;
}

void Customers::TakePlaceInQueue() {
	const bool isNew = visit == Visit::ToQueue;
	SettleAt(queuePoint);
	CallAfter(settlingSeconds, &Customers::MakeRoomForPlayer);
	if (BeginToWait() && !arrivalText.empty() && !IsServed(queue))
		Mention(arrivalText);
	CancelCalls(&Customers::LookAround);
	CallAfter(calmSeconds + RandomFloat(0, calmSpread), &Customers::LookAround);
	visit = queueIndex > 0 ? Visit::InQueue : Visit::AtCounter;
	if (isNew && visit == Visit::AtCounter)
		OnAtCounter();
}

// Lets a waiting customer look around now and then.
void Customers::LookAround() {
	if (isWalking || (visit != Visit::InQueue && visit != Visit::AtCounter))
		return;
	if (anim && anim->Get("pay") == 0)
		anim->Trigger("lookAround");
	CallAfter(calmSeconds + RandomFloat(0, calmSpread), &Customers::LookAround);
}

void Customers::LeaveQueue() {
	visit = Visit::Errand;
	queue->OnRemoveCustomerFromQueue(queueIndex);
	if (std::exchange(customerReachedToQueue, false))
		IfThere(arrivals)->UpdateCustomersInWait(-1);
}

void Customers::Leave() {
	visit = Visit::Leaving;
	const Ref<SceneObject> exit = arrivals->ExitPoint();
	WalkTo(exit ? exit : spawnPoint);
}

// Books the amount rounded up, and shows it rounded down.
void Customers::Pay(float amount, const std::string& text) {
	if (arrivals && arrivals->boost)
		amount *= float(arrivals->boost->Factor());
	PlayerDataManager::instance->UpdateCash(int(std::ceil(amount)));
	UIController::instance->UpdateCurrency(int(amount));
	if (!text.empty())
		Say(Format(text, int(amount)));
}
