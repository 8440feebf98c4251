/*
 * Serves the guest at the gym's counter in the player's place, by the same search for a machine
 * but without the XP for checking in.
 */
#include "game/leisure/gym/GymReceptionist.h"

#include "engine/core/Register.h"
#include "game/leisure/gym/GymCustomer.h"
#include "game/leisure/gym/GymMachine.h"

REGISTER(GymReceptionist)

bool GymReceptionist::HasCustomerToServe() { return bool(GymManager::instance->GetCustomerAtCounter()); }

bool GymReceptionist::ServeNext() {
	const Ref<GymCustomer> customer = GymManager::instance->GetCustomerAtCounter();
	if (!customer)
		return false;
	const GymPlace place = GymManager::instance->GetFreeMachine(customer);
	// If there are machines but none has a place for him, neither branch applies and the guest
	// stays at the counter.
	if (place.machine)
		customer->Admit(place, false);
	else if (GymManager::instance->Furniture<GymMachine>().empty())
		customer->OnRejectGymRequest();
	return false;
}
