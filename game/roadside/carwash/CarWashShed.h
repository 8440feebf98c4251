#pragma once
#include "engine/core/Asset.h"
#include "game/business/Business.h"

class AutoCarWashMachine;
class CarWasherVehicle;
class CounterQueue;
class Employee;
class WaterGun;

// One shed of the car wash, with a water gun or a machine: a car is washed in it, and another one waits before it.
class CarWashShed : public Business {
public:
	Ref<CounterQueue> FIELD(queue); // the place where cars are washed, and the one where they wait
	Ref<SceneObject> FIELD(waitingPoints); // the way to the place where a car waits
	Ref<SceneObject> FIELD(washPoints);    // the way from the waiting place to the place where cars are washed
	Ref<SceneObject> FIELD(exitPoints);    // the way out, driven backwards
	Ref<WaterGun> FIELD(gun);              // none: a machine washes the cars
	Ref<SceneObject> FIELD(waterGunPickPoint);  // where a worker takes the gun
	Ref<SceneObject> FIELD(washerPetrolPoints); // where the worker stands to wash, one after the other
	Ref<AutoCarWashMachine> FIELD(autoMachine);
	Ref<SceneObject> FIELD(autoMachineOperatePoint);

	Ref<Employee> worker;

	bool IsAutomatic() const { return !gun; }
	Ref<CarWasherVehicle> CarAtWashPoint() const; // returns the dirty car in the shed; none: no car stands there yet, or it is clean already
	std::vector<Ref<SceneObject>> WayIn() const;
	void CheckProgress(bool isNews) override;
	void SetWorker(Ref<Employee> newWorker);
	std::optional<ComputerPage> NextPage() const override;

protected:
	std::string ReadyLine() const override;
	void OnStatus() override;
	void UpdateAround(bool isInside) override;
	void OnOpen(bool, bool) override { AdmitCars(); }

private:
	void AdmitCars();
	Ref<SceneObject> WhereToBegin() const;
};
