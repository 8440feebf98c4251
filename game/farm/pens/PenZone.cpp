/*
 * Takes a pen from locked to bought to cleared of trash, and keeps its save record in step. A
 * change of the lock arrives in OnLockChanged(), which goes on to CompleteUnlock() once the pen is
 * bought. Removed trash is counted against the pieces in the container, and this count decides
 * both the reward and the progress line. Derived pens add their own steps to loading, unlocking
 * and progress through the virtual methods.
 */
#include "game/farm/pens/PenZone.h"

#include "engine/core/Register.h"
#include "engine/render/Effects.h"
#include "engine/ui/Widgets.h"
#include "game/business/furniture/Places.h"
#include "game/farm/pens/PensManager.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/app/GameController.h"
#include "game/ui/UIController.h"

REGISTER(PenZone)

static const Lesson purchase{"Pen1_Cleaning", "P1_Purchase"}, cleaning{"Pen1_Cleaning", "P1_TrashPick"};

// ---- start-up

void PenZone::OnCreated() {
	lock->tooEarlyEvent = Format("PenUnlkLev{0}", penID);
	lock->noMoneyEvent = Format("NoCshPen{0}", penID);
	lock->unlockedEvent = Format("PenUnlocked{0}", penID);
	lock->onChange.Subscribe({this, &PenZone::OnLockChanged});
}

Routine PenZone::InitializePenZoneData(Shared<PenZoneSaveData> record) {
	// The record is set first, because LoadSavePenData() reads the trash state from it.
	// InitializeList() comes next, so that a derived pen has its lists before
	// OnLoadTypeSpecificData() runs.
	penZoneSavedData = record;
	InitializeList();
	LoadSavePenData();
	OnAfterBaseInitialized();
	GameController::instance->changeGameStatus.Subscribe({this, &PenZone::OnChangeGameStatus});
	Await(NextFrame());
}

void PenZone::LoadSavePenData() {
	totalDustBinTrash = initialTrashContainer->ChildCount();
	CheckLockObj();
	// Shows or hides the trash as a whole. ResumeClearing() has to come later, or the pieces it
	// hides would be shown again.
	CheckTrashBoolInStart();
	if (AreAllInitialTrashTasksCompleted())
		inactiveCountofDustbinTrash = totalDustBinTrash;
	else if (penZoneSavedData)
		ResumeClearing();
	OnLoadTypeSpecificData();
}

// ---- buying the pen at the board

std::string PenZone::Name() const { return lock->Object()->Child("title")->Find<Label>()->text; }

void PenZone::CheckLockObj() {
	// Asks the manager instead of using penZoneSavedData, because this also runs for pens that
	// were never initialized with a record. Without a record the pen is locked, with no ads
	// watched.
	const Shared<PenZoneSaveData> record = PensManager::instance->GetPenSaveData(penID);
	unlocked = record && record->isUnlocked;
	lock->Restore(unlocked, record ? record->rvWatchedToUnlockPen : 0);
	if (unlocked) {
		doorScript->isLock = false;
		IfThere(doorTrigger)->Activate();
	}
}

bool PenZone::CanUnlockPen() { return lock->MayBuy(); }
bool PenZone::UnlockPen() { return lock->Buy(); }
void PenZone::OnRVWatchSuccessToUnlockPen() { lock->OnAdWatched(); }

void PenZone::OnLockChanged() {
	const Ref<PensManager> pens = PensManager::instance;
	penZoneSavedData = pens->GetPenSaveData(penID);
	// The record is made the first time the lock changes, and joins the manager's list, where
	// CheckLockObj() looks it up.
	if (!penZoneSavedData) {
		penZoneSavedData = New<PenZoneSaveData>();
		penZoneSavedData->penId = penID;
		pens->pensSaveableData->pensData.push_back(penZoneSavedData);
	}
	// Watched ads only count towards buying the pen, so the number returns to 0 once it is bought.
	penZoneSavedData->rvWatchedToUnlockPen = lock->isUnlocked ? 0 : lock->adsWatched;
	if (lock->isUnlocked)
		CompleteUnlock();
}

void PenZone::CompleteUnlock() {
	// Must be set before CheckLockObj(), which reads it back from the record to set the unlocked
	// flag and open the gate.
	penZoneSavedData->isUnlocked = true;
	totalDustBinTrash = initialTrashContainer->ChildCount();
	CheckLockObj();
	InitializeList();
	UpdateGameProgressBar(true);
	OnAfterUnlock();
	HandlePenUnlockTutorialAndXP();
}

// Gives XP for the pen, but not for the first one when its lesson was completed before.
void PenZone::HandlePenUnlockTutorialAndXP() {
	if (penID != 0) {
		EarnXP(penXP);
		return;
	}
	purchase.Teach("P1_GotoPen");
	if (purchase.IsDone("P1_BuyAction"))
		return;
	purchase.Teach("P1_BuyAction");
	EnablePenTrashOutline();
	EarnXP(firstPenXP);
}

// ---- trash

bool PenZone::AreAllInitialTrashTasksCompleted() const {
	return penZoneSavedData && penZoneSavedData->isDustbinTrashCleaned;
}

void PenZone::CheckTrashBoolInStart() {
	TurnOnOrOffTrash(AreAllInitialTrashTasksCompleted(), initialTrashContainer);
	if (AreAllInitialTrashTasksCompleted())
		UIController::instance->EnablePlayerStoreBtnOnTrashRemove();
}

void PenZone::TurnOnOrOffTrash(bool isCleaned, Ref<SceneObject> parent) {
	for (const Ref<SceneObject>& piece : parent->Children())
		piece->Activate(!isCleaned);
}

// Hides the trash that the player had removed before he left the game, and counts it for the lesson.
void PenZone::ResumeClearing() {
	// Only the number of removed pieces is saved, not which ones. With removedTrash at 3, three
	// pieces are hidden, and in pen 0 the steps P1_Trash_S_0 to P1_Trash_S_2 are taught.
	inactiveCountofDustbinTrash = penZoneSavedData->removedTrash;
	HideFirst(initialTrashContainer, inactiveCountofDustbinTrash);
	for (int i = 0; penID == 0 && i < inactiveCountofDustbinTrash; i++)
		cleaning.Teach(Format("P1_Trash_S_{0}", i));
	if (inactiveCountofDustbinTrash > 0)
		EnablePenTrashOutline();
}

void PenZone::OnRemoveDustBinTrash() {
	if (!penZoneSavedData)
		return;
	// Stored at every piece, so that clearing can resume after a restart. With 10 pieces, the
	// tenth call brings the count to 10, marks the pen as cleaned and gives the rewards.
	penZoneSavedData->removedTrash = ++inactiveCountofDustbinTrash;
	if (inactiveCountofDustbinTrash >= totalDustBinTrash) {
		penZoneSavedData->isDustbinTrashCleaned = true;
		cleaning.Complete();
		UIController::instance->EnablePlayerStoreBtnOnTrashRemove();
		EarnXP(cleaningXP);
		if (cleaningMoney > 0)
			Earn(cleaningMoney);
	}
	// Comes after the cleaned mark is set, so that the last piece already moves the line on from
	// trash to the pen's own needs.
	UpdateGameProgressBar(true);
}

void PenZone::EnablePenTrashOutline() {
	for (const Ref<SceneObject>& piece : initialTrashContainer->Children())
		Highlight(piece, true);
}

// ---- the player in the pen

bool PenZone::IsPlayerThere() const {
	const Ref<PensManager> pens = PensManager::instance;
	return pens->isPlayerAtPenZone && pens->playerAtPenAreaId == penID && penZoneSavedData;
}

void PenZone::UpdateGameProgressBar(bool isEntering) {
	const Ref<UIController> screen = UIController::instance;
	// Leaving turns the line off at once. Otherwise the call is ignored unless the player is in
	// this pen, so a change elsewhere can't overwrite the line. Trash goes before the pen's own
	// needs, and an empty text is shown when there are none.
	if (!isEntering)
		screen->DisableProgressBar();
	else if (!IsPlayerThere())
		return;
	else if (!AreAllInitialTrashTasksCompleted())
		screen->SetAreaProgress("Dustbin Trash ", true, inactiveCountofDustbinTrash, totalDustBinTrash);
	else if (!HandleZoneSpecificProgress())
		ShowNeed("");
}

void PenZone::OnTriggerWithPen(bool isEntering) {
	UpdateGameProgressBar(isEntering);
	if (isEntering)
		OnPlayerEnteredPen();
}
