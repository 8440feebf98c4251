/*
 * Fills the panel at the gym's desk and carries out its two buttons. While the panel is visible,
 * each frame reads the guest at the counter anew, so the texts follow the queue and go blank when
 * nobody is there. The buttons fetch the guest again instead of relying on what is displayed.
 */
#include "game/leisure/gym/GymReceptionUI.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/leisure/gym/GymCustomer.h"
#include "game/leisure/gym/GymMachine.h"
#include "game/shell/SoundController.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/Hud.h"

REGISTER(GymReceptionUI)

static constexpr float dailyShare = 0.3f; // share of the guest's fee that the panel shows as daily; the rest is shown as membership

void GymReceptionUI::EnableReceptionUIPanel(bool enable) { gymReceptionPanel->Activate(enable); }

void GymReceptionUI::OnEveryFrame() {
	if (gymReceptionPanel->IsActive())
		SetDataInGymReceptionPanel(GymManager::instance->GetCustomerAtCounter());
}

void GymReceptionUI::SetDataInGymReceptionPanel(Ref<GymCustomer> customer) const {
	// The daily part is cut to whole dollars and the membership gets the rest, so both add up to
	// the fee: 15 gives 4 and 11.
	const int daily = customer ? int(float(customer->gymFees) * dailyShare) : 0;
	ShowPlain(customerNameTxt, customer ? customer->customerName : "");
	ShowPlain(customerSurNameTxt, customer ? customer->customerSurname : "");
	ShowPlain(customerGymDailyFees, customer ? Format("${0}", daily) : "");
	ShowPlain(customerGymMembershipFees, customer ? Format("${0}", customer->gymFees - daily) : "");
}

Ref<GymCustomer> GymReceptionUI::CustomerAtDesk() const {
	const Ref<GymCustomer> customer = GymManager::instance->GetCustomerAtCounter();
	if (!customer)
		Say("No customer available!");
	return customer;
}

void GymReceptionUI::AcceptCustomerBtnClick() {
	const Ref<GymCustomer> customer = CustomerAtDesk();
	if (!customer)
		return;
	const GymPlace place = GymManager::instance->GetFreeMachine(customer);
	// The guest stays in the queue, so the player can try again once a machine is free.
	if (!place.machine) {
		Say("No Free Machine Available!");
		return;
	}
	SoundController::instance->OnPlayInteractionSound(cashSound);
	// Nothing waits between the search and this call, so the place found is still free when the
	// guest reserves it.
	customer->Admit(place, true);
}

void GymReceptionUI::RejectCustomerBtnClick() {
	if (const Ref<GymCustomer> customer = CustomerAtDesk())
		customer->OnRejectGymRequest();
}
