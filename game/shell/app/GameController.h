#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

class Camera;
class EnvironmentInitializer;

// The gameplay scene's own record.
struct GameData : Record {
	int FIELD(currentDay) = 1;
	float FIELD(currentTime) = 20; // seconds of play since six in the morning; 20 is eight o'clock
	std::string FIELD(gunShopName) = "GUN SHOP";
	bool FIELD(gunShopOpenStatus) = false;
	int FIELD(gunShopCustomerServed) = 0;
	bool FIELD(sellmachinePurchased) = false;
	std::string FIELD(utcForLoyaltyReward);
};

// One line of what is left to do in a business.
struct AreaProgressTask : Record {
	std::string FIELD(taskId);
	std::string FIELD(taskText);
	bool FIELD(isTaskComplete) = false;
};

// The hub of the gameplay scene: starts its managers in order, saves the game, runs the ad, heartbeat
// and autosave timers, and knows what the player holds. Its functions are in game/start, since they use all rooms.
class GameController : public Behaviour {
public:
	enum class SavingMsgType { InProgress, NotSaved, Completed };

	static inline Ref<GameController> instance;

	int FIELD(dayCycleMinutes) = 4;
	float FIELD(autoSaveTimeInterval) = 180;
	Ref<Camera> FIELD(gameMainCamera);
	MaterialName FIELD(invalidPlacerMaterial);
	Ref<SceneObject> FIELD(parentOFPickedObj); // the hand, under the camera
	Ref<SceneObject> FIELD(furnitureParent);
	Ref<SceneObject> FIELD(toolParent);
	Ref<SceneObject> FIELD(trolley);
	Ref<EnvironmentInitializer> FIELD(envInitializer);

	Ref<SceneObject> currentPicketItem;
	Ref<SceneObject> currentPickedTool;
	bool canPickItem = true;
	bool isMountedOnTrolley = false;
	bool isXPBoosted = false; // XP that the booster covers count twice
	Shared<GameData> gameData;
	bool gameStarted = false;

	Event<bool> changeGameStatus; // true: the game is ready
	Event<> onTutorialInitialization;
	Event<> onProgress; // at the start, and when a level, a lesson or a purchase may have unlocked something
	Event<> onLessonsLetGo; // once, a moment after the last important lesson: thieves may come

	void OnCreated() override;
	void OnFirstFrame() override;
	void OnEveryFrame() override;
	void OnPause(bool paused) override;

	void UpdateGameStatus(bool started);
	Routine OnTutorialComplete();

	// A manager with something to save registers its save method while it initialises.
	void AddSavingAction(Action<bool> save);
	void ClearSavedActions();
	void OPERATION(SaveData)(bool instantSaving);
	Routine SaveStepByStep();
	static Routine OnAfterSaveCallback(std::string msg, SavingMsgType type);
	void DataSavedOnPause();
	bool IsSavingInProgress() const;
	void SaveDeviceID(bool instantSaving);
	void SaveGameData(bool instantSaving);
	void SaveUTC();

	void UpdateCurrentPickedItem(Ref<SceneObject> item) { currentPicketItem = item; }
	void UpdateCurrentPickedTool(Ref<SceneObject> tool) { currentPickedTool = tool; }
	void CanPickItem(bool can) { canPickItem = can; }
	bool IsAlreadyPickedItem() const { return currentPicketItem || !canPickItem; }
	void OnItemPutAway(); // call when the player has put the carried item into its place, such as a rack
	bool HasJustPutItemAway() const; // true for a second: one tap too many, even a slow one, mustn't take up the rack
	void SetTrolleyMounting(bool mounted) { isMountedOnTrolley = mounted; }
	bool IsMountedOnTrolley() const { return isMountedOnTrolley; }
	bool HoldsNothing() const { return !currentPicketItem && !currentPickedTool; }
	bool AreHandsFree() const { return HoldsNothing() && !isMountedOnTrolley; } // false also while the player pushes the trolley
	// Returns whether the player has the thing in his hands, on furniture there, or on the trolley that he pushes.
	bool IsCarried(const SceneObject& thing) const { return (currentPicketItem && thing.IsBelow(*currentPicketItem)) || (trolley && thing.IsBelow(*trolley)); }

	void UpdateGameQualitySettings(int quality);
	static constexpr float usualSensitivity = 8; // how fast the view turns, until the player chooses another value
	void UpdatePlayerSensitivity(float sensitivity);

	void UpdateGunShopName(const std::string& name);
	void OnGunShopCustomerServed();
	bool CanPurchaseSellMachine() const;
	void OnPurchaseSellMachine();
	void UpdateGameTime();
	float SecondsOf(float days) const { return float(dayCycleMinutes) * days * 60; } // returns seconds of play

	void ResetAdsTimer();
	int CalculateAdsRequired(int totalCost) const;
	void UpdateXP(int val, bool useXpBooster);

	void OnMotelCustomerServed();

private:
	Routine InitilizeGame();
	void TickInterstitial();
	void TickHeartbeat();
	void TickAutoSave();

	std::vector<Action<bool>> savingActions;
	float adsTimer = 0, firebaseTimer = 0, autoSaveTimer = 0;
	int firebaseQuarter = 0;
	double putAwayAt = -10; // when the player last put an item away, in GameTime()
	bool isDataInitialized = false, isSavingData = false, savesAgain = false, initializationComplete = false;
	bool isJustBack = false; // true until offers know how long the player was away: saves keep the time of his last visit
};
