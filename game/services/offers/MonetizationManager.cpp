/*
 * Times the offers in the world: hoverboards to borrow, drones that bring money boxes, and two
 * hints. InitilizeMonetizationManager must run before TickCooldowns, since it saves the full
 * lengths of the timers that the ticks count down. Taking a board hides the boards, and leaving it
 * starts the timer that brings them back. Drones come in rows: the return of one starts the timer
 * for the next, and after the last the row waits until enough boxes are counted and
 * ResetDroneMechanism begins anew.
 */
#include "game/services/offers/MonetizationManager.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/physics/Collider.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/interaction/Interruptions.h"
#include "game/player/world/PlayerVechicle.h"
#include "game/player/world/PlayervehicleInteraction.h"
#include "game/player/world/Playervehiclemanager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/services/offers/Drone.h"
#include "game/services/offers/Moneyboxes.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/Report.h"
#include "game/ui/UIController.h"

REGISTER(MonetizationManager)

static constexpr float firstReward = 150, lastReward = 1000, rewardGrowth = 1.2f;
// A row of three flights brings three boxes, just as many as CheckForDronCoolDown waits for. If it
// waited for more, a row couldn't bring enough to start the next one.
static constexpr int dronesInRow = 3, boxesUntilNextDrones = 3, ridesUntilLongPause = 3;
static constexpr float nextDroneSeconds = 40, shortPause = 15;

void MonetizationManager::OnCreated() {
	instance = this;
}

void MonetizationManager::InitilizeMonetizationManager() {
	reSpawnTimerVehicleInitial = reSpawnTimerVehicle;
	reSpawnDroneTimerInitial = reSpawnDroneTimer;
	RVincremental = firstReward;
	GameController::instance->onProgress.Subscribe({this, &MonetizationManager::SendFirstDrone});
	EnableAllVehicle(true, 1);
	const Ref<PlayervehicleInteraction> rider = Controlsmanager::instance->playervehicleInteraction;
	rider->onBoardTaken.Subscribe({this, &MonetizationManager::OnBoardTaken});
	rider->onBoardLeft.Subscribe({this, &MonetizationManager::OnBoardLeft});
	if (const Ref<GameTutorialManager> lessons = GameTutorialManager::instance)
		lessons->onAreaLeft.Subscribe({this, &MonetizationManager::OnAreaLeft});
}

void MonetizationManager::TickCooldowns() {
	VehicleCoolDownTimer();
	DroneCoolDownTimer();
}

// ---- hoverboards

void MonetizationManager::VehicleCoolDownTimer() {
	if (!startResponeVehicleTimer)
		return;
	reSpawnTimerVehicle -= FrameTime();
	if (reSpawnTimerVehicle > 0)
		return;
	reSpawnTimerVehicle = reSpawnTimerVehicleInitial;
	if (totalHoverBoardsAdsWatched >= ridesUntilLongPause)
		totalHoverBoardsAdsWatched = 0;
	startResponeVehicleTimer = false;
	EnableAllVehicle(true, 1);
}

void MonetizationManager::StartResponeTimer() {
	// After the first and second ride for an ad the pause is 15 seconds; the third brings the long
	// one, after which VehicleCoolDownTimer sets the count back to 0.
	reSpawnTimerVehicle = totalHoverBoardsAdsWatched < ridesUntilLongPause ? shortPause : reSpawnTimerVehicleInitial;
	startResponeVehicleTimer = true;
}

void MonetizationManager::OnBoardTaken(bool forAd) {
	DisableAllHoverBoardsVehicle();
	totalHoverBoardsAdsWatched += forAd;
}

void MonetizationManager::OnBoardLeft() {
	const Ref<Playervehiclemanager> vehicles = Playervehiclemanager::instance;
	// A player who owns a hoverboard needs no borrowed one, so no timer starts.
	if (!vehicles || !vehicles->IsVehiclePurchased(VehicleType::HoverBoard))
		StartResponeTimer();
}

void MonetizationManager::DisableAllHoverBoardsVehicle() {
	for (const Ref<SceneObject>& board : hoverboardlist)
		board->Deactivate();
}

void MonetizationManager::EnableAllVehicle() {
	for (const Ref<SceneObject>& board : hoverboardlist)
		board->Activate();
}

// Returns whether the player rides the board, or left it before his time was up. Such a board stays where it is.
static bool IsLent(const Ref<SceneObject>& board) {
	const Ref<PlayervehicleInteraction> rider = Controlsmanager::instance->playervehicleInteraction;
	return rider->ridingVehicle == board || (rider->acquireTime > 0 && rider->recentAcquiredVehicleId == board->Find<PlayerVechicle>()->vehicleId);
}

Routine MonetizationManager::EnableAllVehicle(bool status, float time) {
	Await(Seconds(time));
	const Ref<Playervehiclemanager> vehicles = Playervehiclemanager::instance;
	// Asked only after the wait, since the player may buy a hoverboard during it.
	if (vehicles && vehicles->IsVehiclePurchased(VehicleType::HoverBoard))
		co_return;
	std::vector<Ref<SceneObject>> boards;
	// The list is fixed here, so that the boards returned after the next frame are just those
	// switched below, even if IsLent would answer differently by then.
	for (const Ref<SceneObject>& board : hoverboardlist)
		if (!IsLent(board))
			boards.push_back(board);
	for (const Ref<SceneObject>& board : boards)
		board->Activate(status);
	Await(NextFrame());
	for (const Ref<SceneObject>& board : boards)
		board->Find<PlayerVechicle>()->ReturnToLender();
}

// ---- drones

int MonetizationManager::GetEmptySpotForSpawning() const {
	std::vector<int> free;
	for (int i = 0; i < int(droneSpawnPoints.size()); i++)
		if (!droneSpawnPoints[std::size_t(i)].isPathUsed)
			free.push_back(i);
	// -1 tells StartDroneDelivery that all paths are used. ResetDroneMechanism frees them only
	// between rows, so a row of three flights needs three paths.
	return free.empty() ? -1 : AnyOf(free);
}

// Starts the drones once the player has spent much money.
void MonetizationManager::SendFirstDrone() {
	// The && leaves isFirstDroneSent false until much has been spent; from then on, the exchange
	// lets just one progress event through.
	if (PlayerDataManager::instance->playerData->HasSpentMuch() && !std::exchange(isFirstDroneSent, true))
		StartDroneDelivery();
}

Routine MonetizationManager::StartDroneDelivery() {
	Await(Seconds(1));
	const int place = GetEmptySpotForSpawning();
	if (place < 0)
		co_return;
	DroneWavePoints& path = droneSpawnPoints[std::size_t(place)];
	path.isPathUsed = true;
	const Ref<Drone> drone = deliveryDrone->Find<Drone>();
	deliveryDrone->Activate();
	drone->SetWaypoints(path.wavepoints);
	// SpawnMoneyBox reads this value when the drone arrives, so that the box is what the drone
	// carried: 0 is the briefcase, anything else the safe.
	moneyItemToSpawn = RandomInt(0, 2);
	drone->Carry(moneyItemToSpawn == 0 ? drone->briefcase.name : drone->Safe.name);
	deliveryDrone->SetPosition(path.wavepoints.front()->Position());
	drone->SetMovement(true);
}

void MonetizationManager::SpawnMoneyBox(Ref<SceneObject> point) {
	const Ref<SceneObject> box = Spawn(moneyItemToSpawn != 0 ? safe : briefcase, point->Position(), point->Rotation());
	box->name = "Money Box";
	box->Activate();
	box->Find<Moneyboxes>()->SetRewardValue(int(RVincremental));
	IgnorePlayerCollision(box);
	// This box already has its value, and the next one gets more: 150, 180, 216 and so on. Growth
	// stops at the first value of 1000 or more, so 928 still becomes 1114, which later boxes keep.
	if (RVincremental < lastReward)
		RVincremental *= rewardGrowth;
	Say("Free stash of cash arrived outside!");
}

Routine MonetizationManager::IgnorePlayerCollision(Ref<SceneObject> box) {
	Await(NextFrame());
	// The box may be gone after the wait.
	if (box)
		Controlsmanager::instance->AddToIgnoreCollision(box->Find<BoxCollider>());
}

// Called when a drone is back. If the player has already opened the last box of the row, the timer for the next row runs already.
void MonetizationManager::StartNextDroneDeliveryTimer() {
	if (startResponeDroneTimer)
		return;
	// totalDroneArrived already includes this flight: after the first or second the timer is set
	// to 40 seconds, after the third none runs until the boxes are counted.
	startResponeDroneTimer = totalDroneArrived < dronesInRow;
	reSpawnDroneTimer = startResponeDroneTimer ? nextDroneSeconds : reSpawnDroneTimerInitial;
}

void MonetizationManager::DroneCoolDownTimer() {
	if (!startResponeDroneTimer)
		return;
	reSpawnDroneTimer -= FrameTime();
	if (reSpawnDroneTimer > 0)
		return;
	startResponeDroneTimer = false;
	if (totalDroneArrived >= dronesInRow) {
		reSpawnDroneTimer = reSpawnDroneTimerInitial;
		return;
	}
	reSpawnDroneTimer = nextDroneSeconds;
	StartDroneDelivery();
}

void MonetizationManager::ResetDroneMechanism() {
	for (DroneWavePoints& path : droneSpawnPoints)
		path.isPathUsed = false;
	totalMoneyBoxesAdsWatched = totalDroneArrived = 0;
	reSpawnDroneTimer = reSpawnDroneTimerInitial;
	// The first drone of the next row comes after the long wait; with the count at 0,
	// DroneCoolDownTimer lets it start.
	startResponeDroneTimer = true;
}

void MonetizationManager::CheckForDronCoolDown() {
	if (totalMoneyBoxesAdsWatched >= boxesUntilNextDrones)
		ResetDroneMechanism();
}

// ---- hints

void MonetizationManager::OnAreaLeft(std::string area) {
	if (area == "SuperStore")
		DisplayHoverBoardInstruction();
}

Routine MonetizationManager::DisplayHoverBoardInstruction() {
	// The flag is set before the wait, so that a second call meanwhile doesn't show the hint
	// twice.
	if (std::exchange(hoverboardInstructionDisplayed, true))
		co_return;
	Await(Until(&MayShowHint));
	// The player may have used a hoverboard while the hint waited; then it is dropped, and the
	// flag keeps it from coming later.
	if (PlayervehicleInteraction::WasUsed(VehicleType::HoverBoard))
		co_return;
	UIController::instance->hoverboardInstructionPanel->Activate();
	Report("hvrBrdInsDsply");
}

void MonetizationManager::HideHoverboardInstruction() {
	UIController::instance->hoverboardInstructionPanel->Deactivate();
}

Routine MonetizationManager::DisplaySellMachineIntruction() {
	// This hint, too, comes once, but nothing is checked again after its wait.
	if (std::exchange(sellMachineInstructionDisplayed, true))
		co_return;
	Await(Until(&MayShowHint));
	UIController::instance->sellMachineInstructionPanel->Activate();
	Report("slMchnInsDsply");
}

void MonetizationManager::HideSellMachineInstruction() {
	UIController::instance->sellMachineInstructionPanel->Deactivate();
}
