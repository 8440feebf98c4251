#include "game/logistics/barn/StoreRack.h"

#include "engine/core/Register.h"
#include "game/logistics/barn/IRackItem.h"
#include "game/logistics/barn/StoreRackShelf.h"
#include "game/player/items/ItemSavingProps.h"

REGISTER(RackItemSaveData)
REGISTER(StoreRack)

void StoreRack::InitializeRack() {}
void StoreRack::OnSpawnInitialRack(Ref<SceneObject>) {}
bool StoreRack::IsStanding() const { return itemsSavingProps->isPlacedRight && !isObjectInteracting; }
int StoreRack::RackId() const { return itemsSavingProps->itemUniqueId; }
void StoreRack::OnHoverItems() {}
void StoreRack::OnInteract() {}
void StoreRack::TurnOffOutline() {}
void StoreRack::OnPickItem() {}
void StoreRack::OnNewSpawnItem() { BusinessFurniture::OnNewSpawnItem(); }
void StoreRack::OnSpawnSavedItem(Vec3 defaultPosition) { BusinessFurniture::OnSpawnSavedItem(defaultPosition); }
void StoreRack::SellItem() {}
bool StoreRack::SpawnItemToPlace(Shared<RackItemSaveData>, Ref<SceneObject>) { return false; }
void StoreRack::AddItemToRack(int, int, Ref<SceneObject>, Ref<ItemDatabase>) {}
void StoreRack::RemoveItemFromRack(int, int) {}
void StoreRack::OnPickItemFromShelf(int, int) {}
void StoreRack::ShowRackShelfsProducts(bool) {}
void StoreRack::ShowDummyProducts(bool) {}
bool StoreRack::CanStockerOccupyRack() { return IsStanding() && !isStockerOccupyRack && !isFillingRack; }
bool StoreRack::CanStockerPlaceItem(CategoryName, int) { return false; }
std::string StoreRack::WhyBusy() const { return ""; }
void StoreRack::OnJoin() {}
void StoreRack::OnLeave() {}
