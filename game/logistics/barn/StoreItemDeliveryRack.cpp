#include "game/logistics/barn/StoreItemDeliveryRack.h"

#include "engine/core/Register.h"

REGISTER(StoreItemDeliveryRack)

void StoreItemDeliveryRack::OnHoverItems() { DeliveryRack::OnHoverItems(); }
void StoreItemDeliveryRack::OnInteract() { DeliveryRack::OnInteract(); }
void StoreItemDeliveryRack::OnStockerSpawnItem() {}
void StoreItemDeliveryRack::ThrowPickedObjects() { DeliveryRack::ThrowPickedObjects(); }
void StoreItemDeliveryRack::SellItem() {}
void StoreItemDeliveryRack::PlaceItemsInRack(Ref<SceneObject>, int) {}
void StoreItemDeliveryRack::OnStockerOccupyObject() {}
void StoreItemDeliveryRack::OnStockerFreeObject() {}
void StoreItemDeliveryRack::OnStartPlacingObject(Ref<SceneObject>, int) {}
int StoreItemDeliveryRack::GetObjectsCount() { return productsContaienr->ChildCount(); }
