#pragma once
#include "game/services/shop/InAppBtn.h"

// ---- money and Vavod

class FreeCurrencyBtn : public InAppBtn { // paid with an ad
protected:
	void Describe() override;
	std::string SuccessText() const override;
};

class FreeBlitzBtn : public FreeCurrencyBtn {};

class InAppCurrencyBtn : public InAppBtn {
protected:
	void Describe() override;
	std::string SuccessText() const override;
};

class InAppBlitzBtn : public InAppCurrencyBtn {};

// ---- permanent workers

class InAppEmployeeBtn : public InAppBtn {
protected:
	void Describe() override;
	std::string WhyNot() const override;
	std::string SuccessText() const override;
};

// ---- several things together, each with its picture

struct RewardDisplays {
	Ref<Image> FIELD(rewardImg);
	Ref<Label> FIELD(rewardtext);
};

class InAppPackageBtn : public InAppBtn {
public:
	std::vector<RewardDisplays> FIELD(rewardDisplays);

protected:
	void Describe() override;
	std::string WhyNot() const override;
	std::string SuccessText() const override;
};

class InAppSpecialPkg : public InAppPackageBtn { // the exclusive deal; refused if the player owns more than half of it
public:
	Ref<Label> FIELD(remainingTimerTxt);
	void OnInitializeIAPBtn(Shared<InAppProduct> product) override;
	void OnSuccessPurchase() override;
	void OnEveryFrame() override;

protected:
	std::string WhyNot() const override;
	std::string SuccessText() const override;
};

class InAppToolPkg : public InAppPackageBtn { // the sell machine
protected:
	std::string WhyNot() const override;
	std::string SuccessText() const override;
};

class InAppVehicleBtn : public InAppPackageBtn {
protected:
	std::string WhyNot() const override;
	std::string SuccessText() const override;
};
