#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

// Something or somebody in the world with an offer. Its panel lies below what the player looks at, while he looks and has
// nothing else in hand, or when he taps the thing. Once refused, it stays away until he looks anew.
class OfferOnLook : public Behaviour, public InteractableObjects {
public:
	void OnHoverItems() override;
	void OnInteract() override;
	void TurnOffOutline() override;
	static bool IsAnyShown() { return last && last->IsShown(); }

protected:
	virtual std::string Name() const = 0;
	virtual Ref<SceneObject> Panel() const = 0; // several may share it
	virtual void FillPanel() = 0; // and shows it
	virtual bool IsThere() const { return true; }

private:
	static inline Ref<OfferOnLook> last; // whose panel it is
	bool IsShown() const { return last.Get() == this && Panel()->IsActive(); }
	void Open();
	void Close();
	Routine StayOpen(); // until he refuses or walks on

	bool isOffered = false; // since the player looks at it
	bool isTapped = false;
};
