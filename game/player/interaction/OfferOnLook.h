#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

// A thing or a person in the world with an offer on a panel. The panel opens when the player looks there with free hands, or taps, and closes
// when he looks away. After the player has closed it, it opens by itself only when he looks there anew.
class OfferOnLook : public Behaviour, public InteractableObjects {
public:
	void OnDisabled() override;
	void OnHoverItems() override;
	void OnInteract() override;
	void TurnOffOutline() override;
	static bool IsAnyShown() { return last && last->IsShown(); }
	static inline Ref<SceneObject> unaskedPanel; // panel of the last offer that came by itself, such as one of the shop

protected:
	virtual std::string Name() const = 0;
	virtual Ref<SceneObject> Panel() const = 0; // returns the panel that shows the offer; several offers may share one
	virtual void FillPanel() = 0; // fills the panel with this offer, and shows it
	virtual bool IsThere() const { return true; }

private:
	static inline Ref<OfferOnLook> last; // the offer that opened its panel last
	bool IsShown() const { return last.Get() == this && Panel()->IsActive(); }
	void Open();
	void Close();
	Routine StayOpen(); // keeps the panel open until the player closes it, walks or begins to work

	bool isOffered = false; // the panel has opened since the player began to look here
	bool isTapped = false;  // the panel stays although the player looks away
};
