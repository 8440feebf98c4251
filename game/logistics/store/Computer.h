#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

// Opens the computer's screen on its home page.
class Computer : public Behaviour, public InteractableObjects {
public:
	void OnHoverItems() override;
	void OnInteract() override;
};

// The farm's computer. Opens the store, once the lessons allow it.
class FarmComputer : public Behaviour, public InteractableObjects {
public:
	bool isClicked = false; // true for a moment after a tap
	void OnHoverItems() override;
	void OnInteract() override;

private:
	void ForgetClick() { isClicked = false; }
};
