#pragma once
#include "game/staff/Employee.h"

class CustomerRack;
class Egg;
class EggCrate;
class EggPen;
enum class AnimalType;

enum class PoultryEmployeeState { Idle, MovingToCrate, PickingCrate, MoveToEgg, PickEgg, MovingToRack, PlacingCrate };

// Works in one pen: fetches a crate, fills it with the pen's eggs and brings it to the market. He only begins what he can
// finish: there must be eggs enough to fill the crate, and room for it in a rack.
class PoultryWorker : public Employee {
public:
	AnimalType FIELD(workerAnimalType){}; // whose eggs
	int FIELD(penId) = 0;
	Ref<SceneObject> FIELD(holdPoint); // for the crate
	float FIELD(pickDuration) = 1;
	float FIELD(placeDuration) = 1;

	PoultryEmployeeState poultryEmployeeState = PoultryEmployeeState::Idle;
	float timer = 0; // of the present step
	Ref<EggCrate> currentCrate;
	Ref<CustomerRack> targetCustomerRack;
	std::vector<Ref<Egg>> eggPicked; // still to pick, the next one last
	bool isCratePicked = false;

	void RegisterWithWorkManager() override;
	void UnRegisterWithWorkManager() override;
	void OnDutyEnded() override { ReleaseAll(); }

	void SearchForWork();
	Ref<EggCrate> FindBestCrate(int availableEggCount) const;
	std::vector<Ref<Egg>> GetAvailablePenEggs() const;
	void ReleaseAll(); // the job is over, or can't be done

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
	bool IsStepOver(Ref<SceneObject> thing); // that it is busy with
	void GoOn();
	void PickCrate();
	void PickEgg();
	void StretchForEgg();
	void PlaceCrateInRack();
	void DropCrateIfHolding();
};
