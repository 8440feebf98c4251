#pragma once
#include "engine/ui/Widgets.h"
#include "game/gunshop/repair/GunRepairOrder.h"
#include "game/logistics/store/StoreItemUIBase.h"

class GunPartChangeSlot;
class GunRepairFurniture;

// A part that the player drags from his box over the table. Near the place where it belongs it snaps to it; dropped
// anywhere else it slides back. Tapped, it finds its place by itself.
class BuyedGunPartUI : public Behaviour, public PointerListener {
public:
	Ref<Label> FIELD(gunPartTypeTxt);
	Ref<Image> FIELD(gunPartImg);
	float FIELD(dragHeight) = 0.2f;        // above the mat
	float FIELD(screenOffsetYPixels) = 70; // above the finger, at a height of 720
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
	Vec3 PointBelowFinger(Ref<GunPartChangeSlot>& slot) const; // and the place that is near it
	void HighlightCorrectGunSpot(bool enable);
	void LeaveSlot();

	Ref<GunRepairFurniture> table;
	Ref<GunPartChangeSlot> slotBelow; // where the dragged part would go
	Vec2 currentPointerPos;
	Vec3 start;
};

// Stands for a part that isn't in the box. A tap gets it.
class NotBuyedGunPartUI : public Behaviour {
public:
	Ref<Label> FIELD(gunPartTypeTxt);
	Ref<Image> FIELD(gunPartImg);
	Ref<Label> FIELD(priceTxt);

	Ref<ItemData> parentsData;

	void Show(Ref<ItemData> part);
	void OPERATION(Buy)();
};

// A part in the store: it goes straight into the player's box.
class StoreItemUIGunPart : public StoreItemUIBase {
public:
	void OnInitSpecific() override;
	void UpdateItemUI() override;
	void OnAddToCartBtnPress() override;
};
