/*
 * Warms eggs in the places of an incubator and trades a finished one for a chick. The places are
 * built in OnCreated, then filled by TryPlaceEgg from the player's hands or by PlaceEggInSlot from
 * saved data. While the incubator stands placed, OnEveryFrame advances the eggs and copies their
 * progress to their save records. A finished egg keeps its place until OnInteract hands it to
 * OnPickBabyFromSlot, which spawns the chick and empties the place. Code that fills or empties a
 * place must also refresh its row and the canvas.
 */
#include "game/farm/eggs/Incubator.h"

#include "engine/core/Register.h"
#include "game/business/furniture/Places.h"
#include "game/catalogue/AnimalItemData.h"
#include "game/farm/animals/AnimalBase.h"
#include "game/farm/animals/AnimalManager.h"
#include "game/farm/eggs/Egg.h"
#include "game/farm/eggs/EggManager.h"
#include "game/farm/eggs/IncubatorSlotUI.h"
#include "game/farm/hub/FarmManager.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(Incubator)

void Incubator::OnCreated() { eggSlots = SlotsOnJoints<IncubatorEggSlot>(Object(), slotJoints); }
int Incubator::GetOccupiedSlotsCount() const { return CountOccupied(eggSlots); }
IncubatorEggSlot* Incubator::GetAvailableSlot() { return FirstFree(eggSlots); }

bool Incubator::CanAcceptEgg() { return itemsSavingProps->isPlacedRight && GetAvailableSlot(); }

// ---- hints and taps

void Incubator::OnHoverItems() {
	const bool isPlaced = itemsSavingProps->isPlacedRight;
	if (GameController::instance->HoldsNothing()) {
		if (hasAnyCompletedEggs)
			OfferTap(Object(), "Tap To Take The Chick");
		else
			OfferTap(Object(), (isPlaced ? "Tap And Hold To Pick " : "Tap To Pick ") + itemName);
	} else if (!Held<Egg>()) {
		return;
	} else if (CanAcceptEgg()) {
		OfferTap(Object(), Format("Tap To Place Egg ({0}/{1})", GetOccupiedSlotsCount(), eggSlots.size()));
		OfferAction(InteractType::Place);
	} else {
		Warn(isPlaced ? "Incubator Is Full" : "Place Incubator First");
	}
}

// What the player holds decides first: an egg goes into a place, anything else ends the tap. With
// free hands, an incubator that isn't placed is taken up, and a placed one gives the first
// finished chick. If no chick is ready, the tap does nothing here.
void Incubator::OnInteract() {
	if (IsTappedAgain())
		return;
	if (const Ref<Egg> egg = Held<Egg>())
		TryPlaceEgg(egg);
	else if (!GameController::instance->HoldsNothing())
		return;
	else if (!itemsSavingProps->isPlacedRight)
		OnPickItem();
	else if (const auto ready = std::ranges::find_if(eggSlots, &IncubatorEggSlot::isCompleted); ready != eggSlots.end())
		OnPickBabyFromSlot(ready->slotIndex);
}

std::string Incubator::WhyBusy() const { return HasAnyEggs() ? "Remove All Eggs First!" : ""; }
void Incubator::OnPickItem() { TakeUp(); }

// ---- eggs

void Incubator::TryPlaceEgg(Ref<Egg> egg) {
	if (!itemsSavingProps->isPlacedRight) {
		Say("Place Incubator First!");
		return;
	}
	IncubatorEggSlot* const slot = GetAvailableSlot();
	if (!slot) {
		Say("Incubator Is Full!");
		return;
	}
	// The place counts as occupied from here on, before the egg has glided there, so
	// GetAvailableSlot offers the next egg another place.
	slot->placedEgg = egg;
	egg->LieStill();
	egg->MoveInto(EggState::Incubating, itemsSavingProps->itemUniqueId, itemsSavingProps->Key(), slot->slotIndex);
	// A new egg starts from zero. The place's own progress is 0 already, because
	// OnPickBabyFromSlot resets it along with the egg.
	egg->eggSaveData->incubationElapsedTime = 0;
	egg->GlideTo(slot->slotTransform);
	PlaySoundOf(eggPlaceSound);
	UpdateSlotUI(slot->slotIndex);
	UpdateCanvasVisibility();
}

// Unlike TryPlaceEgg, this plays no sound, doesn't glide, and leaves the egg's record as it is. An
// egg saved with 120 of 120 seconds is completed at once, so its chick can be taken without
// further warming.
bool Incubator::PlaceEggInSlot(Ref<Egg> egg, int slotIndex, float savedProgress) {
	if (slotIndex < 0 || slotIndex >= int(eggSlots.size()) || eggSlots[std::size_t(slotIndex)].IsOccupied())
		return false;
	IncubatorEggSlot& slot = eggSlots[std::size_t(slotIndex)];
	slot.placedEgg = egg;
	slot.incubationProgress = savedProgress;
	slot.isCompleted = savedProgress >= incubationDuration;
	egg->LieStill();
	PutInto(egg->Object(), slot.slotTransform);
	UpdateSlotUI(slotIndex);
	UpdateCanvasVisibility();
	return true;
}

void Incubator::OnEveryFrame() {
	BusinessFurniture::OnEveryFrame();
	// Warming pauses while the incubator isn't placed. The progress stays in the places and goes
	// on from there later.
	if (!itemsSavingProps || !itemsSavingProps->isPlacedRight)
		return;
	// The flag is built anew from the places in each pass, so it falls after the last finished
	// chick is taken. The old value limits the alarm to the change from none to some: a second egg
	// that finishes while the first still waits plays its own sound, but no alarm.
	const bool hadCompletedEggs = std::exchange(hasAnyCompletedEggs, false);
	for (IncubatorEggSlot& slot : eggSlots) {
		if (slot.IsOccupied() && !slot.isCompleted)
			Warm(slot);
		hasAnyCompletedEggs = hasAnyCompletedEggs || slot.isCompleted;
	}
	if (hasAnyCompletedEggs && !hadCompletedEggs)
		PlayAlarm();
}

// Needs an occupied place, since it writes to the egg's record.
void Incubator::Warm(IncubatorEggSlot& slot) {
	// The cap makes the last step end exactly on the duration. With 119.99 seconds and a frame of
	// 0.02, the result is 120 and not 120.01, so the display doesn't go past 100%.
	slot.incubationProgress = std::min(slot.incubationProgress + FrameTime(), incubationDuration);
	slot.placedEgg->eggSaveData->incubationElapsedTime = slot.incubationProgress;
	slot.isCompleted = slot.incubationProgress >= incubationDuration;
	if (slot.isCompleted)
		PlaySoundOf(incubationCompleteSound);
	UpdateSlotUI(slot.slotIndex);
}

void Incubator::PlayAlarm() { PlaySoundOf(alarmSound); }

// Gives the player the chick that has hatched.
void Incubator::OnPickBabyFromSlot(int slotIndex) {
	if (slotIndex < 0 || slotIndex >= int(eggSlots.size()))
		return;
	IncubatorEggSlot& slot = eggSlots[std::size_t(slotIndex)];
	if (!slot.isCompleted) {
		Say("Egg Not Ready Yet!");
		return;
	}
	const Ref<Egg> egg = slot.placedEgg;
	const Ref<AnimalItemData> kind = egg->sourceAnimalData;
	const Ref<SceneObject> baby = AnimalManager::GetCurrentStagePrefab(*kind, AnimalGrowthStage::Baby);
	// Nothing has changed up to here, so without a chick to spawn the egg simply stays in its
	// place.
	if (!baby) {
		LogError("Baby stage data not found!");
		return;
	}
	// The height of the random offset is dropped, so the chick appears level with the spawn point
	// and only shifted sideways.
	const Vec3 aside = RandomInSphere() * spawnRadius;
	const Ref<AnimalBase> chick = Spawn(baby, babySpawnPoint->Position() + Vec3{aside.x, 0, aside.z})->Find<AnimalBase>();
	chick->BecomeKind(kind);
	chick->OnNewSpawnItem();

	// The egg leaves the manager before its object is destroyed, while its number can still be
	// read from its record.
	EggManager::instance->RemoveEgg(egg->eggSaveData->eggUniqueId);
	egg->objectDestroyed = true;
	Destroy(egg->Object());
	// Keeps the joint and the index, and sets the rest back to the defaults: no egg, progress 0,
	// not completed. A leftover isCompleted would keep the alarm flag up for an empty place.
	slot = {slot.slotTransform, slot.slotIndex, none};
	UpdateSlotUI(slotIndex);
	UpdateCanvasVisibility();
}

// ---- the display

void Incubator::UpdateSlotUI(int slotIndex) {
	// The display may have fewer rows than the model has places, or more. With 4 rows and 6
	// places, the places 4 and 5 go without a row.
	if (slotIndex < 0 || slotIndex >= int(std::min(slotUIElements.size(), eggSlots.size())))
		return;
	const IncubatorEggSlot& slot = eggSlots[std::size_t(slotIndex)];
	const Ref<IncubatorSlotUI> row = slotUIElements[std::size_t(slotIndex)];
	if (slot.IsOccupied())
		row->ShowProgress(slot.incubationProgress / incubationDuration);
	else
		row->ShowEmpty();
}

void Incubator::UpdateAllUI() {
	for (const IncubatorEggSlot& slot : eggSlots)
		UpdateSlotUI(slot.slotIndex);
}

void Incubator::UpdateCanvasVisibility() { IfThere(incubatorCanvas)->Activate(HasAnyEggs()); }

// ---- joining and leaving the farm's registry

void Incubator::OnJoin() { FarmManager::instance->Enrol(FarmContainerType::Incubator, *this); }
void Incubator::OnSetDown() { RewardXps(0); }
void Incubator::OnLeave() { FarmManager::instance->RemoveContainer(FarmContainerType::Incubator, itemsSavingProps->itemUniqueId); }
