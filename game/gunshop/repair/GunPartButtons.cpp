/*
 * Handles the buttons through which spare parts are bought and fitted. A drag spawns a copy of the
 * part, OnEveryFrame moves it after the last pointer position, and OnDragEnd either hands the
 * part's record to the slot or lets the copy slide back. DraggedPartPosition serves all three
 * steps, so the preview and the drop use the same test. The copy is only for show: the player's
 * stock changes in GunPartChangeSlot::UpdateGunPart. The buttons for parts not owned and the
 * store's cards both buy through GunsRepairUI.
 */
#include "game/gunshop/repair/GunPartButtons.h"

#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/render/Camera.h"
#include "game/business/counter/CounterCamera.h"
#include "game/catalogue/ItemData.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/gunshop/repair/AssembleGun.h"
#include "game/gunshop/repair/GunPartChangeSlot.h"
#include "game/gunshop/repair/GunRepairFurniture.h"
#include "game/gunshop/repair/GunsRepairUI.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/language/ShowLocalized.h"

REGISTER(BuyedGunPartUI)
REGISTER(NotBuyedGunPartUI)
REGISTER(StoreItemUIGunPart)

static constexpr float slideBackSeconds = 0.25f, screenHeight = 720;

// ---- dragging a part

void BuyedGunPartUI::Show(Shared<PlayerGunPart> part, Ref<GunRepairFurniture> repairTable) {
	FindWidgets(*this);
	Object()->Activate();
	partData = part;
	table = repairTable;
	ShowLocalized(gunPartTypeTxt, ToText(GunPartType(part->gunPartType)));
	gunPartImg->Show(GameManager::instance->GetItem(part->Key())->itemSprite);
}

// Returns where the dragged part floats: a little above the finger, which would hide it. Sets `nearest` if the part or the finger is over
// its place on the gun.
Vec3 BuyedGunPartUI::DraggedPartPosition(Ref<GunPartChangeSlot>& nearest) const {
	Vec3 from, direction;
	// The first ray goes through the finger, the second above it; on a screen 1440 pixels high, 70
	// becomes 140. The raised ray has to be last, since the position below is computed from it.
	for (const float above : {0.f, screenOffsetYPixels * ScreenSize().y / screenHeight}) {
		table->tableCameraScript->Find<Camera>()->ScreenRay(currentPointerPos - Vec2{0, above}, from, direction);
		if (const Ref<AssembleGun> gun = table->gunNeedToRepair)
			for (const SpecificGunPart& part : gun->gun.gunsPart) {
				const Vec3 way = part.gunPartChangeSlot->circle->Position() - from;
				// Taking away the share of `way` along the ray leaves the distance between ring
				// and ray. With a ray straight down and a ring at {0.05, -1, 0} from its start,
				// 0.05 remains, which is within 0.09.
				if (part.gunPartChangeSlot->Accepts(GunPartType(partData->gunPartType)) && (way - direction * Dot(way, direction)).Length() < dropDetectRadius)
					nearest = part.gunPartChangeSlot;
			}
	}
	const float height = table->draggableArea->Position().y + dragHeight;
	// Follows the ray to the height at which parts float: from 2 down to 1.2 with direction.y at
	// -0.8 gives a factor of 1. The limit of -0.1 keeps a level or rising ray from dividing by
	// zero or pointing backwards.
	return from + direction * ((height - from.y) / std::min(direction.y, -0.1f));
}

void BuyedGunPartUI::OnDragBegin(const Pointer& pointer) {
	// A second drag that begins while a part is held is ignored, or the first copy would be lost
	// without being destroyed.
	if (draggableInstance)
		return;
	currentPointerPos = pointer.position;
	Ref<GunPartChangeSlot> slot;
	// The start is kept, because a part dropped elsewhere slides back to it.
	start = DraggedPartPosition(slot);
	draggableInstance = Spawn(GameManager::instance->GetItem(partData->Key())->itemPrefab, start, table->gunPlacerPoint->Rotation());
	draggableInstance->Activate();
	SoundController::instance->OnPlayInteractionSound({"pick_up"});
	HighlightCorrectGunSpot(true);
}

void BuyedGunPartUI::OnDrag(const Pointer& pointer) {
	currentPointerPos = pointer.position;
}

void BuyedGunPartUI::OnEveryFrame() {
	if (!draggableInstance)
		return;
	Ref<GunPartChangeSlot> slot;
	Vec3 target = DraggedPartPosition(slot);
	if (slot)
		target = slot->Object()->Position();
	// The preview changes only when the part enters or leaves a slot, not in each frame.
	if (slot != slotBelow) {
		IfThere(slotBelow)->Preview(false);
		IfThere(slot)->Preview(true);
		slotBelow = slot;
	}
	// Covers a share of the remaining way: at 60 frames per second about 16/60, or 27 percent. The
	// limit of 1 stops a long frame from overshooting the target.
	draggableInstance->SetPosition(Lerp(draggableInstance->Position(), target, std::min(1.f, FrameTime() * dragFollowSmoothing)));
}

void BuyedGunPartUI::OnDragEnd(const Pointer& pointer) {
	// Clearing the member first stops OnEveryFrame from pulling the part along while it slides
	// back, and lets a new drag begin.
	const Ref<SceneObject> part = std::exchange(draggableInstance, none);
	if (!part)
		return;
	currentPointerPos = pointer.position;
	LeaveSlot();
	Ref<GunPartChangeSlot> slot;
	// The slot is looked up again at the point of release, which may differ from where the last
	// frame saw the pointer.
	DraggedPartPosition(slot);
	if (slot) {
		part->Deactivate(); // or it would be drawn once more, over the one in the toy
		Destroy(part);
		slot->UpdateGunPart(partData);
	} else {
		MoveTo(part, start, slideBackSeconds).With(Ease::InCubic);
		Destroy(part, slideBackSeconds);
	}
}

// A tap fits the part only where the old one is still broken. To swap a part that is already
// whole, the player has to drag.
void BuyedGunPartUI::OnPointerClick(const Pointer&) {
	if (const Ref<AssembleGun> gun = table->gunNeedToRepair)
		for (const SpecificGunPart& part : gun->gun.gunsPart)
			if (const Ref<GunPartChangeSlot> slot = part.gunPartChangeSlot; slot->Accepts(GunPartType(partData->gunPartType)) && !slot->IsOccupied()) {
				slot->UpdateGunPart(partData);
				return;
			}
}

void BuyedGunPartUI::OnDisabled() {
	if (!draggableInstance)
		return;
	// A button hidden in the middle of a drag drops its copy here; otherwise the copy would keep
	// floating and the broken part stay hidden.
	Destroy(std::exchange(draggableInstance, none));
	LeaveSlot();
}

void BuyedGunPartUI::LeaveSlot() {
	// Preview(false) shows the old part again but leaves the ring red, so the highlight has to be
	// reset after it.
	IfThere(std::exchange(slotBelow, none))->Preview(false);
	HighlightCorrectGunSpot(false);
}

void BuyedGunPartUI::HighlightCorrectGunSpot(bool enable) {
	if (const Ref<AssembleGun> gun = table->gunNeedToRepair)
		for (const SpecificGunPart& part : gun->gun.gunsPart)
			if (int(part.partType) == partData->gunPartType)
				part.gunPartChangeSlot->Highlight(enable);
}

// ---- parts that the player lacks

static std::string PriceOf(const ItemData& part) {
	return part.itemPrice > 0 ? ToText(part.itemPrice) : "Free";
}

void NotBuyedGunPartUI::Show(Ref<ItemData> part) {
	FindWidgets(*this);
	Object()->Activate();
	parentsData = part;
	ShowLocalized(gunPartTypeTxt, ToText(GunPartType(part->gunPartType)));
	ShowLocalized(priceTxt, PriceOf(*part));
	gunPartImg->Show(part->itemSprite);
}

void NotBuyedGunPartUI::Buy() {
	GunsRepairUI::instance->DirectAddIntoPlayerInventory(parentsData);
}

// ---- the store's cards of parts

static Ref<ItemData> PartOf(const Ref<ItemDatabase>& entry) {
	return entry->Object()->Find<ItemData>();
}

void StoreItemUIGunPart::OnInitSpecific() {
	ShowLocalized(itemPrice, PriceOf(*PartOf(itemData)));
	ShowLocalized(totalPrice, PriceOf(*PartOf(itemData)));
}

void StoreItemUIGunPart::UpdateItemUI() {
	// The base class updates the card first, so that the label "Take" is written last and stays.
	StoreItemUIBase::UpdateItemUI();
	ShowLocalized(addToCartButton->Child("label")->Find<Label>(), "Take");
}

void StoreItemUIGunPart::OnAddToCartBtnPress() {
	// The tutorial knows the button by its place in the store: category 3, subcategory 1 and index
	// 0 give "3_1_0".
	GameTutorialManager::instance->OnActionBtnPressed(Format("{0}_{1}_{2}", itemData->mainCatID, itemData->subCatId, indexInParentList));
	GunsRepairUI::instance->DirectAddIntoPlayerInventory(PartOf(itemData));
}
