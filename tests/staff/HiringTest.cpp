/*
 * Drives the hiring page as a player would, with taps on cards, a change of days and a
 * confirmation, and then reads the purse, the answer text and the number of workers. Other tests
 * go past the page to the manager and check what hiring does to lessons, to the save and to the
 * list of employed workers. The fixture builds a new world for each test, so the tests don't
 * depend on their order.
 */
#include "engine/ui/Widgets.h"
#include "game/business/UnlockSign.h"
#include "game/farm/checkout/FarmCounter.h"
#include "game/farm/checkout/FarmCounterManager.h"
#include "game/farm/hub/FarmDepartment.h"
#include "game/farm/milk/MilkPen.h"
#include "game/farm/milk/MilkingStationData.h"
#include "game/farm/pens/PensManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/staff/Employee.h"
#include "game/staff/EmployeeManager.h"
#include "game/staff/Employer.h"
#include "game/staff/ui/EmployeeDisplayButton.h"
#include "game/staff/ui/EmployeeUIBtn.h"
#include "game/staff/ui/EmployeesUIManager.h"
#include "game/staff/ui/HiringStaffUIManager.h"
#include "tests/PlayedFarm.h"

#include <gtest/gtest.h>

// The page on which workers are hired, with a department of the test's own.
class HiringTest : public testing::Test {
protected:
	HiringTest() : world(PROJECT "/content"), farm(world) {
		const Ref<EmployeeManager> staff = EmployeeManager::instance;
		const Shared<Departments> department = New<Departments>();
		department->deptName = "Helpers";
		department->deptEmployeeType = EmployeeType::Cleaner;
		department->departmentsWorkPlaces.push_back(Shared(new DepartmentsWorkPlace(*staff->departments[0]->departmentsWorkPlaces[0])));
		department->departmentsWorkPlaces[0]->isUnlocked = true;
		// Tests name these offers by index: 0 costs 150.7 vavod, 1 costs 150 in money, and 2 is
		// cheap but needs level 9.
		for (const auto& [type, price, level] : {Offer{CostType::Vavod, 150.7f, 1}, Offer{CostType::Cash, 150, 1}, Offer{CostType::Cash, 5, 9}}) {
			const Shared<EmployeeData> helper = New<EmployeeData>();
			helper->employeeType = EmployeeType::Cleaner;
			helper->hiringCosts.push_back({type, price});
			helper->unlockLevel = level;
			helper->emplyeePrefab = Template("../../tests/staff/Helper");
			department->avlEmployees.push_back(helper);
		}
		staff->departments.push_back(department);
		page = HiringStaffUIManager::instance;
		// The department is added before the page is set up, so that its cards exist when the page
		// selects it by the last index.
		page->InitializeTab();
		page->OnSelectBtn(int(staff->departments.size()) - 1);
	}

	struct Offer { CostType type; float price; int level; };
	static PlayerData& Purse() { return *PlayerDataManager::instance->playerData; }
	static int Hired() { return EmployeeManager::instance->GetSpawnedEmployeeCount(); }
	std::string Answer() const { return page->responseText->text; }

	// Has to stand before farm: members are built in the order of their declaration, and farm is
	// built from the world.
	World world;
	PlayedFarm farm;
	Ref<HiringStaffUIManager> page;
};

// A price is paid in money and without its fraction, even if content names another currency.
TEST_F(HiringTest, VavodPricesArePaidInMoney) {
	// playerCash holds the vavod, while playerCoin holds the money that CostType::Cash asks for.
	// The price of 150.7 loses its fraction, so 2000 falls to 1850.
	const int vavod = Purse().playerCash;
	page->OnpurchaseEmployee(0);
	page->OnConfirmPurchase();
	EXPECT_EQ(Hired(), 1);
	EXPECT_EQ(Purse().playerCoin, 2000 - 150);
	EXPECT_EQ(Purse().playerCash, vavod);
}

TEST_F(HiringTest, ThePriceCountsEachDay) {
	page->OnpurchaseEmployee(1);
	// The period starts at one day and doesn't fall below one: it goes to 2, 1, 1, 1, 2 and 3, so
	// the price is 3 * 150 = 450. Without the lower bound the steps would end at one day.
	for (const float days : {1, -1, -1, -1, 1, 1})
		page->OnChangeHiringPeriod(days);
	EXPECT_EQ(page->hiringPriceText->text, "450");
	page->OnConfirmPurchase();
	EXPECT_EQ(Purse().playerCoin, 2000 - 450);
	EXPECT_EQ(EmployeeManager::instance->saveData->savedEmployees.at(0)->remDutyTime, 3 * 240);
}

// Only the level of the department locks cards. Those of workers who need a higher level answer when they are tapped.
TEST_F(HiringTest, RefusalsCostNothing) {
	const Ref<SceneObject> button = page->FetchEmployeeDynamicBtn({std::to_string(page->curDeptId), "2"});
	EXPECT_FALSE(button->FindAbove<EmployeeDisplayButton>()->lockImg->Object()->IsActive());
	page->OnpurchaseEmployee(2);
	page->OnConfirmPurchase();
	EXPECT_EQ(Answer(), "Need Level 9 to Unlock");

	// From 14 days on the price is more than the purse holds, as 14 * 150 = 2100 against 2000.
	page->OnpurchaseEmployee(1);
	page->OnChangeHiringPeriod(100);
	page->OnConfirmPurchase(); // too expensive
	EXPECT_FALSE(page->hiringConfirmPanel->IsActive());

	EmployeeManager::instance->departments.back()->departmentsWorkPlaces[0]->isOccupied = true;
	page->OnpurchaseEmployee(1);
	page->OnConfirmPurchase();
	EXPECT_EQ(Answer(), "You do not have any counter for additional Employees!");
	EXPECT_EQ(Hired(), 0);
	EXPECT_EQ(Purse().playerCoin, 2000);
}

// The player may have unlocked another counter or milking station before the first one.
TEST_F(HiringTest, OneUnlockedWorkplaceIsEnoughForAWorker) {
	const Ref<Employer> farmer = Scene()->FindBelow<Employer>();
	const Ref<MilkPen> cows = PensManager::instance->GetMilkPen(4);
	cows->lock->Unlock();
	// Both signs have index 1, so the first counter and the first station stay locked. The first
	// pair is written with its type because the element type of the list is deduced from it; the
	// braces of the second then convert to it.
	for (const auto& [department, sign] : {std::pair(Cashiers, FarmCounterManager::instance->GetCounter(1)->sign), {CowWorkers, cows->GetStationById(1)->lock}}) {
		EXPECT_FALSE(farmer->MayHire(department));
		sign->Unlock();
		EXPECT_TRUE(farmer->MayHire(department));
	}
}

TEST_F(HiringTest, AResetOfTheMapKeepsAWorkerHiredForGoodJustBefore) {
	EmployeeManager::instance->SpawnPermanentEmployee(Cashiers);
	// No frame runs between the hiring and the reset, so the worker's record has to reach the save
	// without one.
	GameManager::instance->OnUpdateResetText(false);
	GameManager::instance->OnClearDataBtnClicked();
	farm.Run(0.4f);
	const RecordTable& save = PlayServicesManager::instance->gameDataDict;
	EXPECT_FALSE(save.Has("PurchasedItems"));
	EXPECT_TRUE(save.Has("EmployeesData"));
}

TEST_F(HiringTest, HiringAnyWorkerCompletesTheLessonOnceItIsShown) {
	const Ref<GameTutorialManager> lessons = GameTutorialManager::instance;
	AreaTutorials& lesson = lessons->tutorialAreas.back();
	ASSERT_EQ(lesson.areadId, "Cashier");
	lessons->isTutorialComplete = lesson.areaTutorialComplete = lesson.tutorialTasks.front().taskComplete = false;
	// Hiring counts for the lesson only while it is the current area. Until currentArea points to
	// it, this worker changes nothing.
	EmployeeManager::instance->SpawnPermanentEmployee(1); // bought in the shop, which is open before the lesson
	EXPECT_FALSE(lesson.tutorialTasks.front().taskComplete || lesson.areaTutorialComplete);
	lessons->currentArea = &lesson;
	EmployeeManager::instance->SpawnPermanentEmployee(2);
	EXPECT_TRUE(lesson.tutorialTasks.front().taskComplete);
}

TEST_F(HiringTest, TheLessonIsDoneIfItsWorkerWasHiredBefore) {
	const Ref<GameTutorialManager> lessons = GameTutorialManager::instance;
	AreaTutorials& lesson = lessons->tutorialAreas.back();
	lessons->isTutorialComplete = lesson.areaTutorialComplete = lesson.tutorialTasks.front().taskComplete = false;
	lessons->CheckToDisplayTutorial();
	EXPECT_FALSE(lesson.tutorialTasks.front().taskComplete); // no workplace is free, since the counter is still locked
	// With no current area the hiring itself can't complete the lesson, so the check that follows
	// has to find the worker on its own.
	lessons->currentArea = nullptr;
	EmployeeManager::instance->SpawnPermanentEmployee(5);
	lessons->CheckToDisplayTutorial();
	EXPECT_TRUE(lesson.tutorialTasks.front().taskComplete);
}

TEST_F(HiringTest, LessonsFindTheButtons) {
	EXPECT_EQ(page->FetchEmployeeDynamicBtn({"5"})->Child(0)->Find<Label>()->text, "Cashiers");
	EXPECT_EQ(page->FetchEmployeeDynamicBtn({"5", "1"})->Parent()->name, "Skilled Cashier");
	// No ids, an index out of range and a text that is no number each have to give none.
	for (const std::vector<std::string>& ids : std::vector<std::vector<std::string>>{{}, {"5", "99"}, {"5", "x"}})
		EXPECT_FALSE(page->FetchEmployeeDynamicBtn(ids));
}

TEST_F(HiringTest, ALeavingWorkerIsNoLongerListed) {
	EmployeeManager::instance->SpawnNewEmployee(Cashiers, 0, 0, 1);
	const Ref<EmployeeUIBtn> row = Scene()->FindBelow<EmployeeUIBtn>();
	row->OnEveryFrame();
	farm.Run(0.1f);
	EXPECT_TRUE(row);
	EmployeeManager::instance->Workers(Cashiers).at(0)->OnEndDuty();
	row->OnEveryFrame();
	farm.Run(0.1f);
	EXPECT_FALSE(row) << "he is still on his way to the road";
}

TEST_F(HiringTest, TheListIsShownUntilTheLastWorkerLeaves) {
	for (int i = 0; i < 3; i++)
		EmployeeManager::instance->SpawnNewEmployee(Cashiers, 0, i, 1);
	// Ends the duty of the first count workers, then updates each row by hand. A count above the
	// number of workers ends them all, as in leave(3), when one is left.
	const auto leave = [](int count) {
		for (const Ref<Employee>& worker : EmployeeManager::instance->Workers(Cashiers))
			if (count-- > 0)
				worker->OnEndDuty();
		for (const Ref<EmployeeUIBtn>& row : Scene()->FindAllBelow<EmployeeUIBtn>())
			row->OnEveryFrame();
	};
	const Ref<SceneObject> list = EmployeesUIManager::instance->deptRefs.at(Cashiers).deptContainerPanel->Child(0);
	leave(2);
	EXPECT_TRUE(list->IsActive());
	farm.Run(0.1f);
	leave(3);
	EXPECT_FALSE(list->IsActive());
}
