#pragma once
#include "engine/core/Behaviour.h"
#include "engine/ui/Widgets.h"

// The touch layer over the view of the world: a short tap interacts, a steady press picks up, and the
// first swipe ends the tutorial's first step.
class EnvInteract : public Behaviour, public PointerListener {
public:
	static inline Ref<EnvInteract> instance;

	float FIELD(holdTimeToPick) = 1;
	float FIELD(minHoldToStartPickup) = 0.15f;

	float tapTimer = 0, firstSwipeTimer = 0;
	int tapPointerId = -1;
	Vec2 m_StartPos, currentPosition;
	bool pickUpTimerStarted = false, isPlayerInstructed = false, firstSwiped = false, actionBtnHoldStarted = false;
	bool paintsOn = false, hasPicked = false; // by holding; they stay until the next touch

	void OnCreated() override;
	void OnEveryFrame() override;
	void OnPointerDown(const Pointer& pointer) override;
	void OnDrag(const Pointer& pointer) override;
	void OnPointerUp(const Pointer& pointer) override;

	void OPERATION(OnActionBtnDown)();
	void OPERATION(OnActionBtnUp)();
	bool IsActionBtnInteractedOnly() const { return !paintsOn && !hasPicked; }
	void OnInGameAd();
	bool IsFingerResting() const; // it means what it touches, and turns nobody
	std::string CheckToPickItem() const; // why not, or ""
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
