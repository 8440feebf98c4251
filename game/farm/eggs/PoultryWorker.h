#pragma once
#include "game/player/interaction/InteractableObjects.h"
#include "game/staff/Employee.h"

enum class AnimalType;
class CustomerRack;
class Egg;
class EggCrate;

enum class PoultryEmployeeState { Idle, MovingToCrate, PickingCrate, MoveToEgg, PickEgg, MovingToRack, PlacingCrate };

// Works in one pen: fills crates with its eggs, and brings the full ones to the market.
class PoultryWorker : public Employee, public InteractableObjects {
public:
	std::string FIELD(employeeName);
	AnimalType FIELD(workerAnimalType){};
	int FIELD(penId) = 0;
	Ref<SceneObject> FIELD(holdPoint);
	float FIELD(pickDuration) = 1;
	float FIELD(placeDuration) = 1;

	PoultryEmployeeState poultryEmployeeState = PoultryEmployeeState::Idle;
	float timer = 0;
	int currentEggIndex = 0;
	Ref<EggCrate> currentCrate;
	Ref<CustomerRack> targetCustomerRack;
	std::vector<Ref<Egg>> eggPicked;
	bool isCratePicked = false;

	void RegisterWithWorkManager() override;
	void UnRegisterWithWorkManager() override;
	void OnDutyEnded() override;

	void OnHoverItems() override;
	void OnInteract() override {}
	void TurnOffOutline() override;

	void SearchForWork();
	void ReleaseAll();

protected:
	void LookForWork() override { SearchForWork(); }
	void Serve() override;
	void OnStuck() override;
};
