#pragma once
#include "engine/core/Ref.h"

// A thing or a person that the player can look at and tap.
class InteractableObjects {
public:
	virtual ~InteractableObjects() = default;
	virtual void OnHoverItems() = 0; // called in every frame while the player looks at it; fills lookOffer
	virtual void OnInteract() = 0;
	virtual void TurnOffOutline() {} // called when the player looks away; outlines in lookOffer end by themselves
	virtual bool NeedsAim() const { return false; } // true: a tap uses what is under the crosshair, not what the finger touches
	virtual bool IsCostly() const { return false; } // true: a tap pays, sells or starts an ad, so it has to hit the thing exactly
};
