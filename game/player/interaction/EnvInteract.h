#pragma once
#include "engine/core/Behaviour.h"
#include "engine/ui/Widgets.h"

// Turns presses of the view and of the action button into actions: a short tap uses a thing, a steady press picks it up, paints or sprays.
// Only one press counts at a time. Other fingers on the view only look around meanwhile, and any button ends the press of a finger.
// The first swipe ends the first step of the lessons.
class EnvInteract : public Behaviour, public PointerListener {
public:
	static inline Ref<EnvInteract> instance;
	static constexpr int nobody = -1, actionButton = -2; // values of tapPointerId besides the numbers of fingers

	float FIELD(holdTimeToPick) = 1;
	float FIELD(minHoldToStartPickup) = 0.15f;

	int tapPointerId = nobody; // the finger that presses the view, or actionButton
	Vec2 m_StartPos;           // pixels; where the finger landed
	float tapTimer = 0;        // seconds since the press began
	float pickUpTimer = 0;     // seconds that fill the pick-up bar; 0: it is hidden
	float firstSwipeTimer = 0;
	bool firstSwiped = false;

	void OnCreated() override;
	void OnEveryFrame() override;
	void OnDisabled() override { OnInGameAd(); }
	void OnPointerDown(const Pointer& pointer) override;
	void OnDrag(const Pointer& pointer) override;
	void OnPointerUp(const Pointer& pointer) override;

	void OPERATION(OnActionBtnDown)();
	void OPERATION(OnActionBtnUp)();
	bool IsActionBtnInteractedOnly() const { return stage == Stage::Open; } // returns whether the last press has done nothing yet
	bool IsFingerResting() const { return tapPointerId >= 0 && stage == Stage::Open; }
	void OnInGameAd(); // ends the press without a tap
	void EndTouch();   // the same, but leaves a press of the action button alone
	std::string CheckToPickItem() const; // returns why the player can't take what he looks at; "": he can
	void EnablePickupBarUI(bool enable);

private:
	enum class Stage {
		Open,     // it may still become anything
		Painting, // it paints or sprays until it ends
		Spent     // it begins nothing more, and its end does nothing
	};

	void OnButtonDown();
	void BeginPress(int presser, Vec2 place);
	void EndPress();
	void StepTool();
	void StepPickUp();
	void EndPickUp();
	void PickAimedAt();
	void CheckFirstSwipe();

	Stage stage = Stage::Open;
	// Remembers what the player carried, and whether a tool worked by itself, before the player's last tap. A double tap counts as one tap.
	std::pair<Ref<SceneObject>, bool> handsBefore;
	float secondsSinceMove = 0;
};
