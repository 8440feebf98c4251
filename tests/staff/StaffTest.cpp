/*
 * Follows hired workers from their spawning to their leaving: the walk to the workplace, the duty
 * time that runs down there, the freeing of the workplace, and what stays in the save. It all
 * happens in one department that is added to the farm, which the tests share. Tests that hire
 * therefore end the duty of their workers, except for the first, whose worker the second goes on
 * with. Later ones count on free workplaces and an empty list of saved workers.
 */
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/staff/DutyTime.h"
#include "game/staff/Employee.h"
#include "game/staff/EmployeeManager.h"
#include "tests/FarmTest.h"

// The index of the department that SetUpTestSuite appends, so it holds only while the farm brings
// eight departments of its own.
static constexpr int helpers = 8; // a department of the test's own with two workplaces

class StaffTest : public FarmTest {
protected:
	static void SetUpTestSuite() {
		Start();
		const Shared<Departments> department = New<Departments>();
		department->deptEmployeeType = EmployeeType::Cleaner;
		for (int i = 0; i < 3; i++) {
			department->avlEmployees.push_back(New<EmployeeData>());
			department->avlEmployees.back()->emplyeePrefab = Template("../../tests/staff/Helper");
		}
		const std::vector<Shared<DepartmentsWorkPlace>>& places = Staff()->departments[3]->departmentsWorkPlaces; // those of another department
		for (const Shared<DepartmentsWorkPlace>& place : places)
			department->departmentsWorkPlaces.push_back(Shared(new DepartmentsWorkPlace(*place)));
		Staff()->departments.push_back(department);
		Unlock(true);
	}

	static Ref<EmployeeManager> Staff() { return EmployeeManager::instance; }
	static Ref<Employee> At(int workplace) { return Staff()->GetEmployeeByDeptIdAndWorkPlace(helpers, workplace); }
	static void Unlock(bool unlocked) {
		for (int workplace : {0, 1})
			Staff()->SetDeptWorkPlaceLockState(helpers, workplace, unlocked);
	}
	// Lets the farm run, for 120 seconds at most, until the worker has arrived, so a call moves
	// the game on and isn't a mere question.
	static bool IsAtWork(Ref<Employee> worker) {
		return farm->RunUntil([&] { return worker->employeestate == Employeestate::Waiting; }, 120);
	}
};

// Each test goes on from where the one before ended.

TEST_F(StaffTest, DutyRunsAtWorkOnly) {
	Staff()->SpawnNewEmployee(helpers, 0, 0, 1);
	const Ref<Employee> worker = At(0);
	ASSERT_TRUE(worker);
	// The worker is still on the way, so not even a fraction has been taken from the 240.
	farm->Run(2);
	EXPECT_EQ(worker->savableData->remDutyTime, 240); // one day of four minutes
	ASSERT_TRUE(IsAtWork(worker));
	farm->Run(1);
	EXPECT_LT(worker->savableData->remDutyTime, 240);
	EXPECT_TRUE(worker->timerCanvas->IsActive());
}

// A worker whose duty ends frees its reservations and its workplace at once.
TEST_F(StaffTest, AnEndedDutyFreesTheWorkplace) {
	const Ref<Employee> worker = At(0);
	int released = 0;
	// The callback runs when the reservation is released, so the counter shows that this happens
	// once and not again.
	worker->reserved.Add({worker, [&] { released++; }});
	worker->savableData->remDutyTime = 0.1f;
	farm->Run(0.5);
	EXPECT_EQ(released, 1);
	EXPECT_FALSE(At(0));
	EXPECT_EQ(Staff()->GetWorkplaceIndex(helpers), 0);
	EXPECT_EQ(Staff()->saveData->savedEmployees.size(), 0u);
	ASSERT_TRUE(worker);
	EXPECT_TRUE(farm->RunUntil([&] { return !worker; }, 120)) << "he never left";
}

TEST_F(StaffTest, PermanentWorkersReplaceOthers) {
	Staff()->SpawnNewEmployee(helpers, 1, 0, 1);
	const Ref<Employee> first = At(0);
	Staff()->SpawnPermanentEmployee(helpers); // takes the free place
	EXPECT_TRUE(At(1) && At(1)->isPermanent);
	EXPECT_EQ(first->employeestate, Employeestate::MovingToWorkPlace);
	// With both places taken, a permanent worker takes that of the one hired for days; once both
	// are permanent, nobody gives way.
	Staff()->SpawnPermanentEmployee(helpers);
	EXPECT_EQ(first->employeestate, Employeestate::Leaving);
	EXPECT_TRUE(At(0) && At(0)->isPermanent);
	EXPECT_FALSE(Staff()->CanPurchaseEmployee(helpers));
	Staff()->SpawnPermanentEmployee(helpers); // no place is left
	EXPECT_EQ(Staff()->GetDeptEmployeesCount(helpers), 2);
	for (int workplace : {0, 1})
		At(workplace)->OnEndDuty();
}

TEST_F(StaffTest, WorkersWaitForALockedWorkplace) {
	Unlock(false);
	Staff()->SpawnPermanentEmployee(helpers);
	const Ref<Employee> worker = At(0);
	farm->Run(60);
	EXPECT_EQ(worker->employeestate, Employeestate::WaitingForWorkPlaceToUnlock);
	EXPECT_LT(Distance(worker->Object()->Position(), worker->restPoint->Position()), 0.1f);
	Staff()->SetDeptWorkPlaceLockState(helpers, 1, true); // the worker takes any workplace that is unlocked
	farm->Run(3.1f);
	EXPECT_EQ(At(1), worker);
	EXPECT_TRUE(IsAtWork(worker));
	worker->OnEndDuty();
}

// A worker who finds no way is put at the workplace.
TEST_F(StaffTest, AWorkerWithoutAWayReachesItsWorkplace) {
	Unlock(true);
	Staff()->SpawnNewEmployee(helpers, 0, 0, 1);
	const Ref<Employee> worker = At(0);
	farm->Run(1);
	worker->Object()->SetPosition({0, 30, 0}); // no ground up there
	EXPECT_TRUE(IsAtWork(worker));
	worker->OnEndDuty();
}

TEST_F(StaffTest, SavedWorkersThatFitNowhereAreKept) {
	const auto save = [](int type, int kind, int workplace) {
		const Shared<EmployeeSavableData> data = New<EmployeeSavableData>();
		data->employeeType = type;
		data->employeeId = kind;
		data->workPointIndex = workplace;
		Staff()->saveData->savedEmployees.push_back(data);
		return data;
	};
	const int before = Staff()->GetSpawnedEmployeeCount(), helperType = int(EmployeeType::Cleaner);
	// The list is built first, so all five records are saved before one is spawned. None fits:
	// there is no type 99, the kinds run from 0 to 2 and the workplaces from 0 to 1. No records
	// were left before, so exactly these five have to remain.
	for (const auto& data : {save(99, 0, 0), save(helperType, -1, 0), save(helperType, 9, 0), save(helperType, 0, -1), save(helperType, 0, 2)})
		Staff()->SpawnSavedEmployee(data);
	EXPECT_EQ(Staff()->GetSpawnedEmployeeCount(), before);
	EXPECT_EQ(Staff()->saveData->savedEmployees.size(), 5u);
}

TEST_F(StaffTest, DutyTimeIsReadInDays) {
	// A day has 240 seconds of play, an hour 60 and a minute one, and fractions are dropped:
	// 239.98 gives 3 * 60 + 59, and 500 gives 2 * 240 + 20.
	EXPECT_EQ(DutyTime(239.98f), "0D : 3H : 59M");
	EXPECT_EQ(DutyTime(61), "0D : 1H : 1M");
	EXPECT_EQ(DutyTime(500), "2D : 0H : 20M");
}
