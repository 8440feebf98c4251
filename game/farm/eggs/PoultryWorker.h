#pragma once
#include "game/staff/Employee.h"

class CustomerRack;
class Egg;
class EggCrate;
class EggPen;
enum class AnimalType;

enum class PoultryEmployeeState { Idle, MovingToCrate, PickingCrate, MoveToEgg, PickEgg, MovingToRack, PlacingCrate };

// A worker who fetches a crate, fills it with the eggs of one pen and brings it to the market. The worker only begins when there
// are enough eggs to fill the crate, and a rack has room for it.
class PoultryWorker : public Employee {
public:
	AnimalType FIELD(workerAnimalType){}; // the animals whose eggs the worker collects
	int FIELD(penId) = 0;
	Ref<SceneObject> FIELD(holdPoint); // where the worker holds the crate
	float FIELD(pickDuration) = 1;
	float FIELD(placeDuration) = 1;

	PoultryEmployeeState poultryEmployeeState = PoultryEmployeeState::Idle;
	float timer = 0; // seconds left of the present step
	Ref<EggCrate> currentCrate;
	Ref<CustomerRack> targetCustomerRack;
	std::vector<Ref<Egg>> eggPicked; // eggs still to pick; the last one comes next
	bool isCratePicked = false;

	void RegisterWithWorkManager() override;
	void UnRegisterWithWorkManager() override;
	void OnDutyEnded() override { ReleaseAll(); }

	void SearchForWork();
	Ref<EggCrate> FindBestCrate(int availableEggCount) const;
	std::vector<Ref<Egg>> GetAvailablePenEggs() const;
	void ReleaseAll(); // ends the job, also when it can't be finished

protected:
	void LookForWork() override { SearchForWork(); }
	void Serve() override;
	void OnStuck() override;

private:
	Ref<EggPen> Pen() const;
	Vec3 GetCrateTargetPosition() const;
	bool TakeEggsFor(Ref<EggCrate> crate, const std::vector<Ref<Egg>>& eggs);
	bool IsCurrentTaskValid() const;
	void Go(PoultryEmployeeState step);
	void Begin(PoultryEmployeeState step, float duration);
	bool IsStepOver(Ref<SceneObject> thing); // turns the worker to the thing, and returns whether the step's time is over
	void GoOn();
	void PickCrate();
	void PickEgg();
	void StretchForEgg();
	void PlaceCrateInRack();
	void DropCrateIfHolding();
};
