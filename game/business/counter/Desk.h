#pragma once
#include "game/business/counter/CounterCamera.h"
#include "game/player/interaction/InteractableObjects.h"

// A counter at which the player serves: a tap leads him behind it, and its worker steps aside meanwhile. Businesses derive what is done
// there: the reception gives out rooms, a Till takes money.
class Desk : public Behaviour, public InteractableObjects {
public:
	Ref<CounterCamera> FIELD(counterCamScript);

	void OnHoverItems() override;
	void OnInteract() override;

	virtual bool IsUnlocked() const;
	void PlayerEntersCounter();
	void OPERATION(PlayerLeavesCounter)(); // also called by leave buttons and the Escape key

protected:
	virtual std::string WhatLessonsForbid() const { return ""; } // "Follow Tutorial Instructions!"; "": the player may serve here
	virtual bool CanPlayerLeave() { return true; } // if false, tells the player why
	virtual void OnPlayerEntering() {} // called when the view begins to glide behind the counter
	virtual void OnPlayerEntered() {}
	virtual void OnPlayerLeaving() {}
	virtual void OnPlayerLeft() {}

private:
	void FinishEntering();
	void FinishLeaving();
};
