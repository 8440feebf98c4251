#pragma once
#include "game/farm/eggs/SellMachineInteractBtn.h"

// The sell machine's second button, which sells for twice the money after an ad.
class SellMachineRVDoubleInteractBtn : public SellMachineInteractBtn {
public:
	void OnAdSuccess(std::string message);
	void OnAdFailed(std::string message);

protected:
	std::string Offer() const override;
	void Press() override;
};
