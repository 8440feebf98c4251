#pragma once
#include "engine/ui/Widgets.h"
#include "game/gunshop/repair/GunRepairOrder.h"
#include "game/logistics/store/StoreItemUIBase.h"

class GunPartChangeSlot;
class GunRepairFurniture;

// The button of a spare part. The player drags the part over the table: near its place on the gun it snaps in, dropped elsewhere it
// slides back. A tap puts it into its place, too.
class BuyedGunPartUI : public Behaviour, public PointerListener {
public:
	Ref<Label> FIELD(gunPartTypeTxt);
	Ref<Image> FIELD(gunPartImg);
	float FIELD(dragHeight) = 0.2f;        // metres above the mat
	float FIELD(screenOffsetYPixels) = 70; // the part's distance above the finger, on a screen 720 pixels high
	float FIELD(dropDetectRadius) = 0.09f;
	float FIELD(dragFollowSmoothing) = 16;

	Shared<PlayerGunPart> partData;
	Ref<SceneObject> draggableInstance;

	void Show(Shared<PlayerGunPart> part, Ref<GunRepairFurniture> table);
	void OnEveryFrame() override;
	void OnDisabled() override;
	void OnDragBegin(const Pointer& pointer) override;
	void OnDrag(const Pointer& pointer) override;
	void OnDragEnd(const Pointer& pointer) override;
	void OnPointerClick(const Pointer& pointer) override;

private:
	Vec3 DraggedPartPosition(Ref<GunPartChangeSlot>& slot) const; // returns where the dragged part floats, and sets `slot` to the place near it
	void HighlightCorrectGunSpot(bool enable);
	void LeaveSlot();

	Ref<GunRepairFurniture> table;
	Ref<GunPartChangeSlot> slotBelow; // where the dragged part would go
	Vec2 currentPointerPos;
	Vec3 start;
};

// The button of a part that the player doesn't have. A tap buys it.
class NotBuyedGunPartUI : public Behaviour {
public:
	Ref<Label> FIELD(gunPartTypeTxt);
	Ref<Image> FIELD(gunPartImg);
	Ref<Label> FIELD(priceTxt);

	Ref<ItemData> parentsData;

	void Show(Ref<ItemData> part);
	void OPERATION(Buy)();
};

// The store's card of a spare part. Its button puts the part into the player's box at once, without an order.
class StoreItemUIGunPart : public StoreItemUIBase {
public:
	void OnInitSpecific() override;
	void UpdateItemUI() override;
	void OnAddToCartBtnPress() override;
};
