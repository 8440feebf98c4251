#include "game/shell/app/GameController.h"

#include "engine/core/Register.h"
#include "engine/core/Time.h"
#include "engine/data/Preferences.h"
#include "engine/render/Camera.h"
#include "game/business/Business.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/interaction/EnvInteract.h"
#include "game/player/interaction/Interruptions.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/player/tools/ToolsManager.h"
#include "game/player/world/Playervehiclemanager.h"
#include "game/progression/LevelManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/progression/tutorial/TutorialManager.h"
#include "game/services/shop/IAPUiManager.h"
#include "game/services/shop/StoreManager.h"
#include "game/shell/EnvironmentManager.h"
#include "game/shell/GamePlaySound.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/ads/AdsMediationManager.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/save/PlayServicesManager.h"
#include "game/start/EnvironmentInitializer.h"
#include "game/ui/UIController.h"

#include <algorithm>
#include <chrono>
#include <cmath>

REGISTER(GameData)
REGISTER(AreaProgressTask)
REGISTER(GameController)

static constexpr float heartbeatInterval = 240;
static constexpr int shownAdSeconds = 5;

static void ShowLoading(const std::string& text) {
	GameManager::instance->EnableLoadingScreen(true, text);
}

// Registers the profile and the device first, so that every save begins with them.
void GameController::OnCreated() {
	if (!BecomeInstance(instance))
		return;
	AddSavingAction({PlayerDataManager::instance, &PlayerDataManager::SavePlayerData});
	AddSavingAction({this, &GameController::SaveDeviceID});
}

void GameController::OnFirstFrame() {
	parentOFPickedObj->Activate();
	SetTimeScale(1);
	InitilizeGame();
	canPickItem = true;
}

Routine GameController::InitilizeGame() {
	Await(NextFrame());
	if (!envInitializer) {
		LogError("Initializer Not Assigned!");
		ShowLoading("Failed To Find Initializer");
		co_return;
	}

	IfThere(GamePlaySound::instance)->OnChangeMusicGamePlay();
	changeGameStatus.Subscribe({this, &GameController::UpdateGameStatus});
	Report("ScnLoaded");
	ShowLoading("Loading Game Data");
	Await(NextFrame());

	IfThere(AdsMediationManager::instance)->DisplayBanner();
	if (!gameData)
		gameData = PlayServicesManager::instance->FetchOrNew<GameData>("_gameData");
	AddSavingAction({this, &GameController::SaveGameData});
	Await(NextFrame());

	ShowLoading("Loading Purchased Items Data");
	if (const auto vehicles = Playervehiclemanager::instance)
		Await(vehicles->InitializeVehicleData()); // before items, which may lie on a vehicle
	if (const auto items = ItemsSavingManager::instance)
		Await(items->LoadAndSpawnItems());
	Await(NextFrame());

	Await(envInitializer->InitializeEnvironment());
	for (const Ref<Business>& business : Scene()->FindAllBelow<Business>())
		if (!business->record)
			LogError("{0} doesn't know whether it was bought: its map's EnvironmentInitializer has to call its Restore", business->Object()->name);
	Await(NextFrame());

	ShowLoading("Finalizing Data");
	IfThere(IAPUiManager::instance)->InitializeIAPPanel();
	Await(Frames(2));

	const Shared<PlayerData> player = PlayerDataManager::instance->playerData;
	UpdateGameQualitySettings(player->selectedQualitySettings);
	UpdatePlayerSensitivity(GetPreference("Sensitivity", usualSensitivity));
	Await(NextFrame());

	if (const auto tutorial = GameTutorialManager::instance) {
		Await(tutorial->InitializeTutorial());
		tutorial->onAreaLeft.Subscribe({this, [this](const std::string&) { ResetAdsTimer(); }}); // no ad right after a lesson
	}
	Await(NextFrame());

	player->qualityPnlDisplayed = true;
	Report("DataLoaded");
	ShowLoading("Updating Game UI");
	if (const auto screen = UIController::instance)
		Await(screen->InitializeUIController());
	Await(NextFrame());

	IfThere(UIController::instance)->SetPlayerCurrency();
	if (!CanPurchaseSellMachine())
		IfThere(ToolsManager::instance)->UpdateSellMachineStatus(true);
	envInitializer->SetActiveBusiness();
	Await(NextFrame());

	changeGameStatus.Raise(true);
	onTutorialInitialization.Raise();
	onProgress.Raise();
	IfThere(GameTutorialManager::instance)->CheckToDisplayTutorial();
	if (const auto guides = TutorialManager::instance)
		Await(guides->InitializeTutorialData());

	isDataInitialized = true; // from here on, saves work: the next step saves purchases
	ShowLoading("Checking Pending Purchases!");
	if (const auto store = StoreManager::instance)
		Await(store->CheckForPendingPurchases());
	Await(Seconds(1.5));

	IfThere(EnvironmentManager::instance)->StartEnvironmentCycle();
	Await(NextFrame()); // in this frame, clock and light change to the time of day
	GameManager::instance->EnableLoadingScreen(false, "");
	GameManager::instance->LetNotificationGo();
	IfThere(LevelManager::instance)->CheckForLevelUp(); // for a level that was reached right before the last game ended
	Report("CntrlGvn");
}

void GameController::UpdateGameStatus(bool started) {
	gameStarted = started;
}

Routine GameController::OnTutorialComplete() {
	if (initializationComplete)
		co_return;
	initializationComplete = isJustBack = true;
	Await(NextFrame());
	Await(Seconds(3.5));
	isJustBack = false;
	onLessonsLetGo.Raise();
}

// ---- the player's hands

void GameController::OnItemPutAway() {
	currentPicketItem = none;
	putAwayAt = GameTime();
}

bool GameController::HasJustPutItemAway() const { return GameTime() - putAwayAt < 1; }

// ---- saving

void GameController::AddSavingAction(Action<bool> save) {
	savingActions.push_back(save);
}

void GameController::ClearSavedActions() {
	savingActions.clear();
}

// Collects all records and writes the save file. The record of a manager that fails to save, or that didn't start, stays as it was.
void GameController::SaveData(bool) {
	if (!isDataInitialized)
		return;
	if (std::exchange(isSavingData, true)) {
		savesAgain = true; // saves once more afterwards, since something has changed, such as a purchase
		return;
	}
	for (const Action<bool>& save : std::vector(savingActions))
		save(true);
	PlayServicesManager::instance->SaveAllData(true);
}

// Collects the records, a few in each frame, without writing the file.
Routine GameController::SaveStepByStep() {
	IfThere(UIController::instance)->EnableSavingProgressNotification(true);
	IfThere(UIController::instance)->UpdateSavingProgressText("Saving Progress!", int(SavingMsgType::InProgress));
	for (std::size_t i = 0; i < savingActions.size(); i++) {
		savingActions[i](false);
		if (i % 5 == 4)
			Await(NextFrame());
	}
	Await(RealSeconds(0.5));
}

// Shows whether the game was saved. It is static, so that the notice also ends if the scene changes meanwhile.
Routine GameController::OnAfterSaveCallback(std::string msg, SavingMsgType type) {
	IfThere(UIController::instance)->EnableSavingProgressNotification(true);
	IfThere(UIController::instance)->UpdateSavingProgressText(msg, int(type));
	Await(RealSeconds(2));
	IfThere(UIController::instance)->EnableSavingProgressNotification(false);
	if (instance) {
		instance->isSavingData = false;
		instance->autoSaveTimer = 0;
		if (std::exchange(instance->savesAgain, false))
			instance->SaveData(true);
	}
}

void GameController::DataSavedOnPause() {
	isSavingData = false;
}

bool GameController::IsSavingInProgress() const {
	return isSavingData;
}

void GameController::SaveDeviceID(bool) {
	if (isDataInitialized)
		PlayServicesManager::instance->AddUserDeviceID();
}

void GameController::SaveGameData(bool) {
	if (!isDataInitialized || !gameData)
		return;
	if (!isJustBack)
		SaveUTC();
	PlayServicesManager::instance->AddFileInGameData("_gameData", gameData);
}

// Stores the present time in milliseconds since 1970.
void GameController::SaveUTC() {
	const auto now = std::chrono::system_clock::now().time_since_epoch();
	IfThere(gameData)->utcForLoyaltyReward = ToText(std::chrono::duration_cast<std::chrono::milliseconds>(now).count());
}

void GameController::OnPause(bool paused) {
	if (paused)
		SaveData(true);
}

// ---- timers

void GameController::OnEveryFrame() {
	if (!gameStarted)
		return;
	TickInterstitial();
	TickHeartbeat();
	TickAutoSave();
}

// Runs the timer for ads. The screen counts its last seconds down if an ad is ready and lessons allow ads.
void GameController::TickInterstitial() {
	const Ref<AdsMediationManager> ads = AdsMediationManager::instance;
	const float remaining = std::ceil(GameManager::instance->inGameAdsTimer - adsTimer); // a float: the remote value may be very large
	const bool isOccupied = !MayShowAd();
	bool isCounting = false;
	if (ads && isOccupied) // also delays ads at breaks, such as after a pause
		ads->interAdDelayTimer = std::max(ads->interAdDelayTimer, float(shownAdSeconds));
	if (remaining > shownAdSeconds) {
		adsTimer += FrameTime();
	} else if (isOccupied || IsAtWork()) {
		adsTimer = GameManager::instance->inGameAdsTimer - shownAdSeconds; // the countdown starts anew afterwards
	} else if (!ads || !ads->CanShowInterstitial()) {
		// the timer waits until an ad is ready
	} else if (!May(Permission::SeeAds)) {
		adsTimer = 0;
	} else {
		adsTimer += FrameTime();
		isCounting = true;
	}
	IfThere(UIController::instance)->UpdateAdsTimer(isCounting ? int(remaining) : -1);
	if (isCounting && remaining <= 0) {
		adsTimer = 0;
		ads->ShowInterstitial();
		IfThere(EnvInteract::instance)->OnInGameAd();
	}
}

void GameController::TickHeartbeat() {
	firebaseTimer += FrameTime();
	if (firebaseTimer < heartbeatInterval)
		return;
	firebaseTimer = 0;
	firebaseQuarter++;
	Report(Format("Q_{0}", firebaseQuarter));
}

void GameController::TickAutoSave() {
	if (isSavingData)
		return;
	autoSaveTimer += FrameTime();
	if (autoSaveTimer >= autoSaveTimeInterval) {
		autoSaveTimer = 0;
		SaveData(true);
	}
}

void GameController::ResetAdsTimer() {
	adsTimer = 0;
	IfThere(UIController::instance)->UpdateAdsTimer(-1);
}

// ---- settings

void GameController::UpdateGameQualitySettings(int quality) {
	static constexpr struct { float fieldOfView, farDistance; } presets[] = {{45, 60}, {55, 75}, {60, 500}};
	if (quality < 0 || quality > 2 || !gameMainCamera)
		return;
	gameMainCamera->fieldOfView = presets[quality].fieldOfView;
	gameMainCamera->farDistance = presets[quality].farDistance;
}

void GameController::UpdatePlayerSensitivity(float sensitivity) {
	IfThere(Controlsmanager::instance)->UpdateSensitivity(sensitivity);
}

// ---- the scene's record

void GameController::UpdateGunShopName(const std::string& name) {
	gameData->gunShopName = name;
}

void GameController::OnGunShopCustomerServed() {
	gameData->gunShopCustomerServed++;
}

// Counts a served motel guest, together with the gun shop's customers: this count unlocks the supermarket.
void GameController::OnMotelCustomerServed() {
	OnGunShopCustomerServed();
}

bool GameController::CanPurchaseSellMachine() const {
	return !gameData->sellmachinePurchased;
}

void GameController::OnPurchaseSellMachine() {
	gameData->sellmachinePurchased = true;
	IfThere(ToolsManager::instance)->UpdateSellMachineStatus(true);
}

// Advances the time of day and shows it in steps of ten minutes. Time 0 is six o'clock in the morning.
void GameController::UpdateGameTime() {
	const float dayLength = float(dayCycleMinutes * 60);
	gameData->currentTime += FrameTime();
	if (gameData->currentTime > dayLength) {
		gameData->currentTime = 0;
		gameData->currentDay++;
	}
	const int minutes = 6 * 60 + int(gameData->currentTime / dayLength * 24 * 6) * 10;
	IfThere(UIController::instance)->UpdateGameTime(float(minutes % (24 * 60)), gameData->currentDay - 1 + minutes / (24 * 60));
}

// ---- rewards

int GameController::CalculateAdsRequired(int totalCost) const {
	const int thousands = totalCost / 1000;
	if (thousands < 1) return 1;
	if (thousands < 2) return 2;
	if (thousands < 10) return thousands + 2;
	return thousands;
}

void GameController::UpdateXP(int val, bool useXpBooster) {
	PlayerDataManager::instance->UpdateXP(val, useXpBooster);
}
