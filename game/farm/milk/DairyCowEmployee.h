#pragma once
#include "game/catalogue/ItemTypes.h"
#include "game/staff/Employee.h"

class CraftedItem;
class CustomerRack;
class MilkingStationData;
class MilkPen;

enum class DairyEmployeeState { Idle, MovingToStation, StandToSit, Milking, SitToStand, MovingToBottle, PickingBottle, MovingToRack, PlacingInRack };

// Milks the cow or goat that waits at the station, and carries the bottles of the pen to the market, one by one.
class DairyCowEmployee : public Employee {
public:
	AnimalType FIELD(acceptedAnimalType) = AnimalType::Cow;
	CustomerItemType FIELD(producedBottleType) = CustomerItemType::CowMilkBottle;
	float FIELD(milkingDuration) = 5; // seconds for each bottle
	float FIELD(bottlePickDuration) = 1;
	float FIELD(bottlePlaceDuration) = 1;
	float FIELD(standToSitDuration) = 1.2f;
	float FIELD(sitToStandDuration) = 1.2f;
	float FIELD(pickRange) = 1;
	Ref<SceneObject> FIELD(bottleHoldPoint);

	DairyEmployeeState dairyState = DairyEmployeeState::Idle;
	Ref<MilkPen> assignedPen;
	Ref<MilkingStationData> assignedStation; // the station where the worker milks, or from which the bottle comes
	Ref<CraftedItem> currentBottle;          // the bottle that the worker fetches or carries
	Ref<CustomerRack> targetRack;
	float workTimer = 0;

	void RegisterWithWorkManager() override;
	void UnRegisterWithWorkManager() override;
	void OnDutyEnded() override { ReleaseAllOnFire(); }

	bool IsFree() const { return employeestate == Employeestate::Waiting && dairyState == DairyEmployeeState::Idle; }
	bool AssignToMilkingStation(Ref<MilkingStationData> station); // returns false if no animal waits there, or if the way is blocked
	bool TryAssignBottleWork();                                   // returns false if there is no bottle, or no rack for it
	void ReleaseAllOnFire();

protected:
	void LookForWork() override;
	void Serve() override;
	void OnStuck() override;

private:
	void Begin(DairyEmployeeState step, int animationState);
	bool IsOver(float seconds);
	void Face(Ref<Behaviour> thing);
	void CompleteWork();

	void SitDown();
	void Milk();
	void SpawnMilkBottle();
	void LetAnimalGo();

	bool TryGetNextBottle();
	void FetchBottle();
	void PickUpBottle();
	void CarryToRack();
	void PlaceBottleInRack();
	void RestoreBottleToStation();
};
