#pragma once
#include "game/business/counter/CounterCamera.h"
#include "game/player/interaction/InteractableObjects.h"

// Where the player serves: a tap leads him behind it, and whoever works there steps aside meanwhile. A business says what is
// done at its desk: the reception gives out rooms, a Till takes money.
class Desk : public Behaviour, public InteractableObjects {
public:
	Ref<CounterCamera> FIELD(counterCamScript);

	void OnHoverItems() override;
	void OnInteract() override;

	virtual bool IsUnlocked() const { return true; }
	void PlayerEntersCounter();
	void OPERATION(PlayerLeavesCounter)(); // any leave button and the Escape key call the one at which he is

protected:
	virtual std::string WhatLessonsForbid() const { return ""; } // why he may not serve here yet
	virtual bool MayLeave() { return true; } // says itself why not
	virtual void OnPlayerComes() {}          // his first step there
	virtual void OnPlayerThere() {}
	virtual void OnPlayerLeaves() {}
	virtual void OnPlayerGone() {}

private:
	void Arrive();
	void Depart();
};
