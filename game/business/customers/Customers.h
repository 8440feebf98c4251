#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Tween.h"
#include "game/business/customers/CounterQueue.h"

class Animator;
class Arrivals;
class NavAgent;

// Somebody who comes on foot, waits in a queue until it is their turn, and leaves. What they came for is told by the
// class of their business: it overrides OnAtCounter, and calls LeaveQueue and Leave when they are served.
class Customers : public Behaviour, public IQueuing {
public:
	std::string FIELD(customerName) = "Customer";
	float FIELD(customerSpeed) = 1.5f;
	std::string FIELD(walking) = "move"; // what its animator calls it
	float FIELD(reach) = 0.25f;          // so near to a place it has arrived
	std::string FIELD(arrivalText);      // a toast, such as "New Customer At Cafe Counter"

	enum class Visit { Errand, ToQueue, InQueue, AtCounter, Leaving };
	Visit visit = Visit::Errand;
	int queueIndex = -1; // held from the beginning
	Ref<SceneObject> targetPoint;
	Ref<SceneObject> spawnPoint; // where it came from
	Ref<CounterQueue> queue;
	Ref<Arrivals> arrivals;

	void OnCreated() override;
	void OnEveryFrame() override;

	virtual void BeginVisit(); // straight to the queue; some look around first
	virtual void OnAtCounter() {}
	virtual void OnArrived() {} // where an errand of its own led it, by WalkTo

	void JoinQueue();
	void LeaveQueue(); // the others move up
	void Leave();
	void WalkTo(Ref<SceneObject> point);
	void Pay(float amount, const std::string& text = ""); // the player, who is told "{0}$ Collected"
	void UpdateEnqueueCustomerTarget(int place, Ref<SceneObject> point) override;
	void MakeRoomForPlayer(); // steps to the player's left or right, unless they don't touch

	Ref<NavAgent> agent;
	Ref<Animator> anim;

protected:
	void StandStill(); // until the next WalkTo
	void SettleAt(Ref<SceneObject> point); // the last few centimetres, and the turn
	Routine GoTo(Ref<SceneObject> point, int movement = 1); // in its animator
	bool isWalking = false;

private:
	bool HasArrived();
	bool IsAt(Ref<SceneObject> point, Vec3 feet) const;
	bool IsBesideHisPlace() const;
	void TakePlaceInQueue();
	void BePatient();

	Ref<SceneObject> queuePoint;
	bool customerReachedToQueue = false;
	float secondsStuck = 0;
	Tween settling;
};

// Who waits there to be served; none: nobody, or he is still on his way.
template<class T>
Ref<T> CustomerAtCounter(const CounterQueue& queue) {
	const Ref<SceneObject> first = queue.First();
	const Ref<T> customer = first ? first->Find<T>() : none;
	return customer && customer->visit == Customers::Visit::AtCounter ? customer : none;
}
