#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

class ItemPickandPlace;

// Lies over an item that was put down, so that it can be aimed at and taken back.
class PlacedItem : public Behaviour, public InteractableObjects {
public:
	Ref<ItemPickandPlace> FIELD(placingItem);
	void OnHoverItems() override;
	void OnInteract() override;
};

// A collider that stands in for the interactable thing on another object.
class PickableDetecter : public Behaviour, public InteractableObjects {
public:
	Ref<SceneObject> FIELD(detecterContaniningItem);
	void OnHoverItems() override;
	void OnInteract() override;
	void TurnOffOutline() override;

private:
	Ref<InteractableObjects> Target() const;
};

// Marks the exact place where an item stands on a surface.
class ObjectPlacingPoint : public Behaviour {
public:
	Ref<SceneObject> FIELD(placingPoint);
};
