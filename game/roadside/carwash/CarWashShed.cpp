#include "game/roadside/carwash/CarWashShed.h"

#include "engine/core/Register.h"
#include "engine/data/Preferences.h"
#include "engine/render/Effects.h"
#include "game/business/EarningBoost.h"
#include "game/business/customers/CounterQueue.h"
#include "game/roadside/carwash/AutoCarWashMachine.h"
#include "game/roadside/carwash/CarWasherManager.h"
#include "game/roadside/carwash/CarWasherVehicle.h"
#include "game/roadside/carwash/WaterGun.h"
#include "game/staff/Employee.h"

REGISTER(CarWashShed)

// Lets cars come, and offers to double the earnings, once the shed is ready.
void CarWashShed::AdmitCars() {
	const bool isReady = record->status == BusinessStatus::Ready;
	queue->Object()->Activate(isReady);
	boost->Offer(isReady);
}

void CarWashShed::OnStatus() {
	AdmitCars();
	if (record->status != BusinessStatus::NotReady)
		return;
	IfThere(GameObjectiveManager::instance)->OnPerformTask("UnlckCarWshr");
	if (IsAutomatic())
		IfThere(GameObjectiveManager::instance)->OnPerformTask("OpenCarWshrAto");
}

// When the player leaves the shed, removes the outline from where he could begin, and hangs back the gun in his hands.
void CarWashShed::UpdateAround(bool isInside) {
	Business::UpdateAround(isInside);
	if (isInside)
		return;
	Highlight(WhereToBegin(), false);
	if (gun && gun->toolPlace == ToolPlace::Player)
		gun->HangBack();
}

Ref<CarWasherVehicle> CarWashShed::CarAtWashPoint() const {
	const Ref<SceneObject> first = queue->First();
	const Ref<CarWasherVehicle> car = first ? first->Find<CarWasherVehicle>() : none;
	return car && car->vehicleStatus == CarWasherVehicleStatus::Washing ? car : none;
}

std::vector<Ref<SceneObject>> CarWashShed::WayIn() const {
	std::vector<Ref<SceneObject>> way = waitingPoints->Children();
	way.push_back(queue->places.at(1).queuePoint);
	for (const Ref<SceneObject>& point : washPoints->Children())
		way.push_back(point);
	way.push_back(queue->places.at(0).queuePoint);
	return way;
}

void CarWashShed::SetWorker(Ref<Employee> newWorker) {
	worker = newWorker;
	CheckProgress(false);
}

// ---- chores, and the line about the next one

// Returns the computer's page for the next chore. Once the car wash is open, there is none, since all sheds open together.
std::optional<ComputerPage> CarWashShed::NextPage() const {
	return CarWasherManager::instance->IsBusinessOpend() ? std::nullopt : Business::NextPage();
}

std::string CarWashShed::ReadyLine() const {
	if (!CarWasherManager::instance->IsBusinessOpend())
		return "Open Car Washer From Store To Serve Customers";
	if (worker)
		return "";
	if (!CarAtWashPoint())
		return "Wait For Car To Reach At Washer!";
	if (IsAutomatic())
		return autoMachine->machineAnimOn ? AutoCarWashMachine::busyText : "Use Control Switch To Start Automatic Washing Machine";
	return gun->toolPlace == ToolPlace::Player ? "Point At Car & Tap To Wash" : "Pick Gun To Wash The Car";
}

void CarWashShed::CheckProgress(bool isNews) {
	Business::CheckProgress(isNews);
	const bool isLearned = GetPreference(gun ? "IsGunPicked" : "IsSwitchUsed", 0) != 0;
	if (isPlayerInside && record->status == BusinessStatus::Ready && !worker && CarAtWashPoint() && !isLearned)
		Highlight(WhereToBegin(), true);
}

// Returns the gun, or the lever of the machine. It is outlined until the player has used one.
Ref<SceneObject> CarWashShed::WhereToBegin() const { return gun ? gun->Object() : autoMachine->lever->Object(); }
