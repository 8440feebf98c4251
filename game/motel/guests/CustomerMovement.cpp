#include "game/motel/guests/CustomerMovement.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "engine/render/Animator.h"
#include "engine/render/Model.h"
#include "engine/ui/Widgets.h"
#include "game/business/cars/VisitorCar.h"
#include "game/motel/guests/CustomerManager.h"
#include "game/motel/guests/ReceptionComputer.h"
#include "game/motel/rooms/MotelPanels.h"
#include "game/motel/rooms/RoomManager.h"
#include "game/motel/rooms/RoomSaveable.h"
#include "game/player/world/DoorOpen.h"
#include "game/progression/ChallengesManager.h"
#include "game/progression/GameObjectiveManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/Hud.h"

REGISTER(CustomerMovement)

static const Lesson firstGuest{"Serve_MotelCustomer", "Motel_Customer"}, leaving{"Serve_MotelCustomer", "Motel_Customer_Complete"};
static constexpr int hoursOfUnit = 12;
static constexpr float keySeconds = 3.1f, secondsUntilQueueMoves = 1;
static constexpr float keyInHandSeconds = 1.32f, disappointedSeconds = 1;
static constexpr float shortestPause = 1, longestPause = 4; // seconds at each place of the room
static constexpr float doorReach = 1.3f;

// ---- at the reception

void CustomerMovement::OnAtCounter() {
	SetRentDuration();
	IfThere(anim)->Trigger("greet");
	PlaySoundAt(bell.name, Object()->Position());
	MotelPanels::instance->UpdateCustomerRequest(customerName, Find<Model>()->model.name, Format("{0} Hours", (int(roomAllotDuration) + 1) * hoursOfUnit));
	firstGuest.Teach("Customer_Reach");
}

// Chooses how long the guest wants to stay: half a day for the first guest, else a random time. A day comes twice as often as the others.
void CustomerMovement::SetRentDuration() {
	const int draw = CustomerManager::instance->totalAllotedCustomers < 1 ? 0 : RandomInt(0, 7);
	roomAllotDuration = RoomAllotDuration(draw < 2 ? draw : draw - 1);
}

void CustomerMovement::AssignRoom() {
	if (const Ref<Room> room = RoomManager::instance->GetEmptyRoom()) {
		AssignRoom(room, false);
	} else {
		Say("No Room Available");
		GameManager::instance->CallFireBase("NoRoomAvl", "noRoom", 1);
	}
}

// Stops the guest, who may just be stepping back to the counter: otherwise, arriving there would count as arriving in his room.
void CustomerMovement::EndRequest() {
	visit = Visit::Errand;
	StandStill();
	MotelPanels::instance->HideCustomerRequestPanel();
}

// Lets the room at once: rent, rewards and lessons don't wait for the animation.
void CustomerMovement::AssignRoom(Ref<Room> room, bool byReceptionist) {
	if (visit != Visit::AtCounter)
		return;
	EndRequest();
	assignedRoom = room;
	roamPoints = room->AssignCustomer(this, float(roomAllotDuration) + 1);
	PlaySoundAt(RoomManager::instance->roomRentSound.name, Object()->Position());
	CustomerManager::instance->OnAllotRoom();
	if (isContestCustomer)
		IfThere(ChallengesManager::instance)->OnUpdateChallengeProgress("CT_0", 1);
	if (!byReceptionist)
		EarnXP(checkInXP, true);
	firstGuest.Teach("Customer_Served");
	firstGuest.Complete();
	if (byReceptionist) // the player isn't at the desk, and needn't learn to leave it
		leaving.Teach("Reception_Leave");
	IfThere(GameObjectiveManager::instance)->OnPerformTask("SrvMtlCustmr");
	TakeKey();
}

Routine CustomerMovement::TakeKey() {
	IfThere(anim)->Trigger("takeKey");
	Await(Seconds(keySeconds));
	WalkTo(roamPoints.at(0));
	Await(Seconds(secondsUntilQueueMoves));
	LeaveQueue();
}

void CustomerMovement::key() {
	IfThere(roomKey)->Activate();
	CallAfter(keyInHandSeconds, &CustomerMovement::PocketKey);
}

void CustomerMovement::PocketKey() {
	IfThere(roomKey)->Deactivate();
}

void CustomerMovement::OnRejectRoomRequest(bool byReceptionist) {
	if (visit != Visit::AtCounter)
		return;
	EndRequest();
	if (!byReceptionist)
		CustomerManager::instance->OnDeclineRoom();
	IfThere(anim)->Trigger("lookAround");
	CallAfter(disappointedSeconds, &CustomerMovement::GoAway);
}

void CustomerMovement::GoAway() {
	LeaveQueue();
	Leave();
}

// ---- in the guest's room

void CustomerMovement::OnEveryFrame() {
	Customers::OnEveryFrame();
	if (isWalking && assignedRoom && !isInRoom)
		UseDoor();
	if (visit == Visit::AtCounter) // the request is shown while the player is at the reception
		MotelPanels::instance->customerRequestPanel->Activate(RoomManager::instance->isPlayerInside);
}

// Opens the room's door when the guest comes near, and closes it behind him when he leaves.
void CustomerMovement::UseDoor() {
	const Ref<DoorOpen> door = assignedRoom->door;
	const bool isNear = Distance(door->Object()->Position(), Object()->Position()) < doorReach;
	if (std::exchange(isAtDoor, isNear) == isNear)
		return;
	if (isNear)
		door->InteractWithDoor(true);
	else if (visit == Visit::Leaving && !assignedRoom->isPlayerInside)
		door->InteractWithDoor(false);
}

void CustomerMovement::OnArrived() {
	if (!isInRoom)
		MoveIn();
	CallAfter(RandomFloat(shortestPause, longestPause), &CustomerMovement::UpdateRoamPoint);
}

void CustomerMovement::MoveIn() {
	isInRoom = true;
	if (Distance(Object()->Position(), roamPoints[0]->Position()) > doorReach) { // something blocks the door
		LogInfo(Format("{0} found no way into room {1}, and was put there", customerName, assignedRoom->roomDisplayNumber));
		agent->Teleport(roamPoints[0]->Position());
	}
	IfThere(luggage)->Deactivate();
	assignedRoom->CustomerEntersRoom();
	assignedRoom->StartOccupiedTimer();
}

void CustomerMovement::UpdateRoamPoint() {
	if (visit != Visit::Errand || roamPoints.size() < 2)
		return;
	traverseCount = (traverseCount + 1) % roamPoints.size();
	WalkTo(roamPoints[traverseCount]);
}

void CustomerMovement::SpawnSavedCustomer(Ref<Room> room) {
	assignedRoom = room;
	roamPoints = room->customerRoamPoints;
	isInRoom = true;
	Object()->SetPosition(roamPoints.at(0)->Position());
	IfThere(luggage)->Deactivate();
	room->ResumeStay(this);
	UpdateRoamPoint();
}

void CustomerMovement::SaveStay(RoomSaveable& record) const {
	record.isServedToContestCustomer = isContestCustomer;
	record.customerIndex = customerIndex;
	record.vehicleIndex = vehicleIndex;
	record.parkingIndex = customerVehicle->parkingIndex;
}

void CustomerMovement::OnLeavingArea(int) {
	isInRoom = false;
	IfThere(luggage)->Activate();
	Leave();
	GameTutorialManager::instance->SetAreaTutorialToShow("Room_Cleaning");
}

// ---- hints and taps

void CustomerMovement::OnHoverItems() {
	if (visit == Visit::AtCounter) {
		ReceptionComputer::instance->OnHoverItems();
		return;
	}
	Hint(customerName, HoverInstructionType::Unknown);
	OfferOutline(Object());
}

void CustomerMovement::OnInteract() {
	if (visit == Visit::AtCounter)
		ReceptionComputer::instance->OnInteract();
}
