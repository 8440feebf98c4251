#pragma once

// What the player can look at and tap.
class InteractableObjects {
public:
	virtual ~InteractableObjects() = default;
	virtual void OnHoverItems() = 0; // called in every frame while the player looks at it; fills lookOffer
	virtual void OnInteract() = 0;
	virtual void TurnOffOutline() {} // called when the player looks away; outlines in lookOffer end by themselves
	virtual bool NeedsAim() const { return false; } // a finger only says when, the crosshair says where
	virtual bool IsCostly() const { return false; } // a tap pays for it, or starts an ad: who just misses it doesn't mean it
};
