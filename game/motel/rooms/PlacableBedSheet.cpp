#include "game/motel/rooms/PlacableBedSheet.h"

#include "engine/core/Register.h"
#include "engine/physics/Physics.h"
#include "engine/render/Model.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/items/ItemPlace.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/player/items/PlacedItem.h"
#include "game/player/items/TriggerArea.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/Report.h"
#include "game/ui/Hud.h"

REGISTER(PlacableBedSheet)
REGISTER(Bed)

static constexpr Vec3 topOfBed = {0.4f, 0.2f, 0.4f}, aboutBed = {0.8f, 0.8f, 0.8f};

bool PlacableBedSheet::LiesOn(Ref<ObjectPlacingPoint> bed) {
	for (const Ref<Collider>& collider : FindCollidersInBox(bed->placingPoint->Position(), topOfBed, {}))
		if (const Ref<PlacableBedSheet> sheet = collider->Object()->FindAbove<PlacableBedSheet>(); sheet && !sheet->isObjectInteracting)
			return true;
	return false;
}

// Shows the bedding spread or folded. The record keeps the bed's width, since after a restart the bedding may be loaded before the bed.
void PlacableBedSheet::Spread(bool isSpread) {
	float& width = itemsSavingProps->itemScale.x; // 0: it lies on no bed
	if (bed || !isSpread)
		width = bed ? bed->placingPoint->LocalScale().x : 0;
	const bool isSmall = width > 0 && width < 1;
	placedBedSheet->Activate(isSpread && !isSmall);
	placedOnSmallBed->Activate(isSpread && isSmall);
	Find<Model>()->Enable(!isSpread);
}

// Returns a bed as the place, also when the player looks at the floor beside it or at the wall behind it.
std::vector<PlacementRayHitData> PlacableBedSheet::FindPlace() const {
	std::vector<PlacementRayHitData> hits = PlacableItem::FindPlace();
	if (hits.empty())
		return hits;
	for (const Ref<Collider>& collider : FindCollidersInBox(hits[0].hitPoint, aboutBed, {}))
		if (const Ref<ObjectPlacingPoint> near = collider->Object()->FindAbove<ObjectPlacingPoint>(); near && !LiesOn(near) && ItemPlaceAt(near->Object()->Position(), {}) == ItemPlaceAt(hits[0].hitPoint, {}))
			return {{hits[0].hitPoint, collider}};
	return hits;
}

// Returns the place on the bed at which the player looks, unless bedding lies there. The preview shows how it will lie.
std::optional<Pose> PlacableBedSheet::FindHolder(const std::vector<PlacementRayHitData>& hits) {
	bed = hits.empty() ? none : hits[0].hitCollider->Object()->FindAbove<ObjectPlacingPoint>();
	if (bed && LiesOn(bed))
		bed = none;
	Spread(bool(bed));
	if (!bed)
		return {};
	invalidTriggeredColliders.clear(); // touching the bed doesn't make the place invalid
	return bed->placingPoint->WorldPose();
}

void PlacableBedSheet::OnPlaceItemDynamically() {
	PlacableItem::OnPlaceItemDynamically();
	if (isObjectInteracting)
		return;
	EnableOwnColliders(true); // also while the bedding pops up, since LiesOn() must find it: nobody may take the bed from under it
	if (place)
		Report(Format("ItmPlcd_{0}_{1}_{2}_{3}", itemsSavingProps->placedAreaId, itemsSavingProps->mainCatId, itemsSavingProps->subCatId, itemsSavingProps->itemId));
}

// Joins the room only if the bedding lies on a bed. After a restart, the record tells that, since the bed may be loaded later.
void PlacableBedSheet::JoinPlace() {
	const bool wasOnBed = itemsSavingProps->placedAreaId >= 0 || itemsSavingProps->itemScale.x > 0;
	if (!bed && !wasOnBed)
		return;
	PlacableItem::JoinPlace();
	if (place)
		itemsSavingProps->placedAreaId = place.As<TriggerArea>()->areaId;
	Spread(true);
}

void PlacableBedSheet::ThrowPickedObjects() {
	Spread(false);
	bed = none;
	PlacableItem::ThrowPickedObjects();
}

void Bed::OnInteract() {
	if (PlacableBedSheet::LiesOn(Find<ObjectPlacingPoint>()))
		Say("Take The Bedding First");
	else
		PlacableItem::OnInteract();
}
