#pragma once
#include "game/business/customers/Customers.h"
#include "game/motel/rooms/Room.h"
#include "game/player/interaction/InteractableObjects.h"

class VisitorCar;

enum class RoomAllotDuration { H12, H24, H36, H48, H60, H72 }; // hours that a guest wants to stay

// A guest of the motel. He gets out of his car, queues at the reception, says how long he wants to stay, takes his key and
// lives in his room until his time is over. Then he walks back to the car, which takes him home. If he is refused a room, he leaves at once.
class CustomerMovement : public Customers, public IRoomGuest, public InteractableObjects {
public:
	bool FIELD(isContestCustomer) = false;
	int FIELD(checkInXP) = 10;       // for the player who gives the guest a room
	Ref<SceneObject> FIELD(luggage); // stays in the room while the guest lives there
	Ref<SceneObject> FIELD(roomKey); // the key in the guest's hand
	SoundName FIELD(bell){"reception_bell"};

	int customerIndex = 0, vehicleIndex = 0; // the looks of the guest and his car: indices in CustomerManager's lists
	Ref<VisitorCar> customerVehicle;
	Ref<Room> assignedRoom;
	RoomAllotDuration roomAllotDuration = RoomAllotDuration::H12;

	void OnEveryFrame() override;
	void OnAtCounter() override;
	void OnArrived() override;

	void AssignRoom(); // gives the guest the first ready room
	void AssignRoom(Ref<Room> room, bool byReceptionist);
	void OnRejectRoomRequest(bool byReceptionist);
	void SpawnSavedCustomer(Ref<Room> room); // puts the guest back into his room after a restart

	void SaveStay(RoomSaveable& record) const override;
	void OnLeavingArea(int roomDisplayNumber) override;

	void OnHoverItems() override;
	void OnInteract() override;

	void OPERATION(key)(); // called by the clip when the guest has the key in his hand

private:
	void SetRentDuration();
	void EndRequest();
	Routine TakeKey();
	void PocketKey();
	void GoAway();
	void MoveIn();
	void UpdateRoamPoint();
	void UseDoor();

	std::vector<Ref<SceneObject>> roamPoints;
	std::size_t traverseCount = 0;
	bool isInRoom = false, isAtDoor = false;
};
