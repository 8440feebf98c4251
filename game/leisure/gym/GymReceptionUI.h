#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

class GymCustomer;
class Label;

// What the player sees at the desk of the gym: who is there, what he pays, and whether he may come in.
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
	Ref<GymCustomer> CustomerAtDesk() const; // none: tells the player
	void SetDataInGymReceptionPanel(Ref<GymCustomer> customer) const;
};
