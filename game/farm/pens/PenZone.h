#pragma once
#include "game/business/UnlockSign.h"
#include "game/farm/hub/FarmPlace.h"
#include "game/farm/pens/PenZoneSaveData.h"
#include "game/player/world/DoorOpen.h"

enum class PenType { Generic, EggPen, IncubationPen, BreedingPen, MilkPen, Nursery, Crop };

// A fenced part of the farm, with a gate, a board that sells it, and trash that the player clears after buying it.
class PenZone : public Behaviour, public FarmPlace {
public:
	int FIELD(penID) = 0; // the pen's index in PensManager's list
	PenType FIELD(penType) = PenType::Generic;
	Ref<SceneObject> FIELD(initialTrashContainer);
	Ref<UnlockSign> FIELD(lock); // sells the pen, and bars the way until then
	Ref<SceneObject> FIELD(doorTrigger);
	int FIELD(cleaningMoney) = 0; // coins for clearing the pen's trash
	int FIELD(cleaningXP) = 16;
	int FIELD(firstPenXP) = 25; // XP for buying the first pen
	int FIELD(penXP) = 10;
	Ref<DoorOpen> FIELD(doorScript);

	int totalDustBinTrash = 0, inactiveCountofDustbinTrash = 0;
	bool unlocked = false, isGameStarted = false;
	Shared<PenZoneSaveData> penZoneSavedData; // none until the pen has a record

	void OnCreated() override;
	virtual Routine InitializePenZoneData(Shared<PenZoneSaveData> record);
	virtual void LoadSavePenData();
	virtual void InitializeList() {}
	virtual void OnLoadTypeSpecificData() {}
	virtual void OnAfterBaseInitialized() {}
	virtual void OnAfterUnlock() {}
	virtual void OnPlayerEnteredPen() {}
	virtual bool HandleZoneSpecificProgress() = 0; // fills the progress line; returns false if there is nothing to say

	// ---- buying the pen

	void CheckLockObj();
	bool CanUnlockPen(); // this and UnlockPen() tell the player why they refuse
	bool UnlockPen();
	void OnRVWatchSuccessToUnlockPen();

	// ---- trash

	void CheckTrashBoolInStart();
	void TurnOnOrOffTrash(bool isCleaned, Ref<SceneObject> parent);
	void OnRemoveDustBinTrash();
	void EnablePenTrashOutline();
	void UpdateInActiveCountOfTrash() { inactiveCountofDustbinTrash++; }
	int GetInActiveCountOfTrash() const { return inactiveCountofDustbinTrash; }
	bool AreAllInitialTrashTasksCompleted() const;

	void UpdateGameProgressBar(bool isEntering); // updates the progress line; call it when something in the pen has changed
	void OnTriggerWithPen(bool isEntering);
	bool IsPlayerThere() const override;
	void OnChangeGameStatus(bool enable) { isGameStarted = enable; }

	std::string Name() const; // returns the name of the pen's animals, as on the board
	bool IsUnlocked() const { return unlocked; }
	int GetPenId() const { return penID; }
	PenType GetPenType() const { return penType; }

private:
	void ResumeClearing();
	void OnLockChanged();
	void CompleteUnlock();
	void HandlePenUnlockTutorialAndXP();
};
