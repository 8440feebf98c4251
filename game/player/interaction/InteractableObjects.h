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
	virtual Ref<InteractableObjects> Whole() const { return none; } // returns what a tap on this part buys or sells, such as the rack of a shelf; none: itself
};
