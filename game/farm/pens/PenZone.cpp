#include "game/farm/pens/PenZone.h"

#include "engine/core/Register.h"
#include "engine/render/Effects.h"
#include "engine/ui/Widgets.h"
#include "game/farm/pens/PensManager.h"
#include "game/player/world/DoorOpen.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"

REGISTER(PenZone)

static constexpr float popupSeconds = 2;
static constexpr int firstPenXP = 25, penXP = 10, cleaningXP = 16;

static const std::string cleaningLesson = "Pen1_Cleaning", purchase = "P1_Purchase";

// ---- start-up

Routine PenZone::InitializePenZoneData(Shared<PenZoneSaveData> record) {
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
	CheckTrashBoolInStart();
	if (AreAllInitialTrashTasksCompleted())
		inactiveCountofDustbinTrash = totalDustBinTrash;
	OnLoadTypeSpecificData();
}

// ---- the board at the gate

static int PlayerLevel() {
	return PlayerDataManager::instance->playerData->playerLevel;
}

void PenZone::CheckLockObj() {
	const Shared<PenZoneSaveData> record = PensManager::instance->GetPenSaveData(penID);
	unlocked = record && record->isUnlocked;
	IfThere(lockObject)->Activate(!unlocked);
	if (unlocked) {
		IfThere(doorScript)->isLock = false;
		IfThere(doorTrigger)->Activate();
		return;
	}
	const Ref<UIController> screen = UIController::instance;
	const bool isReached = PlayerLevel() >= unlockLevel;
	for (const Ref<Image>& image : lockBtnImgs)
		image->Show(isReached ? screen->unPurchase3dBtnImg : screen->lock3dBtnImg);
	for (const Ref<Label>& label : lockPriceTexts) {
		label->colour = isReached ? screen->unPurchasedBtnTxtClr : screen->lock3dBtnTxtClr;
		ShowLocalized(label, isReached ? ToText(penPrice) : Format("Level {0}", unlockLevel));
	}
	UpdateTextOnRVLock();
}

void PenZone::UpdateTextOnRVLock() {
	const Shared<PenZoneSaveData> record = PensManager::instance->GetPenSaveData(penID);
	for (const Ref<SceneObject>& button : rvLockBtnImgs)
		button->Activate(PlayerLevel() >= unlockLevel);
	for (const Ref<Label>& label : rvWatchedLockTexts)
		ShowPlain(label, Format("{0}/{1}", record ? record->rvWatchedToUnlockPen : 0, rvNeedToWatchToUnlockPen));
}

// ---- buying it

bool PenZone::UnlockPen() {
	const Shared<PenZoneSaveData> record = PensManager::instance->GetPenSaveData(penID);
	if (record && record->isUnlocked)
		return false;
	const Ref<UIController> screen = UIController::instance;
	if (PlayerLevel() < unlockLevel) {
		GameManager::instance->CallFireBase(Format("PenUnlkLev{0}", penID));
		screen->EnablePopupNotification(Format("Pen Will Unlock At Level {0}", unlockLevel), popupSeconds);
		return false;
	}
	if (PlayerDataManager::instance->playerData->playerCoin < penPrice) {
		GameManager::instance->CallFireBase(Format("NoCshPen{0}", penID));
		screen->EnableNoCashPanel();
		return false;
	}
	screen->Pay(penPrice);
	CompleteUnlock(RecordForUnlocking());
	HandlePenUnlockTutorialAndXP();
	return true;
}

void PenZone::OnRVWatchSuccessToUnlockPen() {
	const Shared<PenZoneSaveData> record = RecordForUnlocking();
	if (record->isUnlocked)
		return;
	if (++record->rvWatchedToUnlockPen < rvNeedToWatchToUnlockPen) {
		UpdateTextOnRVLock();
		return;
	}
	CompleteUnlock(record);
	HandlePenUnlockTutorialAndXP();
}

Shared<PenZoneSaveData> PenZone::RecordForUnlocking() {
	const Ref<PensManager> pens = PensManager::instance;
	if (const Shared<PenZoneSaveData> known = pens->GetPenSaveData(penID))
		return known;
	const Shared<PenZoneSaveData> record = New<PenZoneSaveData>();
	record->penId = penID;
	pens->pensSaveableData->pensData.push_back(record);
	return record;
}

void PenZone::CompleteUnlock(Shared<PenZoneSaveData> record) {
	record->rvWatchedToUnlockPen = 0;
	record->isUnlocked = true;
	penZoneSavedData = record;
	totalDustBinTrash = initialTrashContainer->ChildCount();
	UIController::instance->DisplayInstructions("Pen Unlocked!");
	GameManager::instance->CallFireBase(Format("PenUnlocked{0}", penID));
	CheckLockObj();
	InitializeList();
	UpdateGameProgressBar(true);
	OnAfterUnlock();
}

// The first pen is bought in a lesson, which may have been completed without buying.
void PenZone::HandlePenUnlockTutorialAndXP() {
	if (penID != 0) {
		UIController::instance->EarnXP(penXP);
		return;
	}
	const Ref<GameTutorialManager> tutorial = GameTutorialManager::instance;
	if (!tutorial->IsAreaTutorialComplete(cleaningLesson, purchase, "P1_GotoPen"))
		tutorial->OnSubTaskComplete(purchase, "P1_GotoPen", cleaningLesson);
	if (tutorial->IsAreaTutorialComplete(cleaningLesson, purchase, "P1_BuyAction"))
		return;
	tutorial->OnSubTaskComplete(purchase, "P1_BuyAction", cleaningLesson);
	EnablePenTrashOutline();
	UIController::instance->EarnXP(firstPenXP);
}

// ---- its trash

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

void PenZone::OnRemoveDustBinTrash() {
	if (!penZoneSavedData)
		return;
	if (++inactiveCountofDustbinTrash >= totalDustBinTrash) {
		penZoneSavedData->isDustbinTrashCleaned = true;
		GameTutorialManager::instance->SetSubTaskToComplete(cleaningLesson, "P1_TrashPick", true);
		UIController::instance->EnablePlayerStoreBtnOnTrashRemove();
		UIController::instance->EarnXP(cleaningXP);
	}
	UpdateGameProgressBar(true);
}

void PenZone::EnablePenTrashOutline() {
	for (const Ref<SceneObject>& piece : initialTrashContainer->Children())
		Highlight(piece, true);
}

// ---- the player in it

void PenZone::UpdateGameProgressBar(bool isEntering) {
	const Ref<UIController> screen = UIController::instance;
	if (!isEntering)
		screen->DisableProgressBar();
	else if (!PensManager::instance->isPlayerAtPenZone || !penZoneSavedData)
		return;
	else if (!AreAllInitialTrashTasksCompleted())
		screen->SetAreaProgress("Dustbin Trash ", true, inactiveCountofDustbinTrash, totalDustBinTrash);
	else if (!HandleZoneSpecificProgress())
		screen->UpdateGameProgressText(false, "");
}

void PenZone::OnTriggerWithPen(bool isEntering) {
	UpdateGameProgressBar(isEntering);
	if (isEntering)
		OnPlayerEnteredPen();
}
