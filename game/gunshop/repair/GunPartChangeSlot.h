#pragma once
#include "engine/core/Behaviour.h"
#include "game/gunshop/repair/GunRepairOrder.h"

class AssembleGun;
class Panel;

// The place of one part on a gun, with a ring around it at the repair table: white; red while the player drags a part that belongs here;
// green when that part is over it, or fitted. The broken part is hidden while a new one is held over it.
class GunPartChangeSlot : public Behaviour {
public:
	Ref<SceneObject> FIELD(circle);
	Ref<Panel> FIELD(ring);

	Ref<AssembleGun> gunRef;
	GunPartType partType{};
	Ref<SceneObject> partObj;                          // the model of the part that is here, broken or whole
	Shared<GunPartSaveableData> gunPartSaveableData; // none: this part wasn't broken

	void Show(Ref<SceneObject> part); // puts a copy of this model here, in place of the old part
	bool Accepts(GunPartType type) const { return gunPartSaveableData && partType == type; }
	bool IsOccupied() const { return !gunPartSaveableData || !gunPartSaveableData->IsBroken(); }
	void UpdateGunPart(Shared<PlayerGunPart> part);
	void Highlight(bool enable);
	void Preview(bool isPartHere);
	void ShowCircle(bool show);
};
