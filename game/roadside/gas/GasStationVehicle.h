#pragma once
#include "game/business/cars/RoadVehicle.h"
#include "game/player/interaction/InteractableObjects.h"

class FuelMachine;
class Label;

enum class GasVehicleStatus { MovingIn, InQueue, AtStation, MovingOut };

// A car that wants fuel. It drives away if it waits too long at the pump for the nozzle. A tap on the car acts on its filler.
class GasStationVehicle : public RoadVehicle, public InteractableObjects {
public:
	float FIELD(maxFuel) = 20; // how much fuel the car's tank holds
	float FIELD(leastWanted) = 8;
	float FIELD(mostWanted) = 18;
	int FIELD(refuleXP) = 5;   // for the player who serves the car
	SoundName FIELD(customerHappySound);
	std::vector<Ref<SceneObject>> FIELD(fuelPoints); // the car's fillers, one on each side
	Ref<SceneObject> FIELD(waitTimeContainer);
	Ref<Label> FIELD(remWaitTimeText);

	GasVehicleStatus vehicleStatus = GasVehicleStatus::MovingIn;
	Ref<FuelMachine> fuelMachine;
	Ref<SceneObject> activeFuelPoint; // the filler on the pump's side
	float targetFuel = 0, currentDeliveredFuel = 0, waitTime = 0;

	void OnCreated() override;
	void OnEveryFrame() override;
	void OnHoverItems() override;
	void OnInteract() override;
	void UpdateEnqueueCustomerTarget(int place, Ref<SceneObject> point) override;

	bool IsVehicleAtStation() const { return vehicleStatus == GasVehicleStatus::AtStation; }
	bool IsRequiredFuelDelivered() const { return currentDeliveredFuel + 0.01f > targetFuel; } // 0.01: the pump's screens show no smaller amount
	void OnNozelDetached(bool byPlayer); // the car pays, unless it got too little

protected:
	void OnStop() override;
	void OnRouteEnd() override { Destroy(Object()); }

private:
	void UpdatePatience();
	void LeaveStation();

	bool isAddedToWaitQueue = false;
};
