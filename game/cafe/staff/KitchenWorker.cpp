/*
 * Holds the steps from which kitchen routines are built: walking, picking up and ending work. A
 * carried tray hangs under trayPickupPoint, where OnDutyEnded finds it.
 */
#include "game/cafe/staff/KitchenWorker.h"

#include "engine/core/Register.h"
#include "game/business/Places.h"
#include "game/player/items/ItemPickandPlace.h"

REGISTER(KitchenWorker)

static constexpr float reach = 0.3f, pickUpSeconds = 0.6f;

// The machine may be moved meanwhile.
Routine KitchenWorker::WalkToPlace(Ref<SceneObject> point, Work way) {
	Animate(way);
	// The position is read again for every step, which follows a moved machine. Arrival counts
	// within 0.3, so the lines below close the rest.
	while (!WalkUpTo(point->Position(), reach))
		Await(NextFrame());
	Object()->SetPosition(point->Position());
	Object()->SetRotation(point->Rotation());
}

Routine KitchenWorker::PickUp(Ref<ItemPickandPlace> tray) {
	Animate(PicksUp);
	KeepStill(tray->Object());
	PutInto(tray->Object(), trayPickupPoint);
	Await(Seconds(pickUpSeconds));
}

void KitchenWorker::EndWork() {
	reserved.ReleaseAll();
	GoToWork();
}

void KitchenWorker::OnDutyEnded() {
	StopRoutines();
	if (const Ref<ItemPickandPlace> tray = trayPickupPoint->FindBelow<ItemPickandPlace>()) {
		tray->Object()->PutUnder(none);
		tray->ResetObject();
	}
}
