/*
 * Checks, on the beach map, when the stands of workers for hire appear, how workers come back from
 * their saved records, how offers for ads take turns, and whether carriers can show a load. The
 * map is started once and its managers hold the state that the tests share, so their order
 * matters: the first unlocks the workplaces, and the second hires at them and ends those duties
 * again, which leaves room for the third.
 */
#include "engine/render/Animator.h"
#include "game/business/UnlockSign.h"
#include "game/logistics/storage/StoreRestockerManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/InternetConnectivity.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameController.h"
#include "game/staff/Carrier.h"
#include "game/staff/Employee.h"
#include "game/staff/EmployeeManager.h"
#include "game/staff/EmployeeRV.h"
#include "game/ui/UIController.h"
#include "tests/FarmTest.h"

#include <algorithm>

// The beach has fourteen departments, most of which share a trade. Helpers without a trade stand in for their workers.
class BeachStaffTest : public FarmTest {
protected:
	static void SetUpTestSuite() {
		Start("maps/beach");
		for (const Shared<Departments>& department : Staff()->departments)
			for (const Shared<EmployeeData>& kind : department->avlEmployees)
				kind->emplyeePrefab = Template("../../tests/staff/Helper");
	}

	static Ref<EmployeeManager> Staff() { return EmployeeManager::instance; }
	static Ref<SceneObject> Stand(int department, int workplace) {
		for (const Ref<EmployeeRV>& stand : Scene()->FindAllBelow<EmployeeRV>())
			if (stand->deptIndex == department && stand->workPlaceIndex == workplace)
				return stand->Object();
		return none;
	}
	static int Shown() {
		const std::vector<Ref<EmployeeRV>> stands = Scene()->FindAllBelow<EmployeeRV>();
		return int(std::count_if(stands.begin(), stands.end(), [](const Ref<EmployeeRV>& stand) { return stand->Object()->IsActive(); }));
	}
};

// Each test goes on from where the one before ended.

TEST_F(BeachStaffTest, WorkersForHireStandAtFreeWorkplaces) {
	constexpr int receptionists = 1, guards = 5, gym = 8;
	EXPECT_EQ(Shown(), 0);
	// Progress is kept at four levels, and all are cleared here, so that no finished step is left
	// that could bring up a stand.
	GameTutorialManager::instance->isTutorialComplete = false;
	for (AreaTutorials& area : GameTutorialManager::instance->tutorialAreas) {
		area.areaTutorialComplete = false;
		for (TutorialTask& task : area.tutorialTasks) {
			task.taskComplete = false;
			for (TutorialSubTask& step : task.subTasks)
				step.subTaskComplete = false;
		}
	}
	PlayerDataManager::instance->playerData->playerLevel = 30;
	GameController::instance->onProgress.Raise();
	EXPECT_EQ(Shown(), 0) << "the lesson about it would be passed over";
	GameTutorialManager::instance->SetSubTaskToComplete("Cashier", "Cashier_CleanRoom", false);
	GameController::instance->onProgress.Raise();
	EXPECT_EQ(Shown(), 3); // only the guards can be hired before a business is open
	EXPECT_TRUE(Stand(guards, 2)->IsActive());

	for (const char* lesson : {"Serve_MotelCustomer", "Room_Cleaning"})
		GameTutorialManager::instance->SetSubTaskToComplete(lesson, "", false);
	// Nobody raises onProgress by hand this time: completing the lessons has to update the stands
	// by itself. Three were shown before and four join them, which makes seven.
	EXPECT_EQ(Shown(), 3 + 1 + 3);
	EXPECT_TRUE(Stand(receptionists, 0)->IsActive());

	// -1 means that the department has no workplace to offer yet; once the signs are unlocked,
	// index 0 is the first one.
	EXPECT_EQ(Staff()->GetWorkplaceIndex(gym), -1);
	for (const Ref<UnlockSign>& sign : Scene()->FindAllBelow<UnlockSign>())
		sign->Unlock();
	EXPECT_EQ(Staff()->GetWorkplaceIndex(gym), 0);
	EXPECT_EQ(Shown(), int(Scene()->FindAllBelow<EmployeeRV>().size()));
}

TEST_F(BeachStaffTest, AfterARestartWorkersReturnToTheirWorkplaces) {
	const int count = int(Staff()->departments.size());
	for (int department = 0; department < count; department++) {
		// The last workplace is taken rather than the first, so that a worker who ignored the
		// saved index and took the first free place would be caught below wherever a department
		// has more than one.
		const int last = int(Staff()->departments[std::size_t(department)]->departmentsWorkPlaces.size()) - 1;
		Staff()->SpawnNewEmployee(department, 0, last, 1);
		const Ref<SceneObject> stand = Stand(department, last); // none: not every workplace has one
		EXPECT_FALSE(stand && stand->IsActive()) << department;
	}
	// The workers are destroyed without OnEndDuty, since that would remove their records, and the
	// next loop spawns from these records. The exchange empties the manager's list first, so
	// nothing in it refers to the destroyed workers.
	for (const Ref<SceneObject>& worker : std::exchange(Staff()->spawnedEmployees, {}))
		Destroy(worker);
	// Loops over a copy, so that spawning may change the saved list meanwhile.
	for (const Shared<EmployeeSavableData>& record : std::vector(Staff()->saveData->savedEmployees))
		Staff()->SpawnSavedEmployee(record); // as after a restart

	for (int department = 0; department < count; department++) {
		const std::vector<Ref<Employee>> workers = Staff()->Workers(department);
		ASSERT_EQ(workers.size(), 1u) << department;
		EXPECT_EQ(workers[0]->workPoint, Staff()->departments[std::size_t(department)]->departmentsWorkPlaces.back()->workPoint) << department;
		workers[0]->OnEndDuty();
		const Ref<SceneObject> stand = Stand(department, workers[0]->savableData->workPointIndex);
		EXPECT_TRUE(!stand || stand->IsActive()) << department;
	}
}

TEST_F(BeachStaffTest, EachRestockerHiredForAnAdHasAnOfferOfItsOwn) {
	constexpr int restockers = 4;
	const Ref<SceneObject> offer = UIController::instance->hireForSessionStoreRestokerPanel;
	for (int place = 0; place < 2; place++) {
		Staff()->SpawnNewEmployee(restockers, 0, place, 1);
		Staff()->onHiredForAd.Raise(restockers, place);
	}
	const std::vector<Ref<Employee>> workers = Staff()->Workers(restockers);
	// Both workers share one panel, so their offers have to follow one another: the first press
	// concerns workers[0] alone, and the panel has to be up again for the other.
	ASSERT_TRUE(farm->RunUntil([&] { return offer->IsActive(); }));
	InternetConnectivity::instance->isInternetAvailable = true;
	StoreRestockerManager::instance->OnPressHireStoreRestockerForSession();
	ASSERT_TRUE(farm->RunUntil([&] { return workers[0]->isHiredForSession; }));
	EXPECT_FALSE(workers[1]->isHiredForSession);

	ASSERT_TRUE(farm->RunUntil([&] { return offer->IsActive(); }));
	workers[1]->OnEndDuty();
	farm->Run(0.1f);
	EXPECT_FALSE(offer->IsActive()) << "an ad would bring nothing any more";
}

// Each trade has an animator of its own, so all of them are tested.
TEST_F(BeachStaffTest, CarriersHaveAnAnimationForWalkingWithALoad) {
	int carriers = 0;
	for (const std::string& name : TemplatesIn("beach/staff")) {
		if (!Template(name)->Find<Carrier>())
			continue;
		const Ref<SceneObject> worker = Spawn(Template(name));
		worker->Find<Carrier>()->Disable();
		const Ref<Animator> animator = worker->Find<Animator>();
		animator->Set("AnimationState", 2);
		animator->Set("pace", 1);
		// Applies the values at once, so that State can be read without running a frame.
		animator->ShowNow();
		EXPECT_TRUE(animator->State() == "carry" || animator->State() == "trayWalk") << name << ": " << animator->State();
		Destroy(worker);
		carriers++;
	}
	// Without this count the test would pass even if no template had a Carrier.
	EXPECT_GE(carriers, 4);
}
