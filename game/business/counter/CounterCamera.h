#pragma once
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"

// Tapped through the counter's camera: goods to scan, a card held out, a pan on the stove.
class ICounterThing {
public:
	virtual ~ICounterThing() = default;
	virtual void OnTapped() = 0;
};

// The eye behind a counter, a desk or a machine. The player steps there and serves: the view glides from his own eyes
// to its place and back again, and taps reach what lies there. Its camera doesn't show his hands, which finish their
// work. It stands on an object of its own that sleeps meanwhile: at the joint "cam" of the model above it or, without
// one, where content puts it.
class CounterCamera : public Behaviour {
public:
	float FIELD(transitionSpeed) = 1; // a glide takes 1 / transitionSpeed seconds
	float FIELD(reach) = 10;          // of a tap
	std::string FIELD(withTrolleyText) = "Cannot use counter with trolly";

	static inline Ref<CounterCamera> ofPlayer; // at which he serves, from his first step there to his last
	Event<bool> onPlayerServes; // true when he comes, false when he is gone: workers step aside for him
	Ref<Behaviour> worker;      // who serves there otherwise; none: nobody

	void OnEveryFrame() override;

	bool Enter(Action<> onThere); // false: not with a trolley
	void Leave(Action<> onGone);
	bool IsServing() const { return ofPlayer.Get() == this; }
	bool IsGliding() const { return isGliding; }
	static bool IsPlayerAt(Vec3 place); // false while he serves: then his body is in nobody's way

private:
	void Glide(const Pose& from, const Pose& to, float fromView, float toView, void (CounterCamera::*then)());
	void Arrive();
	void GiveBack();
	void Tap(Vec2 point);

	Pose place;
	float fieldOfView = 0;
	bool isGliding = false;
	Action<> whenDone;
};
