#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Tween.h"
#include "game/business/customers/CounterQueue.h"

class Animator;
class Arrivals;
class NavAgent;

// A customer who comes on foot, waits in a queue and leaves. A business derives its own class, overrides OnAtCounter for what the customer
// wants, and calls LeaveQueue and Leave when the customer is served.
class Customers : public Behaviour, public IQueuing {
public:
	std::string FIELD(customerName) = "Customer";
	float FIELD(customerSpeed) = 1.5f;
	std::string FIELD(walking) = "move"; // the animator's value for walking
	float FIELD(reach) = 0.25f;          // metres from a place at which the customer has arrived
	std::string FIELD(arrivalText);      // a toast, such as "New Customer At Cafe Counter"

	enum class Visit { Errand, ToQueue, InQueue, AtCounter, Leaving };
	Visit visit = Visit::Errand;
	int queueIndex = -1; // index of its place in the queue, held from the start of the visit
	Ref<SceneObject> targetPoint;
	Ref<SceneObject> spawnPoint; // where the customer appeared
	Ref<CounterQueue> queue;
	Ref<Arrivals> arrivals;

	void OnCreated() override;
	void OnEveryFrame() override;

	virtual void BeginVisit(); // goes straight to the queue; shoppers go to the racks first
	virtual void OnAtCounter() {}
	virtual void OnArrived() {} // after WalkTo, at a point outside the queue

	void JoinQueue();
	void LeaveQueue(); // those behind move up
	void Leave();
	void WalkTo(Ref<SceneObject> point);
	void Pay(float amount, const std::string& text = ""); // pays the player; `text` is the toast, such as "{0}$ Collected", or ""
	void UpdateEnqueueCustomerTarget(int place, Ref<SceneObject> point) override;
	void MakeRoomForPlayer(); // steps to the player's left or right if the two touch

	Ref<NavAgent> agent;
	Ref<Animator> anim;

protected:
	bool BeginToWait(); // counts the customer among those who wait, until he leaves the queue; false: he was counted already
	void StandStill(); // until the next WalkTo
	void SettleAt(Ref<SceneObject> point); // moves the last centimetres to the point and turns like it
	Routine GoTo(Ref<SceneObject> point, int movement = 1); // `movement`: the animator's value meanwhile
	bool isWalking = false;

private:
	bool HasArrived();
	bool IsAt(Ref<SceneObject> point, Vec3 feet) const;
	bool IsBesideHisPlace() const;
	void TakePlaceInQueue();
	void LookAround();

	Ref<SceneObject> queuePoint;
	bool customerReachedToQueue = false; // true: the customer counts as waiting, in the queue or elsewhere until his laundry is done
	float secondsStuck = 0;
	Tween settling;
};

// Returns the customer who waits at the counter to be served; none: nobody has arrived yet.
template<class T>
Ref<T> CustomerAtCounter(const CounterQueue& queue) {
	const Ref<SceneObject> first = queue.First();
	const Ref<T> customer = first ? first->Find<T>() : none;
	return customer && customer->visit == Customers::Visit::AtCounter ? customer : none;
}
