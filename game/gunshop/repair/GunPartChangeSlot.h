#pragma once
#include "engine/core/Behaviour.h"
#include "game/gunshop/repair/GunRepairOrder.h"

class AssembleGun;
class Panel;

// The place of one part on a gun, with a ring around it while it is being repaired: white, red where the dragged part
// belongs, green when it is there or repaired. The broken part makes room for one that is held over it.
class GunPartChangeSlot : public Behaviour {
public:
	Ref<SceneObject> FIELD(circle);
	Ref<Panel> FIELD(ring);

	Ref<AssembleGun> gunRef;
	GunPartType partType{};
	Ref<SceneObject> partObj;                          // what sits here
	Shared<GunPartSaveableData> gunPartSaveableData; // none: this part is whole

	void Show(Ref<SceneObject> part); // a copy of it
	bool Accepts(GunPartType type) const { return gunPartSaveableData && partType == type; }
	bool IsOccupied() const { return !gunPartSaveableData || !gunPartSaveableData->IsBroken(); }
	void UpdateGunPart(Shared<PlayerGunPart> part);
	void Highlight(bool enable);
	void Preview(bool isPartHere);
	void ShowCircle(bool show);
};
