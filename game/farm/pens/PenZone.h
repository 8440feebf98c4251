#pragma once
#include "engine/core/Behaviour.h"
#include "game/farm/pens/PenZoneSaveData.h"

class DoorOpen;
class Image;
class Label;

enum class PenType { Generic, EggPen, IncubationPen, BreedingPen, MilkPen, Nursery, Crop };

// A fenced part of the farm, with a gate, a board that sells it, and trash to be cleared first.
class PenZone : public Behaviour {
public:
	int FIELD(penID) = 0; // its place in PensManager's list
	PenType FIELD(penType) = PenType::Generic;
	Ref<SceneObject> FIELD(initialTrashContainer);
	int FIELD(penPrice) = 0;
	int FIELD(unlockLevel) = 1;
	int FIELD(rvNeedToWatchToUnlockPen) = 1;
	Ref<SceneObject> FIELD(lockObject); // the board and the barrier
	std::vector<Ref<Image>> FIELD(lockBtnImgs);
	std::vector<Ref<Label>> FIELD(lockPriceTexts);
	std::vector<Ref<SceneObject>> FIELD(rvLockBtnImgs);
	std::vector<Ref<Label>> FIELD(rvWatchedLockTexts);
	Ref<SceneObject> FIELD(doorTrigger);
	Ref<DoorOpen> FIELD(doorScript);

	int totalDustBinTrash = 0, inactiveCountofDustbinTrash = 0;
	bool unlocked = false, isGameStarted = false;
	Shared<PenZoneSaveData> penZoneSavedData; // none until the pen has a record

	virtual Routine InitializePenZoneData(Shared<PenZoneSaveData> record);
	virtual void LoadSavePenData();
	virtual void InitializeList() {}
	virtual void OnLoadTypeSpecificData() {}
	virtual void OnAfterBaseInitialized() {}
	virtual void OnAfterUnlock() {}
	virtual void OnPlayerEnteredPen() {}
	virtual bool HandleZoneSpecificProgress() = 0; // fills the progress line; false: there is nothing to say

	// ---- buying it

	void CheckLockObj();
	void UpdateTextOnRVLock();
	bool UnlockPen(); // tells the player why not
	void OnRVWatchSuccessToUnlockPen();

	// ---- its trash

	void CheckTrashBoolInStart();
	void TurnOnOrOffTrash(bool isCleaned, Ref<SceneObject> parent);
	void OnRemoveDustBinTrash();
	void EnablePenTrashOutline();
	void UpdateInActiveCountOfTrash() { inactiveCountofDustbinTrash++; }
	int GetInActiveCountOfTrash() const { return inactiveCountofDustbinTrash; }
	bool AreAllInitialTrashTasksCompleted() const;

	void UpdateGameProgressBar(bool isEntering); // the line above the game; call it when something in the pen changed
	void OnTriggerWithPen(bool isEntering);
	void OnChangeGameStatus(bool enable) { isGameStarted = enable; }

	bool IsUnlocked() const { return unlocked; }
	int GetPenId() const { return penID; }
	PenType GetPenType() const { return penType; }

private:
	Shared<PenZoneSaveData> RecordForUnlocking();
	void CompleteUnlock(Shared<PenZoneSaveData> record);
	void HandlePenUnlockTutorialAndXP();
};
