/*
 * Takes a bought vehicle from the purchase through saving to its return after a restart.
 * SpawnNewVehicle and SpawnSavedVehicle both go through Deliver, which creates the vehicle at a
 * spawn point and occupies that point; only the first adds a record. Trolleys also have their last
 * places saved, matched to carts by index alone, so the order of carts must be the same in each
 * session. Apart from this, it rations the shop's offers.
 */
#include "game/player/world/Playervehiclemanager.h"

#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "engine/render/Effects.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/world/PlayerVechicle.h"
#include "game/player/world/PlayervehicleInteraction.h"
#include "game/player/world/TrolleyManager.h"
#include "game/shell/save/Saved.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(VehicleData)
REGISTER(Playervehiclemanager)

void Playervehiclemanager::OnCreated() {
	instance = this;
}

// ---- owned vehicles and their places

const Vehicles* Playervehiclemanager::FindEntry(VehicleType type) const {
	// The result points into vehicles, so it holds only while that list isn't changed.
	const auto entry = std::find_if(vehicles.begin(), vehicles.end(), [type](const Vehicles& one) { return one.vehicleType == type; });
	return entry == vehicles.end() ? nullptr : &*entry;
}

bool Playervehiclemanager::IsVehiclePurchased(VehicleType type) const {
	// Counts only what Deliver has made; a trolley that the map itself marks as bought isn't in
	// this list. Empty references are passed over.
	return std::any_of(spawnedVehciles.begin(), spawnedVehciles.end(), [type](const Ref<SceneObject>& vehicle) {
		return vehicle && vehicle->Find<PlayerVechicle>()->vechicleType == type;
	});
}

int Playervehiclemanager::GetSpawnPointIndex(VehicleType type) const {
	const Vehicles* entry = FindEntry(type);
	// A type without an entry is answered from the first entry's points, so an index alone doesn't
	// prove that the type can be delivered. SpawnNewVehicle and Give therefore ask FindEntry as
	// well.
	if (!entry && !vehicles.empty())
		entry = &vehicles.front();
	for (int i = 0; entry && i < int(entry->spawnPoint.size()); i++)
		if (!entry->spawnPoint[std::size_t(i)].isOccupied)
			return i;
	return -1;
}

bool Playervehiclemanager::CanPurchaseVehicle(VehicleType type) const {
	return GetSpawnPointIndex(type) >= 0;
}

Ref<SceneObject> Playervehiclemanager::GetSpawnPoint(VehicleType type, int index) const {
	const Vehicles* const entry = FindEntry(type);
	return entry && index >= 0 && index < int(entry->spawnPoint.size()) ? entry->spawnPoint[std::size_t(index)].spawnPoint : none;
}

int Playervehiclemanager::GetSpawnPointsCount(VehicleType type) const {
	const Vehicles* const entry = FindEntry(type);
	return entry ? int(entry->spawnPoint.size()) : 0;
}

void Playervehiclemanager::OccupySpawnPoint(VehicleType type, int index) {
	for (Vehicles& entry : vehicles)
		if (entry.vehicleType == type && index >= 0 && index < int(entry.spawnPoint.size())) {
			entry.spawnPoint[std::size_t(index)].isOccupied = true;
			return;
		}
}

// ---- delivering a new vehicle

Ref<SceneObject> Playervehiclemanager::Deliver(const Vehicles& entry, int index) {
	// The index has to be valid, as at() throws otherwise, and the entry needs its vechicleProps.
	const Ref<SceneObject> object = Spawn(entry.vechicleProps->vehicleTemplate, entry.spawnPoint.at(std::size_t(index)).spawnPoint->Position());
	object->Activate();
	const Ref<PlayerVechicle> vehicle = object->Find<PlayerVechicle>();
	vehicle->purchasedVehicle = true;
	// Appended after the map's own trolleys, in the order of delivery, on which the saved places
	// depend.
	if (vehicle->itemsContainer)
		carts.push_back(vehicle);
	// Movement and outline mark a vehicle that is lent; ReturnToLender turns both on.
	IfThere(object->Find<Animator>())->Disable();
	Highlight(object, false);
	spawnedVehciles.push_back(object);
	OccupySpawnPoint(entry.vehicleType, index);
	return object;
}

// Tells the player where his new trolley is, once he has left the computer.
Routine Playervehiclemanager::TellWhereTrolleyIs() const {
	Await(Until([] { return !UIController::instance->IsAtComputer(); }));
	Say(trolleyDelivered);
}

void Playervehiclemanager::SpawnNewVehicle(VehicleType type) {
	const int index = GetSpawnPointIndex(type);
	const Vehicles* const entry = FindEntry(type);
	if (index < 0 || !entry) {
		Say("Cannot Purchase more vehicle");
		return;
	}
	const Ref<SceneObject> vehicle = Deliver(*entry, index);
	// The record needs saveData, which may not have been loaded yet.
	LoadData();
	const Shared<VehicleSaveableData> record = New<VehicleSaveableData>();
	record->vehicleType = int(type);
	record->spawnPointIndex = index;
	saveData->savedVehicles.push_back(record);

	if (type == VehicleType::Trolly) {
		TellWhereTrolleyIs();
		IfThere(TrolleyManager::instance)->HideAllRVTrolleys();
	} else if (type == VehicleType::HoverBoard) {
		const Ref<PlayervehicleInteraction> rider = Controlsmanager::instance->playervehicleInteraction;
		rider->onBoardTaken.Raise(false);
		// The record still names the spawn point, so SpawnSavedVehicle will put the board there
		// and not where the player got it.
		vehicle->SetPosition(rider->PlaceForBoard());
	}
}

static VehicleType TypeOf(const std::string& number) {
	int type = 0;
	ReadText(number, type);
	return VehicleType(type);
}

std::string Playervehiclemanager::NameOf(const std::string& type) const { return ToText(TypeOf(type)); }

bool Playervehiclemanager::Give(const std::string& type) {
	// Checked in advance because SpawnNewVehicle returns nothing: its failure would reach the
	// player as a message, but not the caller.
	if (!FindEntry(TypeOf(type)) || !CanPurchaseVehicle(TypeOf(type)))
		return false;
	SpawnNewVehicle(TypeOf(type));
	return true;
}

void Playervehiclemanager::Vehicle() {
	SpawnNewVehicle(VehicleType::Trolly);
}

void Playervehiclemanager::SpawnSavedVehicle(Shared<VehicleSaveableData> record) {
	const VehicleType type = VehicleType(record->vehicleType);
	const Vehicles* const entry = FindEntry(type);
	// A record may name a type or point that the map doesn't have. It is skipped, which spares
	// Deliver an index out of range, and it stays in the saved list.
	if (!entry || !entry->vechicleProps || !GetSpawnPoint(type, record->spawnPointIndex)) {
		LogError("Vehicle properties or spawn position is null.");
		return;
	}
	Deliver(*entry, record->spawnPointIndex);
}

// ---- offers

// Returns whether an offer may be shown now, and counts it as shown: first the one for this vehicle, then the one for all vehicles.
// Each comes once after a start of the map.
bool Playervehiclemanager::CanDisplayPromoPanel(VehicleType type) {
	// The assignment marks the offer as used and returns true at once. If no other type has taken
	// the shared offer, three calls for a trolley return true, true and false.
	if (type == VehicleType::HoverBoard && !displayHoverBoardPromo)
		return displayHoverBoardPromo = true;
	if (type == VehicleType::Trolly && !displayTrolleyPro)
		return displayTrolleyPro = true;
	return !std::exchange(displayUltimateVehiclePromo, true);
}

// ---- loading and saving

void Playervehiclemanager::LoadData() {
	// Loading twice would replace the data to which records may have been added already.
	if (!saveData)
		saveData = Saved<VehiclesSaveableData>("VehiclesData", this, {this, &Playervehiclemanager::SaveCartPlaces});
}

Routine Playervehiclemanager::InitializeVehicleData() {
	LoadData();
	carts = Scene()->FindAllBelow<PlayerVechicle>();
	// Leaves the map's own bought trolleys at the front of the list; Deliver then adds the saved
	// ones behind them.
	std::erase_if(carts, [](const Ref<PlayerVechicle>& vehicle) { return !vehicle->purchasedVehicle || !vehicle->itemsContainer; });
	// The places can be given out only when all saved trolleys exist. A trolley without a saved
	// place stays at its spawn point or where the map has it.
	Await(RestoreEach(saveData->savedVehicles, {this, &Playervehiclemanager::SpawnSavedVehicle}));
	for (std::size_t i = 0; i < std::min(carts.size(), saveData->cartPlaces.size()); i++) {
		carts[i]->Object()->SetPosition(saveData->cartPlaces[i]->position);
		carts[i]->Object()->SetRotation(saveData->cartPlaces[i]->rotation);
	}
}

void Playervehiclemanager::SaveCartPlaces() {
	for (std::size_t i = 0; i < carts.size(); i++) {
		// The list grows by one entry at a time, and entries from earlier saves are used again.
		if (i == saveData->cartPlaces.size())
			saveData->cartPlaces.push_back(New<CartPlace>());
		// A tilted trolley is saved as it will stand upright; the overload for carried things
		// starts from the same pose, so they stay in its basket.
		const Pose place = carts[i]->PlaceAfterRestart();
		saveData->cartPlaces[i]->position = place.position;
		saveData->cartPlaces[i]->rotation = place.rotation;
	}
}
