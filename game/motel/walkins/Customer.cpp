/*
 * Takes a guest through one stay by means of his state. InitilizeCustomer() sends him to the
 * office, and the frame check notices his arrival. GoCustomerInAssignedRoom() then starts the
 * timer that ends in LeaveRoom(), where he pays and heads for the car.
 */
#include "game/motel/walkins/Customer.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "engine/render/Animator.h"
#include "game/motel/walkins/VehicleController.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

REGISTER(Customer)

static constexpr float officeReach = 1, carReach = 0.3f, secondsUntilNext = 5;

void Customer::InitilizeCustomer(Ref<SceneObject> carStop) {
	lastNodePosition = carStop;
	agent = Find<NavAgent>();
	if (!agent) {
		LogError("{0} has no NavAgent", Object()->name);
		return;
	}
	agent->GoTo(officePosition.at(0)->Position());
	Say("Customer Reaching in office");
}

void Customer::OnEveryFrame() {
	const auto isAt = [this](const Ref<SceneObject>& place, float reach) { return Distance(Object()->Position(), place->Position()) < reach; };
	// The state is tested along with the distance, so the animation is triggered once, and a guest
	// near his car isn't removed before his stay is over.
	if (state == CustomerState::Walking && isAt(officePosition.at(0), officeReach)) {
		state = CustomerState::WaitingInOffice;
		Find<Animator>()->Trigger("Discuss");
	} else if (state == CustomerState::ReadyToGoBack && isAt(lastNodePosition, carReach)) {
		Destroy(Object()); // the car drives away once its guest is gone
	}
}

void Customer::GoCustomerInAssignedRoom() {
	state = CustomerState::InRoom;
	Find<Animator>()->Trigger("Walk");
	CallAfter(StayTime, &Customer::LeaveRoom);
}

// Lets the guest pay and walk back to the car, and sends the next car soon after.
void Customer::LeaveRoom() {
	state = CustomerState::ReadyToGoBack;
	agent->GoTo(lastNodePosition->Position());
	Earn(RoomRent, Object());
	SoundController::instance->OnPlayInteractionSound(cashSound);
	// The timer runs on the VehicleController because the guest may reach his car and be destroyed
	// before the five seconds are over.
	VehicleController::instance->CallAfter(secondsUntilNext, &VehicleController::SpawnCar);
}

// ---- hints and taps

void Customer::OnHoverItems() {
	Hint("Customer", HoverInstructionType::Unknown);
	OfferAction();
	OfferOutline(Object());
}

void Customer::OnInteract() {
	if (!GameController::instance->AreHandsFree())
		Say("Through Item");
}
