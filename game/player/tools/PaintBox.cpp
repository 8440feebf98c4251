/*
 * Decides what a tap on a can does: with no tool in the hand it is handled like other placeable
 * items, with an empty brush it loads the paint, and otherwise the player just gets a message.
 */
#include "game/player/tools/PaintBox.h"

#include "engine/core/Register.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/tools/PaintBrushTool.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/Hud.h"

REGISTER(PaintBox)

MaterialName PaintBox::PaintOf(const ItemKey& can) {
	// A negative item number, a missing entry or a prefab without a PaintBox all end in an empty
	// material name.
	const Ref<ItemDatabase> entry = can.item < 0 ? none : GameManager::instance->GetItem(can);
	const Ref<PaintBox> box = entry && entry->itemPrefab ? entry->itemPrefab->Find<PaintBox>() : none;
	return box ? box->paintMaterial : MaterialName();
}

void PaintBox::OnHoverItems() {
	OfferTap(Object(), itemName, HoverInstructionType::Unknown);
}

void PaintBox::OnInteract() {
	const Ref<SceneObject> tool = GameController::instance->currentPickedTool;
	const Ref<PaintBrushTool> brush = PaintBrushTool::Held();
	if (!tool) {
		PlacableItem::OnInteract();
	} else if (!brush) {
		Say(tool->name + " is already picked");
	} else if (brush->paintCount > 0) {
		Say("Use Existing Paint");
	} else {
		// The brush takes the paint and its catalogue key before the can is destroyed; PaintOf()
		// finds the material again from that key.
		brush->SetPaintProperties(paintMaterial, paintCount, mainCat, SubCatId, itemId);
		PlayerInteraction::instance->UpdateCurrentInteractingObj(); // a tap on a can only dips the brush, and so does a double tap
		RemoveItemFromSavingList();
		Destroy(Object());
	}
}
