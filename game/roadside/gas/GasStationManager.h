#pragma once
#include "game/business/Business.h"
#include "game/business/Upgrades.h"
#include "game/progression/GameObjectiveManager.h"

class FuelMachine;
class FuelTankCapacityLevel;
class GasStationVehicle;
struct GasStationData;

// One pump, as the computer's page of upgrades shows it.
struct FillingPoint {
	std::string FIELD(displayName);
	SpriteName FIELD(displayImg);
	Ref<FuelMachine> FIELD(fuelMachine);
};

// The gas station: its pumps sell fuel from one tank, and a truck fills that again when the player orders it.
class GasStationManager : public Business, public OffersUpgrades, public KnowsGoals {
public:
	static inline Ref<GasStationManager> instance;

	float FIELD(fuelPerSecond) = 0.5f;
	float FIELD(shareOfMoney) = 0.5f; // that an order may cost; the rest is left for other businesses
	float FIELD(soonestTruck) = 4; // seconds after the order
	float FIELD(latestTruck) = 6;
	float FIELD(vehicleWaitTime) = 120; // seconds until a car leaves that isn't served
	std::vector<FillingPoint> FIELD(fillingPoints);
	std::vector<Ref<FuelTankCapacityLevel>> FIELD(fuelTankCapacityLevel); // the first is there from the beginning
	Ref<SceneObject> FIELD(vehiclesRouteParent);    // the way in, for all cars
	Ref<SceneObject> FIELD(vehiclesEndRouteParent); // the way out
	Ref<SceneObject> FIELD(fuelTruck);
	Ref<SceneObject> FIELD(fuelTruckRouteParent);
	Ref<SceneObject> FIELD(fuelDeliveryPoint);   // where the truck stops
	Ref<SceneObject> FIELD(pipeConnectionPoint); // at the tank

	Shared<GasStationData> gasData;
	Event<> updateGasReserve;

	void OnCreated() override;
	void OnEveryFrame() override;
	void InitializeGasStationData();
	bool CanOpen() const override;

	// ---- fuel

	void OPERATION(FillTank)();
	float FreeRoom() const;       // in the tank, beside what is on its way
	float FillingAmount() const;  // as much as room and that share of the money allow
	int PriceOf(float amount) const;
	bool OrderFuel(float amount); // pays for it; tells the player why not
	bool CanOrderFuel() const;    // tells the player why not
	bool IsAlreadyFuelOrdered() const;
	void OnDeliverFuel();            // the truck has poured it
	void AddFuelToVehicle(GasStationVehicle& vehicle); // what flows in a frame

	Ref<FuelTankCapacityLevel> GetNextFuelCapacityLevel() const; // none: the tank is the largest
	bool IsMaxUpgradeCapacityReached() const { return !GetNextFuelCapacityLevel(); }
	void UpgradeByAd();

	// ---- cars and the player

	Ref<FuelMachine> MachineAt(Ref<SceneObject> stopPoint) const;
	void OnSuccessFuelDelivered(float amount);
	void OnFailedFuelDelivery(float amount);
	void OnPlayerAt(Ref<FuelMachine> machine, bool isThere);

	std::vector<UpgradeGroup> Upgrades() const override;
	int CountDone(const std::string& task) const override;

protected:
	std::vector<Chore> Chores() const override;
	void OnOpen(bool open, bool byPlayer) override;

private:
	void OnMachineSold();
	void OnTankSign();
	void ShowTank() const;
	bool HasMachine() const;
	void SendTruckSoon();
	void SpawnDeliveryTruck();

	Ref<FuelMachine> MachineOfPlayer() const; // none: the player is at no pump

	std::vector<Ref<FuelMachine>> machinesAround; // pumps near the player; two stand back to back
	Ref<FuelMachine> shownMachine;                // the pump whose next step the player reads
	int successFuelDeliverCount = 0, failFuelDeliverCount = 0;
};

// The space around a pump. The player who stands there reads what comes next.
class GasStationTrigger : public TriggerArea {
public:
	Ref<FuelMachine> FIELD(fuelMachine);

protected:
	void UpdateAround(bool isInside) override;
};
