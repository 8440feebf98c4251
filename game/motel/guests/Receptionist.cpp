#include "game/motel/guests/Receptionist.h"

#include "engine/core/Register.h"
#include "game/motel/guests/CustomerManager.h"
#include "game/motel/guests/CustomerMovement.h"
#include "game/motel/rooms/RoomManager.h"

REGISTER(Receptionist)

// Returns whether a guest can be served. While the player is in the room that would be let next, none can.
bool Receptionist::HasCustomerToServe() {
	const bool isGuestThere = bool(CustomerManager::instance->GetCustomerAtCounter());
	const Ref<Room> room = isGuestThere ? RoomManager::instance->GetEmptyRoom() : none;
	missing = room && room->isPlayerInside ? "waits until you leave the room" : "";
	return isGuestThere && missing.empty();
}

bool Receptionist::ServeNext() {
	const Ref<CustomerMovement> guest = CustomerManager::instance->GetCustomerAtCounter();
	const Ref<Room> room = RoomManager::instance->GetEmptyRoom();
	if (guest && room && room->isPlayerInside)
		return false; // the player has just entered the room
	if (guest)
		LogInfo(room ? "Room Avaiable for assignment" : "No Room Avaiable for assignment");
	if (guest && room)
		guest->AssignRoom(room, true);
	else if (guest)
		guest->OnRejectRoomRequest(true);
	return false;
}

// ---- the notice about free rooms

void Receptionist::RegisterWithWorkManager() { CallAfter(0, &Receptionist::UpdateNotice); }
void Receptionist::UnRegisterWithWorkManager() { UpdateNotice(); }
void Receptionist::UpdateNotice() { RoomManager::instance->DisplayEmptyRoomNotification(); } // shown only while the motel has no receptionist
