/*
 * Empties a pack of goods onto a store rack, for the player and for restockers. Both ways meet in
 * PlaceItemsInRack, which marks the rack as being filled and starts Unload; the overrides
 * PieceFor, OnSpent and OnUnloaded add what is special to store goods. isStockerOccupyObject is
 * the claim of a restocker: while it is set, the player's taps and hints are held back.
 */
#include "game/logistics/barn/StoreItemDeliveryRack.h"

#include "engine/core/Register.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Model.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/logistics/barn/StoreRack.h"
#include "game/logistics/barn/StoreRackShelf.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/progression/tutorial/PlacingLessons.h"
#include "game/shell/Permissions.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/UIController.h"

REGISTER(StoreItemDeliveryRack)

static std::vector<Ref<StoreItemDeliveryRack>> packs; // those that are enabled

// Returns the live list itself, so a loop over it must not enable or disable packs: that changes
// the vector under the loop.
const std::vector<Ref<StoreItemDeliveryRack>>& StoreItemDeliveryRack::Awake() { return packs; }
void StoreItemDeliveryRack::OnEnabled() { packs.push_back(this); }
void StoreItemDeliveryRack::OnDisabled() { std::erase(packs, Ref<StoreItemDeliveryRack>(this)); }

// ---- the player

void StoreItemDeliveryRack::OnHoverItems() {
	if (!isStockerOccupyObject)
		DeliveryRack::OnHoverItems();
}

void StoreItemDeliveryRack::OnInteract() {
	// The permission is tested first, so a player in a lesson is sent back to it even if a
	// restocker has claimed the pack.
	if (!May(Permission::TakePacks))
		Say(followTutorial);
	else if (isStockerOccupyObject)
		Say("Restocker Will Pick This Item");
	else
		DeliveryRack::OnInteract();
}

void StoreItemDeliveryRack::TakeUp() {
	DeliveryRack::TakeUp();
	PlacingLessons::OnTaken(itemsSavingProps->Key());
}

void StoreItemDeliveryRack::OnNewSpawnItem() {
	DeliveryRack::OnNewSpawnItem();
	// A new pack needn't be in the player's hands. The throw button and the pick state apply only
	// to one that is.
	if (GameController::instance->currentPicketItem != Object())
		return;
	UIController::instance->EnableThrowBtn(true);
	UIController::instance->OnChangeInteraction(InteractType::Pick, true);
}

std::string StoreItemDeliveryRack::CheckForSellItem() const {
	return isStockerOccupyObject ? "Occupied By Stocker" : DeliveryRack::CheckForSellItem();
}

// Gives the pieces in the pack the look that they will have on the shelf, such as that of crates for ducks' eggs.
void StoreItemDeliveryRack::UpdateItemSavingData(Shared<ItemSavingProps> record) {
	DeliveryRack::UpdateItemSavingData(record);
	const Ref<SceneObject> unit = UnitOf(GameManager::instance->GetItem(record->Key()));
	const Ref<Model> look = unit ? unit->Find<Model>() : none;
	// Without a unit or a model to copy from, the pieces keep the look they have.
	if (!look)
		return;
	std::vector<Ref<Material>> materials;
	for (const MaterialName& material : look->materials)
		materials.push_back(Material::Named(material.name));
	for (const Ref<SceneObject>& piece : productsContaienr->Children())
		IfThere(piece->Find<Model>())->SetMaterials(materials);
}

// ---- emptying the pack onto a rack

void StoreItemDeliveryRack::PlaceItemsInRack(Ref<SceneObject> rack, int shelfId) {
	const Ref<StoreRack> target = rack->Find<StoreRack>();
	// A second call during the unloading would start another Unload of the same pieces, so it is
	// turned away.
	if (!target || isPlacingProducts)
		return;
	filledRack = target;
	filledRack->UpdateRackFillingStatus(true);
	const Ref<StoreRackShelf> shelf = filledRack->StoreShelf(shelfId);
	// StoreShelf returns none for -1, and then the rack itself takes the pieces and picks the
	// shelves. The last argument is read at this moment, which is why OnStartPlacingObject sets
	// isStockerPlacingItems before it calls this method.
	Unload(shelf ? shelf.As<TakesPieces>() : filledRack.As<TakesPieces>(), !isStockerPlacingItems);
}

// Returns the object for the shelf: a new item for goods that can be carried singly, such as crates, else the piece from the pack.
Ref<SceneObject> StoreItemDeliveryRack::PieceFor(Ref<SceneObject> shown) {
	const Ref<ItemDatabase> item = GameManager::instance->GetItem(itemsSavingProps->Key());
	const Ref<SceneObject> unit = UnitOf(item);
	if (!unit || !unit->Find<ItemPickandPlace>())
		return shown;
	// The new item starts in the pose of the shown piece, so that it can take over from it without
	// a jump.
	const Ref<SceneObject> piece = Spawn(unit, shown->Position(), shown->Rotation());
	piece->Activate();
	piece->Find<ItemPickandPlace>()->BecomeItem(*item);
	return piece;
}

void StoreItemDeliveryRack::OnSpent() { PlacingLessons::OnPlaced(itemsSavingProps->Key()); }
// Counterpart of the call with true in PlaceItemsInRack; without it, the rack would stay marked as
// being filled.
void StoreItemDeliveryRack::OnUnloaded() { IfThere(filledRack)->UpdateRackFillingStatus(false); }

// ---- restockers

void StoreItemDeliveryRack::OnStockerSpawnItem() {
	Object()->Activate();
	SetDefaultValues();
	// Claimed from the start, as the pack comes out of a box that a restocker has opened: see
	// Box::OnRestockerOpenBox.
	isStockerOccupyObject = true;
}

void StoreItemDeliveryRack::OnStockerOccupyObject() {
	isStockerOccupyObject = true;
	Object()->PutUnder(none);
	IfThere(Find<RigidBody>())->isKinematic = false;
}

void StoreItemDeliveryRack::OnStockerFreeObject() {
	isStockerOccupyObject = false;
	Object()->PutUnder(none);
	Object()->SetLocalScale(Vec3::All(normalScale));
	// A pack that is still being emptied is left as it is, since a body that isn't kinematic would
	// fall in the middle of it.
	if (!isPlacingProducts)
		IfThere(Find<RigidBody>())->isKinematic = false;
}

void StoreItemDeliveryRack::OnStartPlacingObject(Ref<SceneObject> rack, int shelfId) {
	isStockerPlacingItems = true;
	PlaceItemsInRack(rack, shelfId);
}
