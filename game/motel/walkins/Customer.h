#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

class NavAgent;

enum class CustomerState { Walking, Queue, WaitingInOffice, InRoom, ReadyToGoBack };

// A guest of a small motel, whom VehicleController brings. He talks in the office until somebody gives him a room, stays, pays a
// fixed rent and goes back to the car. He is on no map: the guests at the beach are CustomerMovement.
class Customer : public Behaviour, public InteractableObjects {
public:
	std::vector<Ref<SceneObject>> FIELD(officePosition); // the first one is where he waits
	int FIELD(StayTime) = 60; // seconds
	int FIELD(RoomRent) = 100;
	SoundName FIELD(cashSound);

	CustomerState state = CustomerState::Walking;

	void OnEveryFrame() override;
	void OnHoverItems() override;
	void OnInteract() override;

	void InitilizeCustomer(Ref<SceneObject> carStop);
	void OPERATION(GoCustomerInAssignedRoom)();

private:
	void LeaveRoom();

	Ref<NavAgent> agent;
	Ref<SceneObject> lastNodePosition; // the place of the guest's car
};
