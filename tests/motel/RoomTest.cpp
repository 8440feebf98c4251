/*
 * Follows the rooms of the beach motel through their states: for sale, not ready, ready, occupied
 * and dirty. The setup brings the first room to the ready state, and the tests then give it to
 * guests, clean it, change its furniture or load it from an old file. Guests are either left out,
 * by assigning none, or placed straight at the reception desk. The farm and its rooms are shared,
 * so tests often end by making the first room ready and taking the second off the market again,
 * since others expect the first to be the only free room.
 */
#include "game/motel/rooms/Room.h"

#include "engine/navigation/NavAgent.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Model.h"
#include "game/business/EarningBoost.h"
#include "game/business/UnlockSign.h"
#include "game/business/cars/VisitorCar.h"
#include "game/business/furniture/Places.h"
#include "game/business/grounds/BusinessDirt.h"
#include "game/business/grounds/PaintedSurface.h"
#include "game/motel/guests/CustomerManager.h"
#include "game/motel/guests/CustomerMovement.h"
#include "game/motel/guests/ReceptionComputer.h"
#include "game/motel/guests/ReceptionUIManager.h"
#include "game/motel/rooms/RoomManager.h"
#include "game/motel/rooms/RoomSaveable.h"
#include "game/player/controls/PlayerController.h"
#include "game/player/world/DoorOpen.h"
#include "game/progression/ChallengesManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/staff/Employee.h"
#include "game/staff/EmployeeManager.h"
#include "tests/FarmTest.h"

// The motel with room 101 ready for its first guest: clean, painted in one colour, with bedding.
class RoomTest : public FarmTest {
protected:
	static void SetUpTestSuite() {
		Start("maps/beach");
		farm->RunUntil([] { return GameController::instance->gameStarted; });
		motel = RoomManager::instance;
		room = motel->rooms.at(0);
		// The counters hold the pieces already cleaned, so setting them to the number of children
		// means that no trash is left.
		room->record->dustBinTrashCounter = room->trashContainer->ChildCount();
		room->record->mopTrashCounter = room->dustContainer->ChildCount();
		// Gives all panels of a surface the same paint, number 0.
		for (const Ref<PaintedSurface>& surface : room->surfaces)
			surface->Restore(std::vector(std::size_t(surface->PanelCount()), 0));
		// This furniture is the bedding, without which the room can't be ready. It comes before
		// CheckProgress, which works out the status from all that was set above.
		room->slots.Add(CategoryName::Furniture, 5, 3);
		room->CheckProgress(true);
	}
	static int Money() { return PlayerDataManager::instance->playerData->Money(); }
	// Puts a guest at the first place of the queue as if he had driven up and waited his turn. The
	// queue must be told that the place is taken, or it wouldn't know him as its first guest.
	static Ref<CustomerMovement> GuestAtDesk(const std::string& who) {
		const Ref<CustomerMovement> guest = Spawn(Template("beach/people/guests/" + who))->Find<CustomerMovement>();
		guest->Object()->Activate();
		// An empty object stands in for the car that a guest normally arrives in.
		guest->customerVehicle = NewObject("car")->Add<VisitorCar>();
		guest->arrivals = CustomerManager::instance;
		guest->spawnPoint = guest->Object();
		guest->queue = CustomerManager::instance->queues.at(0);
		guest->queue->Occupy(0, guest->Object());
		guest->visit = Customers::Visit::AtCounter;
		return guest;
	}

	static inline Ref<RoomManager> motel;
	static inline Ref<Room> room;
};

// If the player is in that room, the receptionist waits until the player has left.
TEST_F(RoomTest, GuestsGetTheFirstReadyRoom) {
	const Ref<Room> next = motel->rooms.at(1);
	next->record->status = BusinessStatus::Ready;
	room->isPlayerInside = true;
	GuestAtDesk("Father");
	constexpr int receptionists = 1;
	EmployeeManager::instance->SpawnNewEmployee(receptionists, 0, 0, 1);
	farm->Run(30);
	// After half a minute neither room may be taken: the receptionist must not give away the
	// second room just because the player is in the first.
	EXPECT_EQ(room->Status(), RoomStatus::Ready);
	EXPECT_EQ(next->Status(), RoomStatus::Ready);
	room->isPlayerInside = false;
	EXPECT_TRUE(farm->RunUntil([] { return room->Status() == RoomStatus::Occopied; }, 20));
	EmployeeManager::instance->spawnedEmployees.at(0)->Find<Employee>()->OnEndDuty();
	// The second room goes back on sale, so that the first is again the only one that can be free.
	next->record->status = BusinessStatus::NotPurchased;
	// The guest has to leave before the room can be cleaned for the next test.
	farm->RunUntil([] { return room->Status() == RoomStatus::Dirty; }, 120);
	room->MakeRoomReady();
}

TEST_F(RoomTest, TheLessonPointsAtTheFirstFreeRoom) {
	const Ref<ReceptionUIManager> panel = ReceptionUIManager::instance;
	const Ref<Room> next = motel->rooms.at(1);
	next->record->status = BusinessStatus::Ready;
	// With both rooms ready the lesson must point at button 0, and with the first not ready at
	// button 1.
	for (const bool isFirstReady : {true, false}) {
		room->record->status = isFirstReady ? BusinessStatus::Ready : BusinessStatus::NotReady;
		Ref<SceneObject> plate;
		panel->FindLessonButton("MotelReception", {"Free"}, plate);
		EXPECT_EQ(plate, panel->GetRoomButton(isFirstReady ? 0 : 1));
	}
	room->record->status = BusinessStatus::Ready;
	next->record->status = BusinessStatus::NotPurchased;
}

TEST_F(RoomTest, AGuestMakesRoomForThePlayerWhoLeavesTheDesk) {
	const Ref<CustomerMovement> guest = GuestAtDesk("Father");
	const Vec3 place = guest->queue->places[0].queuePoint->Position();
	const auto isAtPlace = [&] { return Distance(guest->Object()->Position(), place) < 0.3f; };
	// The player is put on the very spot where the guest wants to stand.
	farm->Look(place.x, place.z, 0, 0);
	ReceptionComputer::instance->PlayerEntersCounter();
	EXPECT_TRUE(farm->RunUntil(isAtPlace, 120)) << "the player at the desk blocks the guest's way";
	ReceptionComputer::instance->PlayerLeavesCounter();
	// The player no longer serves at the desk but still stands on the guest's spot, so now the
	// guest has to step aside.
	farm->Run(4);
	EXPECT_GT(Distance(guest->Object()->Position(), PlayerController::instance->Object()->Position()), 0.6f);
	// Three units away, the player leaves the spot free and the guest must come back to it.
	farm->Look(place.x, place.z + 3, 0, 0);
	EXPECT_TRUE(farm->RunUntil(isAtPlace, 10));
	// Frees the place in the queue before the guest is gone, as later tests put their own guest
	// there.
	guest->queue->Release(guest->Object());
	Destroy(guest->Object());
}

// The guest had made room for the player, and still walks back to the counter when the player answers.
TEST_F(RoomTest, AGuestWhoStepsBackToTheDeskCanBeAnswered) {
	const Ref<CounterQueue> queue = CustomerManager::instance->queues.at(0);
	const Vec3 place = queue->places[0].queuePoint->Position();
	for (const bool getsRoom : {false, true}) {
		const Ref<CustomerMovement> guest = GuestAtDesk("Father");
		// At 0.7 from his place the guest starts to walk back. The assertion below makes sure that
		// he is still on his way when he gets the answer.
		guest->Object()->SetPosition(place + Vec3{0, 0, 0.7f});
		farm->Run(0.1f);
		ASSERT_TRUE(guest->agent->HasDestination());
		getsRoom ? guest->AssignRoom(room, false) : guest->OnRejectRoomRequest(false);
		farm->Run(0.8f);
		// He must not be thrown far from the counter by the answer, and then has six seconds to
		// leave the queue.
		EXPECT_LT(Distance(guest->Object()->Position(), place), 1);
		EXPECT_TRUE(farm->RunUntil([&] { return !queue->First(); }, 6));
		// The guest may have left the map by himself, and the reference is empty then.
		Destroy(guest ? guest->Object() : none);
	}
	// Only the second guest got the room, and it must be dirty before it can be made ready.
	farm->RunUntil([] { return room->Status() == RoomStatus::Dirty; }, 120);
	room->MakeRoomReady();
}

TEST_F(RoomTest, GuestsPayByTheRoomsWorthAndLeaveItDirty) {
	const int worth = room->GetRoomTotalExpense();
	ASSERT_GT(worth, 500);
	ASSERT_EQ(motel->GetEmptyRoom(), room);
	const int before = Money();
	room->AssignCustomer(none, 6); // six half days
	// Each half day costs 2.25 % of the room's worth, and the sum is cut to whole coins. A worth
	// of 1005 gives 135.675 for six, so 135 are paid.
	EXPECT_EQ(Money() - before, int(float(worth) * 0.0225f * 6));
	EXPECT_EQ(room->Status(), RoomStatus::Occopied);
	EXPECT_FALSE(motel->GetEmptyRoom());

	farm->Run(185); // the guest never arrives, and the room is free again after a while
	EXPECT_EQ(room->Status(), RoomStatus::Dirty);
	EXPECT_EQ(motel->GetDirtyRoom(), room);
	// The reservation belongs to one number at a time. While 7 holds the room, 8 is refused and
	// GetDirtyRoom passes it over, so two cleaners don't go to the same room.
	ASSERT_TRUE(room->TryReserve(7));
	EXPECT_FALSE(room->TryReserve(8));
	EXPECT_FALSE(motel->GetDirtyRoom());
	room->MakeRoomReady();
	room->ReleaseReservation();
	EXPECT_EQ(room->Status(), RoomStatus::Ready);

	room->boost->OnSuccessDoubleEarning();
	const int doubled = Money();
	room->AssignCustomer(none, 6);
	// The amount is cut to whole coins before it is doubled: 135.675 becomes 2 * 135 = 270, not
	// 271.
	EXPECT_EQ(Money() - doubled, 2 * int(float(worth) * 0.0225f * 6));
}

// Nobody could see or reach it there.
TEST_F(RoomTest, GuestsLeaveNoTrashInFurniture) {
	const Ref<SceneObject> trash = room->dirtyTrashParent->Child(2);
	const Vec3 place = trash->Position();
	const Ref<SceneObject> wardrobe = farm->NewItem(CategoryName::Furniture, 6, 3)->Object();
	wardrobe->SetPosition(place);
	// A kinematic wardrobe stays where it is put, right on the trash's place, and isn't pushed
	// away by anything.
	wardrobe->Find<RigidBody>()->isKinematic = true;
	// A stay of no half days makes the room dirty almost at once, which brings out the trash.
	room->AssignCustomer(none, 0);
	farm->Run(1);
	EXPECT_TRUE(trash->IsActive());
	EXPECT_GT(Distance(trash->Position(), place), 0.5f);
	// The trash must have moved close to the first point where guests walk about, which can be
	// reached on foot.
	EXPECT_LT(Distance(trash->Position(), room->customerRoamPoints.at(0)->Position()), 2);
	Destroy(wardrobe);
	// The next tests share this room and expect the trash at its usual place.
	trash->SetPosition(place);
	room->MakeRoomReady();
}

// In a large motel, guests leave rooms dirty all the time.
TEST_F(RoomTest, LessonsAskToCleanOnlyWhileNoRoomIsFree) {
	const Ref<Room> other = motel->rooms.at(1);
	room->AssignCustomer(none, 0);
	farm->Run(1);
	ASSERT_EQ(room->Status(), RoomStatus::Dirty);
	Ref<SceneObject> found;
	motel->FindLessonItem("CleanRoom", {}, found);
	EXPECT_FALSE(found);
	other->record->status = BusinessStatus::Ready;
	motel->FindLessonItem("CleanRoom", {}, found);
	EXPECT_TRUE(found);
	other->record->status = BusinessStatus::NotPurchased;
	room->MakeRoomReady();
}

// The cleaner's duty ends before the room is clean, and the door opens for her.
TEST_F(RoomTest, ACleanerTurnsToADirtyRoomOnTheWayToHerPlace) {
	constexpr int cleaners = 3;
	room->MakeRoomReady(); // other tests may have left it dirty
	EmployeeManager::instance->SpawnNewEmployee(cleaners, 0, 0, 1);
	const Ref<Employee> cleaner = EmployeeManager::instance->spawnedEmployees.back()->Find<Employee>();
	// Lets the cleaner set out for her place, so that the room gets dirty while she is walking.
	farm->Run(2);
	room->AssignCustomer(none, 0);
	// Four seconds are enough only if she turns round on the way instead of walking to her place
	// first.
	EXPECT_TRUE(farm->RunUntil([] { return room->IsReserved(); }, 4));
	farm->Run(0.1f);
	EXPECT_TRUE(room->playerLockCollider->IsActive()) << "the player can go in before her";
	ASSERT_TRUE(farm->RunUntil([] { return room->door->isLock; }, 60)) << "she closes the door behind her";
	cleaner->OnEndDuty();
	EXPECT_TRUE(room->door->isOpen);
	// The room remains dirty after this test, so a later test that needs it makes it ready first.
	EXPECT_EQ(room->Status(), RoomStatus::Dirty);
}

TEST_F(RoomTest, TheReceptionShowsWhichRoomsEarnTwice) {
	const Ref<SceneObject> badge = ReceptionUIManager::instance->GetRoomButton(0)->Child("twice");
	room->boost->OnSuccessDoubleEarning();
	EXPECT_TRUE(badge->IsActive());
	// Ending the boost takes a frame, since the remaining time is only looked at as the game runs,
	// while starting it shows the badge at once.
	room->boost->remDoubleEarningTime = 0;
	farm->Run(0.1f);
	EXPECT_FALSE(badge->IsActive());
}

// The player took the bedding out while a guest lived there.
TEST_F(RoomTest, ARoomWithoutBeddingIsNotReadyAndStillDirtyAfterwards) {
	room->AssignCustomer(none, 1);
	room->slots.Remove(CategoryName::Furniture, 5, 3);
	// Six half days were over within 185 seconds, so one is over within 35.
	farm->Run(35);
	EXPECT_EQ(room->Status(), RoomStatus::NotReady);
	room->slots.Add(CategoryName::Furniture, 5, 3);
	room->CheckProgress(true);
	// The guest's trash is still there, so with its bedding back the room is dirty and not ready.
	EXPECT_EQ(room->Status(), RoomStatus::Dirty);
}

// Older versions of the game had a file for each room.
TEST_F(RoomTest, ARoomIsRestoredFromAnOldFile) {
	const Shared<RoomSaveable> old = New<RoomSaveable>();
	old->roomStatus = int(RoomStatus::Ready);
	old->isDustBinTrashCleaned = true;
	// Two panels have paint number 4, and -1 marks one without paint, so Painted gives 2 below.
	old->wallTextureIds = {4, 4, -1};
	// The number at the end of the name is the one that LoadSavedData gets.
	SerializationManager::Save(old, "_RoomData_20");
	const Ref<Room> third = motel->rooms.at(2);
	third->LoadSavedData(20);
	// The status in the file isn't taken as it is: it says ready, but nothing has been mopped and
	// a panel is unpainted.
	EXPECT_EQ(third->Status(), RoomStatus::NotReady);
	// The old file only knew whether the trash was cleaned. A yes becomes the full count of
	// pieces, and the dust, for which no yes was stored, starts at 0.
	EXPECT_EQ(third->record->dustBinTrashCounter, third->trashContainer->ChildCount());
	EXPECT_EQ(third->record->mopTrashCounter, 0);
	EXPECT_EQ(third->surfaces.at(0)->Painted(), 2);
}

// One challenge counts the guest who gets a room, and another one the room when it is clean again.
TEST_F(RoomTest, TheContestCountsItsGuestsAndTheirRooms) {
	const Ref<CustomerMovement> yasmin = GuestAtDesk("SunHat");
	const auto done = [](const char* id) { return std::ranges::find(ChallengesManager::instance->challenges, id, &Challenge::challengeID)->currentValue; };
	room->MakeRoomReady(); // other tests may have left it dirty
	ASSERT_EQ(motel->GetEmptyRoom(), room);
	yasmin->AssignRoom(room, true);
	EXPECT_EQ(done("CT_0"), 1);
	ASSERT_TRUE(farm->RunUntil([] { return room->Status() == RoomStatus::Dirty; }, 120));
	// The guest has left, but the second challenge waits until the room is clean.
	EXPECT_EQ(done("CT_1"), 0);
	room->MakeRoomReady();
	EXPECT_EQ(done("CT_1"), 1);
}

TEST_F(RoomTest, ASmallBoxBehindTheOpenDoorLiesStill) {
	room->door->InteractWithDoor(false);
	farm->Run(1);
	const Ref<SceneObject> box = Spawn(Template("items/BoxSmall"), room->Object()->Position() + Vec3{-2.2f, 0.2f, 2.8f});
	box->Find<RigidBody>()->isKinematic = false;
	box->Find<RigidBody>()->hasGravity = true;
	// The box has to land on the floor before the door swings against it.
	farm->Run(1);
	room->door->InteractWithDoor(true);
	farm->Run(5);
	const Vec3 place = box->Position();
	farm->Run(0.1f);
	// After five seconds to settle, the two places must be exactly equal, so even a slight tremble
	// between box and door fails.
	EXPECT_EQ(box->Position(), place);
	Destroy(box);
}

// The last piece may lie behind the bed. The arrow is still there after the player has left the room and come back.
TEST_F(RoomTest, AnArrowShowsTheLastPieceOfTrash) {
	const Ref<SceneObject> trash = motel->rooms.at(1)->trashContainer;
	const Ref<SceneObject> arrow = trash->Child(trash->ChildCount() - 1)->Find<BusinessDirt>()->pointer;
	// The pieces are hidden while their container is inactive, as if the player were away from the
	// room.
	trash->Deactivate();
	HideFirst(trash, trash->ChildCount() - 1);
	for (const bool isSeen : {true, false, true}) {
		trash->Activate(isSeen);
		// The arrow must follow its container, so it has to show up again the second time as well.
		EXPECT_EQ(arrow->IsActiveInScene(), isSeen);
	}
	for (const Ref<SceneObject>& piece : trash->Children())
		piece->Activate();
	// With all pieces back, the last one is no longer the only one left, and its arrow must go.
	EXPECT_FALSE(arrow->IsActive());
}

TEST_F(RoomTest, ALessonsArrowStandsInForTheOneOverTheLastPiece) {
	const Ref<SceneObject> trash = motel->rooms.at(1)->trashContainer;
	const Ref<BusinessDirt> last = trash->Child(trash->ChildCount() - 1)->Find<BusinessDirt>();
	HideFirst(trash, trash->ChildCount() - 1);
	// The last step shows that the arrow comes back when the lesson points elsewhere. Only its
	// model is switched off, not the object.
	for (const bool isInLesson : {false, true, false}) {
		GameTutorialManager::instance->pointerTarget = isInLesson ? last->Object() : none;
		last->OnEveryFrame(); // in a frame of the whole game, the lesson that is shown would point elsewhere
		EXPECT_EQ(last->pointer->Find<Model>()->IsEnabled(), !isInLesson);
	}
	for (const Ref<SceneObject>& piece : trash->Children())
		piece->Activate();
}

TEST_F(RoomTest, AResetRoomIsForSaleAgainWithItsTrashAndWithoutFurniture) {
	const Ref<Room> second = motel->rooms.at(1);
	second->sign->Unlock();
	// Counts the piece as cleaned but leaves it visible, so the next line hides it. The reset has
	// to undo both this and the paint and furniture that follow.
	second->OnRemoveDirt(second->trashContainer->Child(0)->Find<BusinessDirt>());
	second->trashContainer->Child(0)->Deactivate();
	second->surfaces.at(0)->Restore({4, 4});
	second->slots.Add(CategoryName::Furniture, 5, 3);
	ASSERT_EQ(second->Status(), RoomStatus::NotReady);
	motel->ResetRoom(1);
	// A status below NotPurchased is fine too, as either means that the room isn't owned.
	EXPECT_LE(second->Status(), RoomStatus::NotPurchased);
	EXPECT_TRUE(second->trashContainer->Child(0)->IsActive());
	EXPECT_EQ(second->surfaces.at(0)->Painted(), 0);
	EXPECT_EQ(second->GetRoomTotalExpense(), 0);
	// The sign must work a second time, and the room then starts as not ready, like any newly
	// bought one.
	second->sign->Unlock();
	EXPECT_EQ(second->Status(), RoomStatus::NotReady);
}
