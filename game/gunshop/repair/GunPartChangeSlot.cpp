/*
 * Shows one part of a gun and exchanges it for a spare one. UpdateGunPart changes the record and
 * the player's box first, then the model, and finally lets the gun check whether it is whole.
 * Highlight and Preview only change what is seen.
 */
#include "game/gunshop/repair/GunPartChangeSlot.h"

#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/ui/Widgets.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/gunshop/repair/AssembleGun.h"
#include "game/gunshop/repair/GunsManager.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameManager.h"

REGISTER(GunPartChangeSlot)

static constexpr Colour white{1, 1, 1}, red{0.85f, 0.25f, 0.18f}, green{0.47f, 0.8f, 0.3f};
static constexpr float snapSeconds = 0.18f, snapSize = 1.25f;

void GunPartChangeSlot::Show(Ref<SceneObject> part) {
	Destroy(partObj);
	partObj = Spawn(part, Object());
	partObj->Activate();
	partObj->SetLocalPosition({});
	partObj->SetLocalRotation({});
}

// Fits a spare part. An unbroken part that was here goes back into the player's box.
void GunPartChangeSlot::UpdateGunPart(Shared<PlayerGunPart> part) {
	const Ref<GunsManager> guns = GunsManager::instance;
	const Shared<GunPartSaveableData> place = gunPartSaveableData;
	// The old key has to be read before SetKey overwrites it. A broken part is simply lost.
	if (!place->IsBroken())
		guns->AddInPlayerGunPart(gunRef->gun.gunType, partType, place->Key());
	place->SetKey(part->Key());
	place->strength = 1;
	guns->RemoveFromPlayerGunPart(part);
	gunRef->MoveToRepairedParts(place);

	Show(GameManager::instance->GetItem(part->Key())->itemPrefab);
	partObj->SetLocalScale(Vec3::All(snapSize));
	ScaleTo(partObj, {1, 1, 1}, snapSeconds).With(Ease::OutBack);
	SoundController::instance->OnPlayInteractionSound({"part_fit"});
	Highlight(false);
	gunRef->CheckRepairDamagePartsTaskIsComplete(true);
}

void GunPartChangeSlot::Highlight(bool enable) {
	// Being occupied outweighs `enable`, so a fitted part stays green even during a drag.
	ring->rimColour = IsOccupied() ? green : enable ? red : white;
}

void GunPartChangeSlot::Preview(bool isPartHere) {
	partObj->Activate(!isPartHere);
	ring->rimColour = isPartHere ? green : red;
}

void GunPartChangeSlot::ShowCircle(bool show) {
	// A part that wasn't broken has no record and gets no ring.
	circle->Activate(show && gunPartSaveableData);
	Highlight(false);
}
