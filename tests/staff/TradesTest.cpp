/*
 * Plays a carrier and a desk worker through small jobs of their own, so that what these trades
 * inherit is tested without a real business. The porter reserves a parcel and carries it from one
 * rest point to another; the clerk serves guests who are no more than a number set by the test.
 * Every worker is hired for workplace 0 of one added department, so each test has to end its
 * worker's duty before the next one hires.
 */
#include "engine/core/Register.h"
#include "game/business/counter/CounterCamera.h"
#include "game/staff/Carrier.h"
#include "game/staff/DeskWorker.h"
#include "game/staff/EmployeeManager.h"
#include "tests/FarmTest.h"

class Parcel : public Behaviour, public Reservable {};

class Porter : public Carrier {
public:
	Ref<Parcel> parcel;
	Ref<SceneObject> from, to, delivered;

protected:
	void LookForWork() override {
		// Take comes last because it makes the reservation, which must not happen when there is
		// nothing to do. The check of delivered keeps the porter from starting the same job again.
		if (parcel && !delivered && reserved.Take(parcel))
			BeginJob();
	}
	// Each Await holds the job until its step is done. Since delivered is set only at the end, it
	// stays empty if the duty ends on the way.
	Routine Job() override {
		Await(Take(parcel->Object(), from));
		Await(Bring(to));
		delivered = HandOver();
	}
};

class Clerk : public DeskWorker {
public:
	int guests = 0;

protected:
	bool HasCustomerToServe() override { return guests > 0; }
	// Returns whether someone is still waiting: with one guest, guests becomes 0 and the result is
	// false.
	bool ServeNext() override { return --guests > 0; }
};

REGISTER(Parcel)
REGISTER(Porter)
REGISTER(Clerk)

// Tests what the trades of all businesses share, with two trades of its own.
class TradesTest : public FarmTest {
protected:
	static constexpr int trades = 8;

	static void SetUpTestSuite() {
		Start();
		const Shared<Departments> department = New<Departments>();
		for (const char* name : {"../../tests/staff/Porter", "../../tests/staff/Clerk"}) {
			const Shared<EmployeeData> kind = New<EmployeeData>();
			kind->emplyeePrefab = Template(name);
			kind->servingTime = kind->managerCommunicationDelay = 0.5f;
			department->avlEmployees.push_back(kind);
		}
		for (const Shared<DepartmentsWorkPlace>& place : Staff()->departments[3]->departmentsWorkPlaces)
			department->departmentsWorkPlaces.push_back(Shared(new DepartmentsWorkPlace(*place)));
		Staff()->departments.push_back(department);
	}

	static Ref<EmployeeManager> Staff() { return EmployeeManager::instance; }
	static const DepartmentsWorkPlace& Place(int workplace) { return *Staff()->departments[trades]->departmentsWorkPlaces[std::size_t(workplace)]; }

	// The kind has to match Trade: 0 is the porter and 1 the clerk, in the order of the templates
	// above. ArriveAtOnce spares the test the walk to the workplace.
	template<class Trade>
	static Ref<Trade> Hire(int kind) {
		Staff()->SpawnNewEmployee(trades, kind, 0, 10);
		const Ref<Employee> worker = Staff()->Workers(trades).back();
		worker->ArriveAtOnce();
		return worker.As<Trade>();
	}
	static Ref<Porter> HirePorter() {
		const Ref<Porter> porter = Hire<Porter>(0);
		porter->from = Place(0).restPoint;
		porter->to = Place(1).restPoint;
		porter->parcel = NewObject("Parcel")->Add<Parcel>();
		porter->parcel->Object()->SetPosition(porter->from->Position());
		return porter;
	}
};

TEST_F(TradesTest, ACarrierBringsWhatIsWanted) {
	const Ref<Porter> porter = HirePorter();
	ASSERT_TRUE(farm->RunUntil([&] { return bool(porter->carried); }, 60));
	EXPECT_TRUE(porter->parcel->IsReserved());
	ASSERT_TRUE(farm->RunUntil([&] { return bool(porter->delivered); }, 60));
	EXPECT_LT(Distance(porter->delivered->Position(), porter->to->Position()), 2);
	farm->Run(0.1f);
	EXPECT_FALSE(porter->parcel->IsReserved());
	EXPECT_TRUE(farm->RunUntil([&] { return porter->employeestate == Employeestate::Waiting; }, 60)) << "he doesn't go back to work";
	porter->OnEndDuty();
}

// The carrier neither takes the parcel home nor comes back to finish.
TEST_F(TradesTest, ACarrierPutsItsLoadDownWhenItsDutyEnds) {
	const Ref<Porter> porter = HirePorter();
	ASSERT_TRUE(farm->RunUntil([&] { return bool(porter->carried); }, 60));
	porter->OnEndDuty();
	EXPECT_FALSE(porter->carried);
	EXPECT_FALSE(porter->parcel->IsReserved());
	EXPECT_FALSE(porter->parcel->Object()->Parent() == porter->hand);
	farm->Run(3);
	// The porter may have left and been destroyed within these three seconds, in which case the
	// reference is false.
	EXPECT_TRUE(!porter || porter->employeestate == Employeestate::Leaving);
	EXPECT_FALSE(porter && porter->delivered);
}

TEST_F(TradesTest, ADeskWorkerStepsAsideForThePlayer) {
	const Ref<SceneObject> desk = NewObject("Desk");
	const Ref<CounterCamera> eye = desk->Add<CounterCamera>();
	// Set before the hiring, so that the clerk finds the camera at this workplace on arrival.
	Staff()->departments[trades]->departmentsWorkPlaces[0]->place = desk;
	const Ref<Clerk> clerk = Hire<Clerk>(1);
	clerk->guests = 1;
	EXPECT_TRUE(farm->RunUntil([&] { return clerk->guests == 0; }, 5));

	eye->onPlayerServes.Raise(true);
	clerk->guests = 1;
	EXPECT_TRUE(farm->RunUntil([&] { return clerk->employeestate == Employeestate::Rest; }, 60));
	EXPECT_EQ(clerk->guests, 1);
	eye->onPlayerServes.Raise(false);
	EXPECT_TRUE(farm->RunUntil([&] { return clerk->guests == 0; }, 60));
	EXPECT_TRUE(eye->worker);
	clerk->OnEndDuty();
	EXPECT_FALSE(eye->worker) << "on his way home, he still counts as the one who serves";
}
