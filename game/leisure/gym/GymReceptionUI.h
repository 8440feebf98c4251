#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

class GymCustomer;
class Label;

// The panel at the gym's desk. It shows the guest's name and fee, and the buttons that let him in or send him away.
class GymReceptionUI : public Behaviour {
public:
	static inline Ref<GymReceptionUI> instance;

	Ref<SceneObject> FIELD(gymReceptionPanel);
	Ref<Label> FIELD(customerNameTxt);
	Ref<Label> FIELD(customerSurNameTxt);
	Ref<Label> FIELD(customerGymDailyFees);
	Ref<Label> FIELD(customerGymMembershipFees);
	SoundName FIELD(cashSound);

	void OnCreated() override { instance = this; }
	void OnEveryFrame() override;
	void EnableReceptionUIPanel(bool enable);
	void OPERATION(AcceptCustomerBtnClick)();
	void OPERATION(RejectCustomerBtnClick)();

private:
	Ref<GymCustomer> CustomerAtDesk() const; // returns the guest at the desk; if there is none, tells the player
	void SetDataInGymReceptionPanel(Ref<GymCustomer> customer) const;
};
