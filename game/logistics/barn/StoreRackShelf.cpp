#include "game/logistics/barn/StoreRackShelf.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/logistics/barn/IRackItem.h"
#include "game/logistics/barn/StoreRack.h"

REGISTER(StoreRackShelf)

void StoreRackShelf::OnHoverItems() {}
void StoreRackShelf::OnInteract() {}
void StoreRackShelf::TurnOffOutline() {}
void StoreRackShelf::PickItem() {}
bool StoreRackShelf::CanPickItem() { return false; }
bool StoreRackShelf::IsPlacedRight() { return false; }
void StoreRackShelf::SellItem() {}
int StoreRackShelf::InitializeShelf(int, Ref<StoreRack>) { return 0; }
