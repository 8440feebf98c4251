/*
 * Runs the milking stations of a pen on top of what AnimalPen does. At creation each station gets
 * its index as id, and that id links the station to its saved record, its events and its worker's
 * workplace. Loading or unlocking the pen copies the records to the locks; a change at a lock
 * comes back through OnStationChanged and is written to the record. The progress line asks for a
 * station first, and then for workers.
 */
#include "game/farm/milk/MilkPen.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "game/business/UnlockSign.h"
#include "game/farm/hub/FarmDepartment.h"
#include "game/farm/milk/DairyCowEmployeeManager.h"
#include "game/farm/milk/MilkingStationData.h"
#include "game/progression/tutorial/TutorialManager.h"
#include "game/staff/EmployeeManager.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(MilkPen)

static constexpr const char* guide = "Farm_CowPenGuide";

void MilkPen::OnCreated() {
	AnimalPen::OnCreated();
	// The index in this list becomes the station's id, which the save uses too. If the stations
	// change their order in the scene, saved unlocks land on other platforms.
	milkingStations = Object()->FindAllBelow<MilkingStationData>();
	for (std::size_t i = 0; i < milkingStations.size(); i++) {
		const Ref<MilkingStationData> station = milkingStations[i];
		const int id = int(i);
		station->penId = penID;
		station->stationId = id;
		// Stations serve the first allowed animal only, so a milk pen needs at least one entry in
		// allowedAnimals; at(0) throws if there is none.
		station->acceptedAnimalType = allowedAnimals.at(0);
		// Pen 2, station 1 gives "MilkStaUnlkLev2_1".
		station->lock->tooEarlyEvent = Format("MilkStaUnlkLev{0}_{1}", penID, id);
		station->lock->noMoneyEvent = Format("NoCshMilkingSta{0}_{1}", penID, id);
		station->lock->unlockedEvent = Format("MilkingStaUnlocked{0}", id);
		// The id is captured by value, since each station needs its own after the loop has moved
		// on.
		station->lock->onChange.Subscribe({this, [this, id] { OnStationChanged(id); }});
	}
}

void MilkPen::OnPlayerEnteredPen() {
	const Ref<TutorialManager> guides = TutorialManager::instance;
	if (penType == PenType::MilkPen && !guides->IsStepComplete(guide))
		guides->ShowTutorial(guide);
}

// ---- milking stations

Ref<MilkingStationData> MilkPen::GetStationById(int stationId) const {
	return At(milkingStations, stationId);
}

// Returns a free station for this animal, or none. Stations that have a worker come first.
Ref<MilkingStationData> MilkPen::GetAvailableMilkingStation(AnimalType type) const {
	// A later station replaces the one found only if it has a worker and the other has none. With
	// A unstaffed, B staffed and C staffed, A is taken first, then B, and C changes nothing.
	Ref<MilkingStationData> found;
	for (const Ref<MilkingStationData>& station : milkingStations)
		if (station->acceptedAnimalType == type && station->IsAvailable() && (!found || (station->cowEmployee && !found->cowEmployee)))
			found = station;
	return found;
}

bool MilkPen::UnlockMilkingStationByCoin(int stationId) {
	const Ref<MilkingStationData> station = GetStationById(stationId);
	return station && station->lock->Buy();
}

void MilkPen::OnRVWatchSuccessForStation(int stationId) {
	IfThere(GetStationById(stationId))->lock->OnAdWatched();
}

// Returns the station's record and adds a new one if the save has none yet, so callers needn't
// check for none. The list is held by reference, so the new record goes into the saved data
// itself.
Shared<MilkingStationSaveData> MilkPen::RecordOf(int stationId) {
	auto& records = penZoneSavedData->stationData;
	for (const Shared<MilkingStationSaveData>& record : records)
		if (record->stationId == stationId)
			return record;
	records.push_back(New<MilkingStationSaveData>());
	records.back()->stationId = stationId;
	return records.back();
}

void MilkPen::LoadMilkingStationData() {
	for (const Ref<MilkingStationData>& station : milkingStations) {
		const Shared<MilkingStationSaveData> record = RecordOf(station->stationId);
		station->lock->Restore(record->isUnlocked, record->rvWatched);
	}
}

void MilkPen::OnAfterUnlock() {
	AnimalPen::OnAfterUnlock();
	LoadMilkingStationData();
}

void MilkPen::OnStationChanged(int stationId) {
	const Ref<MilkingStationData> station = GetStationById(stationId);
	const Shared<MilkingStationSaveData> record = RecordOf(stationId);
	record->isUnlocked = station->IsUnlocked();
	// Ads watched count only towards the unlock, so the record drops them once the station is
	// open.
	record->rvWatched = record->isUnlocked ? 0 : station->lock->adsWatched;
	// An ad that doesn't complete the unlock is still recorded above, but the progress line stays
	// as it is.
	if (!record->isUnlocked)
		return;
	UpdateGameProgressBar(true);
}

// ---- the line about the player's next step

bool MilkPen::HandleProductionProgress() {
	if (milkingStations.empty())
		return false;
	// Works on a copy, because the erase below would otherwise take the locked stations out of the
	// pen.
	std::vector<Ref<MilkingStationData>> open = milkingStations;
	std::erase_if(open, [](const Ref<MilkingStationData>& station) { return !station->IsUnlocked(); });
	if (open.empty()) {
		ShowNeed("Unlock Milking Station By (Cash / Ad)");
		return true;
	}
	// Locked stations don't matter here: with three stations, one of them open and staffed,
	// nothing more is asked of the player.
	if (std::ranges::all_of(open, [](const Ref<MilkingStationData>& station) { return bool(station->cowEmployee); }))
		return false;
	const FarmDepartment workers = allowedAnimals.at(0) == AnimalType::Goat ? GoatWorkers : CowWorkers;
	ShowNeed(Format("Hire {0} By (Ad / Cash / InApp)", EmployeeManager::instance->departments.at(workers)->deptName), ComputerPage{ManagementTab});
	return true;
}
