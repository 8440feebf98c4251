#pragma once
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"

class CounterCamera;

// Something that the player taps through a counter's camera: goods to scan, a card held out, food in a machine.
class ICounterThing {
public:
	virtual ~ICounterThing() = default;
	virtual Ref<CounterCamera> Counter() const = 0; // only the player who serves there can tap it; none: nobody can
	virtual void OnTapped() = 0;
};

// The view behind a counter, a desk or a machine, while the player serves there. It glides from the player's eyes to its place and back,
// and passes taps on to the things there. It needs an object of its own, inactive until the player comes. Its place is the joint "cam" of
// the model above it or, without one, where content puts it.
class CounterCamera : public Behaviour {
public:
	float FIELD(transitionSpeed) = 1; // a glide takes 1 / transitionSpeed seconds
	float FIELD(reach) = 10;          // metres that a tap reaches
	std::string FIELD(withTrolleyText) = "Cannot use counter with trolley";

	static inline Ref<CounterCamera> ofPlayer; // the one at which the player serves, including both glides; none: the player serves nowhere
	Event<bool> onPlayerServes; // true when the player comes, false when he is gone: workers step aside meanwhile
	Ref<Behaviour> worker;      // the worker who serves there while the player doesn't; or none

	void OnEveryFrame() override;

	bool Enter(Action<> onThere); // false: the player holds a trolley, or serves already
	void Leave(Action<> onGone);
	bool IsServing() const { return ofPlayer.Get() == this; }
	bool IsGliding() const { return isGliding; }
	static bool IsPlayerAt(Vec3 place); // returns whether the player stands in the way there; false while the player serves

private:
	void Glide(const Pose& from, const Pose& to, float fromView, float toView, void (CounterCamera::*then)());
	void FinishEntering();
	void FinishLeaving();
	void Tap(Vec2 point);

	Pose place;
	float fieldOfView = 0;
	bool isGliding = false;
	Action<> whenDone;
};
