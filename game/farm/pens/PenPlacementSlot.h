#pragma once
#include "engine/core/Behaviour.h"

class AnimalPen;
class Model;

enum class PenSlotType { Coop, Feed, Water };

// One place in a pen where a coop or a tank may stand.
class PenPlacementSlot : public Behaviour {
public:
	PenSlotType FIELD(slotType) = PenSlotType::Coop;
	Ref<SceneObject> FIELD(slotPosition);
	Ref<SceneObject> FIELD(highlightIndicator); // shown while the player carries furniture for this slot
	Ref<Model> FIELD(ghost);                    // the model that shows the carried furniture in this slot

	int slotId = 0; // the slot's index in the pen's list
	Ref<AnimalPen> owningPen;
	bool isOccupied = false;
	Ref<SceneObject> placedObject;
	int placedObjectUniqueId = -1;

	void ShowHighlight(bool show);
	void OnOccupySlot(Ref<SceneObject> object, int uniqueId);
	void OnSavedOccupySlot(Ref<SceneObject> object, int uniqueId);
	void OnFreeSlot();
};
