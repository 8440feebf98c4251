#include "game/farm/pens/PenFurniture.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavObstacle.h"
#include "game/farm/hub/FarmManager.h"
#include "game/farm/pens/AnimalPen.h"
#include "game/farm/pens/PensManager.h"
#include "game/logistics/catalogue/GoodsItemData.h"

REGISTER(PenFurniture)

void PenFurniture::OnPickItem() {}
void PenFurniture::ThrowPickedObjects() {}
void PenFurniture::OnPlaceItemDynamically() {}
void PenFurniture::OnSellItem() {}
void PenFurniture::SellItem() {}
void PenFurniture::TurnOffOutline() {}
void PenFurniture::OnNewSpawnItem() {}
void PenFurniture::OnSpawnSavedItem(Vec3) {}

void PenFurniture::OnSpawnSavedItem(Ref<AnimalPen> pen, Shared<ContainerSlotSaveData> record, Ref<PenPlacementSlot> slot) {
	slotData = record;
	if (record->penId == -1)
		return;
	owningPen = pen;
	penSlot = slot;
	IfThere(slot)->OnSavedOccupySlot(Object(), record->uniqueId);
}

void PenFurniture::AssignToPen(Ref<AnimalPen> pen, Shared<ContainerSlotSaveData> record) {
	owningPen = pen;
	slotData = record;
}

bool PenFurniture::IsTappedAgain() {
	if (isClicked)
		return true;
	isClicked = true;
	CallAfter(1, &PenFurniture::ReleaseClick);
	return false;
}
