#pragma once
#include "game/farm/eggs/SellMachineInteractBtn.h"

// The machine's other button: after an ad it sells for twice the money.
class SellMachineRVDoubleInteractBtn : public SellMachineInteractBtn {
public:
	bool IsCostly() const override { return true; }
	void OnAdSuccess(std::string message);
	void OnAdFailed(std::string message);

protected:
	std::string Offer() const override;
	void Press() override;
};
