#pragma once
#include "engine/core/Behaviour.h"
#include "engine/ui/Widgets.h"

// Turns touches of the view, and presses of the action button, into actions: a short tap uses a thing, a steady press takes it. The first swipe ends
// the first step of the lessons.
class EnvInteract : public Behaviour, public PointerListener {
public:
	static inline Ref<EnvInteract> instance;

	float FIELD(holdTimeToPick) = 1;
	float FIELD(minHoldToStartPickup) = 0.15f;

	float tapTimer = 0, firstSwipeTimer = 0;
	int tapPointerId = -1;
	Vec2 m_StartPos, currentPosition;
	bool pickUpTimerStarted = false, isPlayerInstructed = false, firstSwiped = false, actionBtnHoldStarted = false;
	bool paintsOn = false, hasPicked = false; // what the last long press did; both stay until the next touch

	void OnCreated() override;
	void OnEveryFrame() override;
	void OnPointerDown(const Pointer& pointer) override;
	void OnDrag(const Pointer& pointer) override;
	void OnPointerUp(const Pointer& pointer) override;

	void OPERATION(OnActionBtnDown)();
	void OPERATION(OnActionBtnUp)();
	bool IsActionBtnInteractedOnly() const { return !paintsOn && !hasPicked; }
	void OnInGameAd();
	bool IsFingerResting() const; // returns whether a finger rests: then it targets what it touches, and doesn't turn the view
	std::string CheckToPickItem() const; // returns why the player can't take what he looks at; "": he can
	void EnablePickupBarUI(bool enable);

private:
	void EndHold();
	void StepTouch();
	void StepHold();
	void StepPainting();
	void CheckFirstSwipe();
	void PickAimedAt();

	float secondsSinceMove = 0;
};
