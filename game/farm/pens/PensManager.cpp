/*
 * Holds the pens in a list where a pen's index is its id, and passes calls from the rest of the
 * game to the right one. At start-up it hands the saved records to their pens, then refreshes the
 * locks. For carried furniture it gathers the free slots of suitable animal pens and finds the one
 * closest to the line of sight. It also stores which pen the player is in, before it tells that
 * pen, because the pen reads this back in IsPlayerThere().
 */
#include "game/farm/pens/PensManager.h"

#include "engine/core/Register.h"
#include "engine/render/Model.h"
#include "game/business/grounds/BusinessDirt.h"
#include "game/farm/eggs/EggPen.h"
#include "game/farm/milk/MilkPen.h"
#include "game/farm/pens/AnimalPen.h"
#include "game/farm/pens/PenFurniture.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/save/Saved.h"

#include <algorithm>
#include <iterator>

REGISTER(MilkingStationSaveData)
REGISTER(PenZoneSaveData)
REGISTER(PensSaveableData)
REGISTER(PensManager)

static constexpr float slotReach = 12, slotRadius = 1.5f; // metres from the eye, and metres beside the line of sight
// The aim is measured at a point 0.8 above the slot's position, not at the position itself.
static constexpr Vec3 slotMiddle{0, 0.8f, 0};

// ---- start-up and saving

Routine PensManager::InitializePensData() {
	pensSaveableData = Saved<PensSaveableData>("_PensData", this);
	// Counts by index because other code can run during the Await below, and a lock that changes
	// then may append a record, which would invalidate iterators.
	for (std::size_t i = 0; i < pensSaveableData->pensData.size(); i++) {
		const Shared<PenZoneSaveData> record = pensSaveableData->pensData[i];
		const Ref<PenZone> pen = record ? GetPen(record->penId) : none;
		if (!pen)
			continue;
		// A record exists only for a pen that was bought or had ads watched for it, so one that
		// shows neither is taken as bought.
		if (!record->isUnlocked && record->rvWatchedToUnlockPen == 0)
			record->isUnlocked = true;
		Await(pen->InitializePenZoneData(record));
	}
	// Pens without a record were not reached by the loop, and get the state of their locks here.
	CheckAllPenLocksStatus();
	Await(NextFrame());

	const Ref<GameController> game = GameController::instance;
	game->changeGameStatus.Subscribe({this, &PensManager::OnChangeGameStatus});
	game->onTutorialInitialization.Subscribe({this, &PensManager::CheckPen1PointerCanEnable});
}

void PensManager::CheckPen1PointerCanEnable() {
	IfThere(tutorialPen1TargetTrigger)->Activate(!GameTutorialManager::instance->IsAreaTutorialComplete("Pen1_Cleaning", "P1_Purchase", "P1_BuyAction"));
}

// Finds "PenTrash", the nearest piece of trash that is left in the first pen.
void PensManager::FindLessonItem(const std::string& kind, const std::vector<std::string>&, Ref<SceneObject>& target) {
	if (kind == "PenTrash")
		target = BusinessDirt::NearestLeft(allPens.at(0)->initialTrashContainer);
}

// ---- buying

bool PensManager::CanUnlockPen(int penId) { return allPens.at(penId)->CanUnlockPen(); }
bool PensManager::UnlockPen(int penId) { return allPens.at(penId)->UnlockPen(); }

Shared<PenZoneSaveData> PensManager::GetPenSaveData(int penId) const {
	// The result is none both before the data is loaded and for a pen without a record;
	// CheckLockObj() treats either as locked.
	if (pensSaveableData)
		for (const Shared<PenZoneSaveData>& record : pensSaveableData->pensData)
			if (record && record->penId == penId)
				return record;
	return none;
}

void PensManager::CheckAllPenLocksStatus() {
	for (const Ref<PenZone>& pen : allPens)
		pen->CheckLockObj();
}

// ---- places for furniture

std::vector<Ref<PenPlacementSlot>> PensManager::FreeSlotsFor(const PenFurniture& furniture) const {
	std::vector<Ref<PenPlacementSlot>> free;
	for (const Ref<PenZone>& zone : allPens)
		if (const Ref<AnimalPen> pen = zone.As<AnimalPen>(); pen && furniture.Suits(*pen))
			std::ranges::copy(pen->GetFreeSlots(furniture.GetSlotType()), std::back_inserter(free));
	return free;
}

// Compares each slot with the point on the line of sight that is equally far from the eye, so look
// must have length 1. With the eye at the origin and look (0, 0, 1), a middle at (1.4, 0, 4.8) is
// 5 away; its distance to (0, 0, 5) is about 1.41, which is under slotRadius, so it qualifies.
Ref<PenPlacementSlot> PensManager::FindFreeSlot(const PenFurniture& furniture, Vec3 eye, Vec3 look) const {
	Ref<PenPlacementSlot> best;
	// Starting at the limit lets one comparison do both jobs: a slot must lie within slotRadius
	// and beat the best so far.
	float smallestGap = slotRadius;
	for (const Ref<PenPlacementSlot>& slot : FreeSlotsFor(furniture)) {
		const Vec3 middle = slot->slotPosition->Position() + slotMiddle;
		const float away = Distance(eye, middle), gap = Distance(eye + look * away, middle);
		if (away < slotReach && gap < smallestGap) {
			smallestGap = gap;
			best = slot;
		}
	}
	return best;
}

void PensManager::HighlightSlotsFor(const PenFurniture& furniture) {
	for (const Ref<PenZone>& zone : allPens)
		if (const Ref<AnimalPen> pen = zone.As<AnimalPen>(); pen && furniture.Suits(*pen))
			pen->HighlightAvailableSlots(furniture.GetSlotType(), furniture.Find<Model>()->model);
}

// Doesn't ask Suits(), so animal pens whose slots were never marked are told to hide them too.
void PensManager::HideHighlightSlots(PenSlotType type) {
	for (const Ref<PenZone>& pen : allPens)
		IfThere(pen.As<AnimalPen>())->HideHighlightSlots(type);
}

// ---- the player in a pen

void PensManager::UpdateAroundPenTrigger(int penId, bool isInside) {
	isPlayerAtPenZone = isInside;
	playerAtPenAreaId = penId;
	IfThere(GetPen(penId))->OnTriggerWithPen(isInside);
}

void PensManager::OnHeldAnimalChanged() {
	// Passes true although nobody is entering, since false would turn the line off. The pen
	// ignores the call if the player has left it.
	IfThere(GetPen(playerAtPenAreaId))->UpdateGameProgressBar(true);
}

void PensManager::OnTrashRemove(int penId) {
	// Throws for an id outside the list, where GetPen() would return none.
	allPens.at(penId)->OnRemoveDustBinTrash();
}

void PensManager::EnableTutorialPenTrashOutline() {
	allPens.at(0)->EnablePenTrashOutline();
}

void PensManager::UpdateInActiveCountOfTrash(int penId) {
	// Raises the count alone; OnTrashRemove() also saves it, gives the rewards at the last piece
	// and updates the progress line.
	allPens.at(penId)->UpdateInActiveCountOfTrash();
}

// ---- finding pens by number

Ref<PenZone> PensManager::GetPen(int penId) const {
	// With 8 pens, ids 0 to 7 are found, while -1 and 8 give none.
	return penId >= 0 && penId < int(allPens.size()) ? allPens[penId] : none;
}

Ref<AnimalPen> PensManager::GetAnimalPen(int penId) const {
	// Gives none for a pen of another class as well as for an unknown id, so callers have to check
	// the result.
	return GetPen(penId).As<AnimalPen>();
}

Ref<EggPen> PensManager::GetEggPen(int penId) const {
	return GetPen(penId).As<EggPen>();
}

Ref<MilkPen> PensManager::GetMilkPen(int penId) const {
	return GetPen(penId).As<MilkPen>();
}
