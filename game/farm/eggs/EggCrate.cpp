/*
 * Holds eggs in the slots of a crate and moves the crate between the ground, a hand, a rack and
 * the sell machine. The slots refer to the live eggs, while rackItemSaveData records how many
 * there are and where the crate stands, so both have to change together. New eggs pass through
 * TakeIn, which fills the slot and the records before the egg flies in; saved eggs come back
 * through PlaceEggInSlot, which leaves the records as they are. When the crate is picked up or
 * sold, CheckCrateInAnyContainer has to run while the record still names the container, because it
 * then clears those fields.
 */
#include "game/farm/eggs/EggCrate.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Effects.h"
#include "game/business/furniture/Places.h"
#include "game/catalogue/AnimalItemData.h"
#include "game/farm/eggs/Egg.h"
#include "game/farm/eggs/EggLessons.h"
#include "game/farm/eggs/EggManager.h"
#include "game/farm/eggs/SellMachine.h"
#include "game/farm/hub/FarmManager.h"
#include "game/logistics/barn/StoreRack.h"
#include "game/logistics/barn/StoreRackShelf.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/player/tools/HeldTool.h"
#include "game/shell/Permissions.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/Hud.h"

REGISTER(EggCrate)

static constexpr float eggArcHeight = 1;
static constexpr float dropImpulse = 2;

void EggCrate::OnCreated() {
	// This blank record serves a new crate; for a saved one, OnSpawnSavedItem replaces it with the
	// record from the save.
	rackItemSaveData = New<RackItemSaveData>();
	eggSlots = SlotsOnJoints<EggCratePlacementSlot>(Object(), slotJoints);
}

// ---- the eggs in the crate

int EggCrate::GetOccupiedSlotsCount() const { return CountOccupied(eggSlots); }
bool EggCrate::IsAnyEggSlotAvailable() const { return GetOccupiedSlotsCount() < int(eggSlots.size()); }

EggCratePlacementSlot* EggCrate::GetAvailableSlot() { return FirstFree(eggSlots); }

std::vector<Ref<Egg>> EggCrate::GetStoredEggs() const {
	std::vector<Ref<Egg>> eggs;
	for (const EggCratePlacementSlot& slot : eggSlots)
		if (slot.placedEgg)
			eggs.push_back(slot.placedEgg);
	return eggs;
}

AnimalType EggCrate::GetFirstEggAnimalType() const {
	for (const Ref<Egg>& egg : GetStoredEggs())
		if (egg->sourceAnimalData)
			return egg->sourceAnimalData->animalType;
	return AnimalType::None;
}

bool EggCrate::Accepts(AnimalType type) const { return Contains(acceptedEggsAnimalType, type); }

// Returns whether the egg fits in. The first egg in a crate decides which kind it takes.
bool EggCrate::IsEggCompatible(Ref<Egg> egg) const {
	if (!egg || !egg->sourceAnimalData)
		return false;
	const AnimalType type = egg->sourceAnimalData->animalType;
	// A crate made for chicken and duck eggs that already holds a duck egg refuses chicken eggs
	// until it is empty again.
	return IsEmpty() ? Accepts(type) : type == GetFirstEggAnimalType();
}

std::string EggCrate::AcceptedEggs(const char* separator) const {
	std::string names;
	for (const AnimalType type : acceptedEggsAnimalType)
		names += (names.empty() ? "" : separator) + ToText(type);
	return names;
}

// ---- putting eggs in and taking them out

bool EggCrate::TryPlaceEgg(Ref<Egg> egg) {
	// The kind is checked before the space, so an egg of the wrong kind gets this message even if
	// the crate is full.
	if (!IsEggCompatible(egg)) {
		Say(Format("This crate only accepts {0} eggs!", IsEmpty() ? AcceptedEggs(", ") : ToText(GetFirstEggAnimalType())));
		PlaySoundOf(incompatibleSound);
		return false;
	}
	if (!CanAcceptEgg()) {
		Say("Crate is full!");
		return false;
	}
	// Keeps the player from adding another egg until OnEggArrived clears isProcessingEgg.
	isProcessingEgg = egg->isSelfCollected = true;
	// The pointer is valid as long as the model has at least maxEggCapacity joints, since
	// CanAcceptEgg has just found fewer eggs than that.
	EggCratePlacementSlot& slot = *GetAvailableSlot();
	TakeIn(egg, slot);
	// TakeIn has already filled the slot, so nothing else can claim it during the flight. The
	// callback gets a copy of the slot's position, not a reference to the slot.
	egg->GlideTo(slot.slotTransform, eggPlacementDuration, eggArcHeight).Then({this, [this, place = slot.slotTransform->LocalPosition()] { OnEggArrived(place); }});
	EggLessons::OnEggInCrate();
	return true;
}

void EggCrate::TakeIn(Ref<Egg> egg, EggCratePlacementSlot& slot) {
	slot.placedEgg = egg;
	// The slot has to be filled first, because fillSize is counted afresh from the slots.
	rackItemSaveData->fillSize = GetOccupiedSlotsCount();
	egg->LieStill();
	// GetItemUniqueId registers a crate that has no number yet, so that the egg's record can name
	// its holder.
	egg->MoveInto(EggState::InCrate, GetItemUniqueId(), {mainCat, SubCatId, itemId}, slot.slotIndex);
}

void EggCrate::OnEggArrived(Vec3 place) {
	isProcessingEgg = false;
	PlaySoundOf(eggPlaceSound);
	if (EggCollectVFX) {
		EggCollectVFX->Object()->SetLocalPosition(place + Vec3{0, 0.05f, 0});
		EggCollectVFX->Restart();
	}
	// The egg was counted when its flight began, so the last egg makes the crate full before this
	// point.
	if (IsFull())
		PlaySoundOf(crateFullSound);
}

// Doesn't compare the egg's kind with the crate, so the caller has to choose a fitting one. It
// leaves isProcessingEgg alone, so a worker's eggs needn't wait for each other to land.
bool EggCrate::OnPlaceEggInCrateByEmployee(Ref<Egg> egg) {
	EggCratePlacementSlot* const slot = GetAvailableSlot();
	if (!slot)
		return false;
	TakeIn(egg, *slot);
	egg->GlideTo(slot->slotTransform, eggPlacementDuration, eggArcHeight);
	return true;
}

// Puts a saved egg back. After the last one, the sell machine that holds the crate shows the new total.
void EggCrate::PlaceEggInSlot(Ref<Egg> egg) {
	EggCratePlacementSlot* const slot = GetAvailableSlot();
	if (!slot)
		return;
	// Takes the first free slot and leaves fillSize alone, because the loaded value says how many
	// eggs are still to come.
	slot->placedEgg = egg;
	egg->LieStill();
	PutInto(egg->Object(), slot->slotTransform);
	// With a saved fillSize of 5, the machine hears of it only when the fifth egg is in. The crate
	// must already stand in the machine by then, or FindAbove won't find it.
	if (const Ref<SellMachine> machine = Object()->FindAbove<SellMachine>(); machine && GetOccupiedSlotsCount() == rackItemSaveData->fillSize)
		machine->OnPlaceSavedEggInCrate();
}

void EggCrate::RemoveEgg(Ref<Egg> egg) {
	for (EggCratePlacementSlot& slot : eggSlots)
		if (slot.placedEgg == egg)
			slot.placedEgg = none;
	rackItemSaveData->fillSize = GetOccupiedSlotsCount();
}

// ---- workers

bool EggCrate::IsValidCrateTypeForWorker(AnimalType workerType) const {
	return Accepts(workerType) && (IsEmpty() || GetFirstEggAnimalType() == workerType);
}

bool EggCrate::IsCratePickableByEmployee(AnimalType workerType) const {
	// The number stays -1 until GetItemUniqueId registers the crate, so workers pass over a crate
	// that the farm doesn't list yet.
	return rackItemSaveData->uniqueId != -1 && rackItemSaveData->itemLocationType != int(ItemLocationType::InCustomerRack) && IsFree() &&
		IsValidCrateTypeForWorker(workerType);
}

bool EggCrate::TryReserve(int workerId) {
	if (!Reservable::TryReserve(workerId))
		return false;
	// Set only after the reservation succeeds, so a refused worker changes nothing for the one who
	// holds the crate.
	cannotInteract = true;
	return true;
}

void EggCrate::ReleaseReservation() {
	cannotInteract = false;
	Reservable::ReleaseReservation();
}

// A carried crate must neither fall nor collide; OnDropCrateByEmployee turns both back on.
void EggCrate::OnPickCrateByEmployee() {
	StandStill();
	eggCrateCollider->Disable();
	CheckCrateInAnyContainer();
}

void EggCrate::OnDropCrateByEmployee() {
	Object()->PutUnder(none);
	eggCrateCollider->Enable();
	eggCrateCollider->isTrigger = false;
	rb->isKinematic = false;
	rb->hasGravity = true;
	// Clears leftover motion, so that only the downward impulse and gravity move the crate.
	rb->SetVelocity({});
	rb->SetAngularVelocity({});
	rb->AddImpulse({0, -dropImpulse, 0});
}

// ---- hints and taps

// Shows the crate's hint. While the player holds an item, shows the hint of the crate's shelf instead.
void EggCrate::OnHoverItems() {
	// With a tool other than the sell tool in hand, the crate shows no hint.
	if (GameController::instance->currentPicketItem) {
		IfThere(Object()->FindAbove<StoreRackShelf>())->OnHoverItems();
	} else if (cannotInteract || IsReserved() || IsGliding()) {
		return;
	} else if (IsToolHeld(sellTool)) {
		OfferPrice(Worth());
		OfferTap(Object(), "Tap to Sell!");
	} else if (!GameController::instance->currentPickedTool) {
		OfferTap(Object(), "Tap To Pick " + GetDisplayName());
	}
}

void EggCrate::OnInteract() {
	const Ref<GameController> game = GameController::instance;
	// If the player holds an item but the crate is on no shelf, the tap goes on to the checks
	// below.
	if (const Ref<StoreRackShelf> shelf = game->currentPicketItem ? Object()->FindAbove<StoreRackShelf>() : none) {
		shelf->OnInteract();
		return;
	}
	// TryReserve also sets cannotInteract, so a reserved crate is let through here for the message
	// about the worker.
	if ((cannotInteract && !IsReserved()) || IsTappedAgain())
		return;
	if (IsReserved())
		Say("Worker is using this crate");
	else if (IsToolHeld(sellTool))
		May(Permission::Sell) ? OnSellItem() : Say("Follow Tutorial Steps!");
	else if (!EggLessons::MayTakeCrate())
		return;
	else if (!game->HoldsNothing())
		Say("Item is already Selected");
	else
		OnPickItem();
}

void EggCrate::OnPickItem() {
	if (IsReserved())
		Say("Worker is using this crate");
	// This stops a reserved crate too, since its reservation has set cannotInteract.
	if (cannotInteract)
		return;
	CheckCrateInAnyContainer();
	SetObjectToCam();
	GameController::instance->currentPicketItem = Object();
	EggLessons::OnCratePicked();
}

void EggCrate::ThrowPickedObjects() {
	// Picking the crate up has set its location to None, so the throw has to record the new one.
	rackItemSaveData->itemLocationType = int(ItemLocationType::OnGround);
	ItemPickandPlace::ThrowPickedObjects();
}

// Returns the price of the crate with its eggs.
int EggCrate::Worth() { return int(GetSellingPrice()) + itemSellPrice; }

void EggCrate::OnSellItem() {
	// Worth drops the fraction of the eggs' total: eggs for 7.5 in a crate with an itemSellPrice
	// of 20 bring 27.
	Earn(Worth());
	// The container must be told before OnSellItemAtCounter takes the crate's record off the
	// farm's list.
	CheckCrateInAnyContainer();
	OnSellItemAtCounter();
	Object()->Deactivate();
	PlayerInteraction::instance->UpdateCurrentInteractingObj();
	PlayerInteraction::instance->MoveSellParticle(Object());
	Destroy(Object(), 0.1);
}

// ---- racks, the sell machine, the save

static Ref<SellMachine> MachineOfNumber(int id) {
	return FarmManager::instance->FindContainer<SellMachine>(FarmContainerType::SellMachine, id);
}

static Ref<StoreRack> RackOfNumber(int id) {
	return FarmManager::instance->FindContainer<StoreRack>(FarmContainerType::StorageRack, id);
}

// In any other location, no container is told and the record is just cleared. That also makes a
// second call harmless to the container.
void EggCrate::CheckCrateInAnyContainer() {
	const RackItemSaveData& record = *rackItemSaveData;
	if (record.itemLocationType == int(ItemLocationType::InRack))
		IfThere(RackOfNumber(record.containerId))->OnPickItemFromShelf(record.containerShelfId, record.containerShelfIndexPosId);
	else if (record.itemLocationType == int(ItemLocationType::InSellMachine))
		IfThere(MachineOfNumber(record.containerId))->OnCrateLeft(this);
	ResetContainerDataInSaving();
}

void EggCrate::ResetContainerDataInSaving() {
	RackItemSaveData& record = *rackItemSaveData;
	// -1 stands for no container. The crate's own number and fillSize stay.
	record.containerId = record.containerShelfId = record.containerShelfIndexPosId = -1;
	record.itemLocationType = int(ItemLocationType::None);
}

bool EggCrate::CanPlaceInRack() {
	if (!IsEmpty())
		Say("Empty Crate Can Place In Rack");
	return IsEmpty();
}

void EggCrate::StandStill() {
	rb->isKinematic = true;
	rb->hasGravity = false;
}

void EggCrate::StandIn(Ref<SceneObject> place) {
	StandStill();
	PutInto(Object(), place);
}

void EggCrate::OnSpawnSavedItem(Shared<RackItemSaveData> record) {
	// From here on the crate writes into the save's own record.
	rackItemSaveData = record;
	if (!ReturnToContainer())
		SpawnAtOutside();
}

// Returns false if the container is gone or doesn't take the crate, and for a crate that stood in
// neither kind. OnSpawnSavedItem then puts it outside.
bool EggCrate::ReturnToContainer() {
	const RackItemSaveData& record = *rackItemSaveData;
	if (record.itemLocationType == int(ItemLocationType::InRack)) {
		const Ref<StoreRack> rack = RackOfNumber(record.containerId);
		return rack && rack->SpawnItemToPlace(rackItemSaveData, Object());
	}
	if (record.itemLocationType == int(ItemLocationType::InSellMachine)) {
		const Ref<SellMachine> machine = MachineOfNumber(record.containerId);
		return machine && machine->SpawnSavedCrateInSlot(this, record.containerShelfIndexPosId);
	}
	return false;
}

void EggCrate::SpawnAtOutside() {
	// Without this, the record would still name a container in which the crate no longer stands.
	ResetContainerDataInSaving();
	rb->isKinematic = false;
	rb->hasGravity = true;
	ItemsSavingManager::instance->PutBack(Object(), rackItemSaveData->position);
}

// ---- the market

float EggCrate::GetSellingPrice() {
	float price = 0;
	// Eggs that aren't for sale add nothing.
	for (const Ref<Egg>& egg : GetStoredEggs())
		if (const Shared<EggData> data = egg->GetEggData())
			price += data->sellPrice;
	return price;
}

// An empty crate for chicken and duck eggs is named after the first kind, chicken; with duck eggs
// inside, it is named after them.
std::string EggCrate::GetDisplayName() {
	if (!IsEmpty())
		return ToText(GetFirstEggAnimalType()) + " Egg Crate";
	return acceptedEggsAnimalType.empty() ? "Egg Crate" : ToText(acceptedEggsAnimalType[0]) + " Egg Crate";
}

// Returns the crate's number. A crate that has never stood in a rack gets its record only now.
int EggCrate::GetItemUniqueId() {
	RackItemSaveData& record = *rackItemSaveData;
	if (record.uniqueId == -1) {
		record.catId = int(mainCat);
		record.subCatId = SubCatId;
		record.itemId = itemId;
		FarmManager::instance->AddRackItem(GameManager::instance->GetItem(mainCat, SubCatId, itemId), Object(), rackItemSaveData, FarmContainerType::EggCrate);
	}
	return record.uniqueId;
}

void EggCrate::HideItemVisually() { Object()->Deactivate(); }
void EggCrate::ShowItemVisually() { Object()->Activate(); }

void EggCrate::OnSellItemAtCounter() {
	// Removes the records of the eggs and the crate but destroys no object; OnSellItem does that
	// itself afterwards.
	objectDestroyed = true;
	for (const Ref<Egg>& egg : GetStoredEggs())
		EggManager::instance->RemoveEgg(egg->eggSaveData->eggUniqueId);
	FarmManager::instance->RemoveRackItem(rackItemSaveData, FarmContainerType::EggCrate);
	ReleaseReservation(); // a worker on the way to this crate has to look for another one
}
