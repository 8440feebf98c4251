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
	float FIELD(shareOfMoney) = 0.5f; // share of the player's money that an order may cost; the rest is left for other businesses
	float FIELD(soonestTruck) = 4; // seconds from the order until the truck comes, at least
	float FIELD(latestTruck) = 6;
	float FIELD(vehicleWaitTime) = 120; // seconds after which a car leaves if nobody serves it
	std::vector<FillingPoint> FIELD(fillingPoints);
	std::vector<Ref<FuelTankCapacityLevel>> FIELD(fuelTankCapacityLevel); // sizes of the tank; the first is there from the beginning
	Ref<SceneObject> FIELD(vehiclesRouteParent);    // the way in, for all cars
	Ref<SceneObject> FIELD(vehiclesEndRouteParent); // the way out
	Ref<SceneObject> FIELD(fuelTruck);
	Ref<SceneObject> FIELD(fuelTruckRouteParent);
	Ref<SceneObject> FIELD(fuelDeliveryPoint);   // where the truck stops
	Ref<SceneObject> FIELD(pipeConnectionPoint); // where the truck's pipe ends at the tank

	Shared<GasStationData> gasData;
	Event<> updateGasReserve;

	void OnCreated() override;
	void OnEveryFrame() override;
	void InitializeGasStationData();
	bool CanOpen() const override;
	bool CanBeRobbed() const override { return HasMachine(); } // also while the station is closed

	// ---- fuel

	void OPERATION(FillTank)();
	float FreeRoom() const;       // returns how much fuel can still be ordered: the tank's room without the fuel that is on its way
	float FillingAmount() const;  // returns how much fuel FillTank() orders, by the tank's room and shareOfMoney
	int PriceOf(float amount) const;
	bool OrderFuel(float amount); // returns whether fuel was ordered and paid; if not, tells the player why
	bool CanOrderFuel() const;    // if not, tells the player why
	bool IsAlreadyFuelOrdered() const;
	void OnDeliverFuel();            // call it when the truck has filled the tank
	void AddFuelToVehicle(GasStationVehicle& vehicle); // adds the fuel that flows in one frame

	Ref<FuelTankCapacityLevel> GetNextFuelCapacityLevel() const; // returns the next size of the tank; none: it is the largest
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
	void OnPumpSignChange();
	void OnTankSign();
	void ShowTank() const;
	bool HasMachine() const;
	void SendTruckSoon();
	void SpawnDeliveryTruck();

	Ref<FuelMachine> MachineOfPlayer() const; // returns the pump at which the player serves; none: he is at no pump

	std::vector<Ref<FuelMachine>> machinesAround; // pumps near the player; two stand back to back
	Ref<FuelMachine> shownMachine;                // the pump whose next step the player reads
	int successFuelDeliverCount = 0, failFuelDeliverCount = 0;
};

// The space around a pump. Shows a player in it the next step at this pump.
class GasStationTrigger : public TriggerArea {
public:
	Ref<FuelMachine> FIELD(fuelMachine);

protected:
	void UpdateAround(bool isInside) override;
};
