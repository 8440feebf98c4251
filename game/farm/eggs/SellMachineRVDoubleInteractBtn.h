#pragma once
#include "game/farm/eggs/SellMachineInteractBtn.h"

// The machine's other button: after an ad it sells for twice the money.
class SellMachineRVDoubleInteractBtn : public SellMachineInteractBtn {
public:
	void OnAdSuccess(std::string message);
	void OnAdFailed(std::string message);

protected:
	std::string Offer() const override;
	void Press() override;
};
