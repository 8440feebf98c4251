#include "game/farm/market/CustomerEggCrateRack.h"

#include "engine/core/Register.h"
#include "game/farm/market/CustomerRackShelf.h"
#include "game/logistics/barn/IRackItem.h"
#include "game/farm/hub/FarmRecords.h"
#include "game/farm/market/ICustomerRackItem.h"
#include "game/logistics/catalogue/GoodsItemData.h"
#include "game/shell/app/GameManager.h"

REGISTER(CustomerEggCrateRack)

static bool IsEggCrate(Ref<SceneObject> item) {
	return item->Find<ICustomerRackItem>()->GetCustomerItemType() == CustomerItemType::EggCrate;
}

static bool IsFull(Ref<SceneObject> crate) {
	const Shared<RackItemSaveData> record = crate->Find<IRackItem>()->GetRackItemSaveData();
	const Ref<PackagingItemData> kind = GameManager::instance->GetItem(CategoryName(record->catId), record->subCatId, record->itemId).As<PackagingItemData>();
	return record->fillSize >= kind->storageCapacity;
}

// The two kinds of crates that a restocker knows.
bool CustomerEggCrateRack::CanStockerPlaceItem(CategoryName category, int subCategoryId) {
	return category == CategoryName::Packaging && (subCategoryId == 0 || subCategoryId == 1);
}

bool CustomerEggCrateRack::CanRackAcceptItemType(CustomerItemType type) {
	return customerAcceptItemTypes.empty() || (IsStanding() && CustomerRack::CanRackAcceptItemType(type));
}

std::string CustomerEggCrateRack::CanAcceptItemFromEmployee(Ref<SceneObject> item) {
	return !IsStanding() ? "Rack must be placed properly first" : !IsEggCrate(item) ? "This rack only accepts egg crates" : "";
}

std::string CustomerEggCrateRack::CanAcceptItem(Ref<SceneObject> item) {
	const std::string reason = CanAcceptItemFromEmployee(item);
	return reason.empty() && !IsFull(item) ? "Fill Egg Crate First" : reason;
}
