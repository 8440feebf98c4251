/*
 * Keeps one plate for each motel room and turns taps on the plates into answers to the guest at
 * the counter. A plate and its room are matched only by position: child i of dataParent belongs to
 * rooms[i]. InitializeRoomManagement() has to run first, and from then on RoomManager's
 * onRoomChange refreshes single plates. Lessons find their targets by the same positions.
 */
#include "game/motel/guests/ReceptionUIManager.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/business/EarningBoost.h"
#include "game/motel/guests/CustomerManager.h"
#include "game/motel/guests/CustomerMovement.h"
#include "game/motel/guests/ReceptionComputer.h"
#include "game/motel/rooms/RoomManager.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(ReceptionUIManager)

static constexpr int buttonsPerFrame = 5;

Routine ReceptionUIManager::InitializeRoomManagement() {
	const Ref<RoomManager> motel = RoomManager::instance;
	for (int i = 0; i < int(motel->rooms.size()); i++) {
		const Ref<SceneObject> button = Spawn(roomButton, dataParent);
		button->Activate();
		button->Find<Button>()->onPress.Subscribe({this, [this, i] { OnSelectRoom(i); }});
		UpdateRoomImageAndState(motel->rooms[std::size_t(i)]);
		// Waits a frame after every fifth plate (i = 4, 9, 14), which spreads the work of a long
		// list over several frames.
		if (i % buttonsPerFrame == buttonsPerFrame - 1)
			Await(NextFrame());
	}
	motel->onRoomChange.Subscribe({this, &ReceptionUIManager::UpdateRoomImageAndState});
}

Routine ReceptionUIManager::DestroyDataAndPapulateNew() {
	// InitializeRoomManagement() subscribes again at its end.
	RoomManager::instance->onRoomChange.Unsubscribe(this);
	for (const Ref<SceneObject>& button : dataParent->Children())
		Destroy(button);
	// The old buttons must be gone before new ones are added, or the positions would no longer
	// match the rooms.
	Await(NextFrame());
	InitializeRoomManagement();
}

void ReceptionUIManager::EnableReceptionRoomManagementPanel(bool enable) {
	OnUpdateLevel();
	ReceptionRoomManagerPanel->Activate(enable);
}

void ReceptionUIManager::OnUpdateLevel() {
	for (const Ref<Room>& room : RoomManager::instance->rooms)
		UpdateRoomImageAndState(room);
}

Ref<SceneObject> ReceptionUIManager::ButtonOf(Ref<Room> room) const {
	const std::vector<Ref<Room>>& rooms = RoomManager::instance->rooms;
	// For none or an unlisted room, find() gives the end: with 12 rooms that is index 12, one past
	// the last plate.
	return GetRoomButton(int(std::ranges::find(rooms, room) - rooms.begin()));
}

void ReceptionUIManager::UpdateRoomImageAndState(Ref<Room> room) {
	const Ref<SceneObject> button = ButtonOf(room);
	if (!button)
		return;
	const RoomStatus status = room->Status();
	// The status value is the index, so the list must follow the order of RoomStatus; at() throws
	// if an entry is missing.
	button->Find<Image>()->Show(roomsManagementInterfaceList.at(std::size_t(status)).roomStateImage);
	const Ref<Label> number = button->Child("number")->Find<Label>();
	ShowPlain(number, std::to_string(room->roomDisplayNumber));
	number->colour = GetRoomButtonTextColor(int(status));
	// The rent for 24 hours without the boost: a guest who stays 12 hours pays about half of it,
	// one who stays 72 about three times as much.
	ShowPlain(button->Child("rent/text")->Find<Label>(), Format("${0}", room->DailyRent()));
	button->Child("rent")->Activate(status != RoomStatus::Locked);
	button->Child("lock")->Activate(status == RoomStatus::Locked);
	button->Child("twice")->Activate(room->boost->Factor() > 1);
}

void ReceptionUIManager::OnSelectRoom(int index) {
	const Ref<Room> room = RoomManager::instance->rooms.at(std::size_t(index));
	switch (room->Status()) {
	case RoomStatus::Locked: Say("Room is Locked"); break;
	case RoomStatus::NotPurchased: Say("Room Not Purchased"); break;
	case RoomStatus::NotReady: Say("Room is not Ready"); break;
	case RoomStatus::Dirty: Say("Room is Dirty"); break;
	case RoomStatus::Occopied: Say("Room is Occupied"); break;
	case RoomStatus::Ready:
		if (const Ref<CustomerMovement> guest = CustomerManager::instance->GetCustomerAtCounter())
			guest->AssignRoom(room, false);
		else
			Say("No customer available!");
	}
}

void ReceptionUIManager::OnPressNoRoom() {
	if (const Ref<CustomerMovement> guest = CustomerManager::instance->GetCustomerAtCounter())
		guest->OnRejectRoomRequest(false);
	else
		Say("No customer available!");
}

// Finds what lessons ask for. "GuestAtDesk": the guest who waits for a room. "PlayerAtDesk": the desk, while the player serves there.
void ReceptionUIManager::FindLessonItem(const std::string& kind, const std::vector<std::string>&, Ref<SceneObject>& target) {
	if (const Ref<CustomerMovement> guest = kind == "GuestAtDesk" ? CustomerManager::instance->GetCustomerAtCounter() : none)
		target = guest->Object();
	else if (kind == "PlayerAtDesk" && ReceptionComputer::instance->counterCamScript->IsServing())
		target = ReceptionComputer::instance->Object();
}

// Finds the plate of a room: "MotelReception_0" by the room's index, "MotelReception_Free" that of the first free room.
void ReceptionUIManager::FindLessonButton(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& button) {
	if (kind != "MotelReception")
		return;
	if (int room = 0; ReadText(ids[0], room))
		button = GetRoomButton(room);
	else if (ids[0] == "Free")
		button = ButtonOf(RoomManager::instance->GetEmptyRoom());
}
