#pragma once
#include "engine/core/Behaviour.h"

class Drone;

// Where a drone flies: the first point is its start, the last one where it drops its box.
struct DroneWavePoints {
	std::vector<Ref<SceneObject>> FIELD(wavepoints);
	bool FIELD(isPathUsed) = false;
};

// Sends drones with boxes of money, and brings lent hoverboards back. At most three drones come in a row; the next
// ones wait until three boxes have been opened.
class MonetizationManager : public Behaviour {
public:
	static inline Ref<MonetizationManager> instance;

	std::vector<Ref<SceneObject>> FIELD(hoverboardlist);
	float FIELD(reSpawnTimerVehicle) = 120; // seconds without hoverboards after every third ride for an ad; counts down
	Ref<SceneObject> FIELD(deliveryDrone);
	std::vector<DroneWavePoints> FIELD(droneSpawnPoints);
	Ref<SceneObject> FIELD(briefcase);
	Ref<SceneObject> FIELD(safe);
	float FIELD(reSpawnDroneTimer) = 180;

	float reSpawnTimerVehicleInitial = 0, reSpawnDroneTimerInitial = 0;
	bool startResponeVehicleTimer = false, startResponeDroneTimer = false;
	int totalHoverBoardsAdsWatched = 0, totalMoneyBoxesAdsWatched = 0, totalDroneArrived = 0;
	int moneyItemToSpawn = 0; // 0 a briefcase, 1 a safe
	float RVincremental = 0;  // money in the next box
	bool hoverboardInstructionDisplayed = false, sellMachineInstructionDisplayed = false;

	void OnCreated() override;
	void OnEveryFrame() override { TickCooldowns(); }

	void InitilizeMonetizationManager();
	void TickCooldowns();

	// ---- hoverboards

	void DisableAllHoverBoardsVehicle();
	Routine EnableAllVehicle(bool status, float time);
	void EnableAllVehicle();
	void OnBoardTaken(bool forAd);
	void OnBoardLeft();
	void StartResponeTimer();

	// ---- drones

	void SendFirstDrone();
	Routine StartDroneDelivery();
	void SpawnMoneyBox(Ref<SceneObject> point);
	void StartNextDroneDeliveryTimer();
	void ResetDroneMechanism();
	void CheckForDronCoolDown();
	int GetEmptySpotForSpawning() const; // -1: every path is used

	// ---- hints

	void OnAreaLeft(std::string area);
	Routine DisplayHoverBoardInstruction();
	void OPERATION(HideHoverboardInstruction)();
	Routine DisplaySellMachineIntruction();
	void OPERATION(HideSellMachineInstruction)();

private:
	void VehicleCoolDownTimer();
	void DroneCoolDownTimer();
	Routine IgnorePlayerCollision(Ref<SceneObject> box);

	bool isFirstDroneSent = false;
};
