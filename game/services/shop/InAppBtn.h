#pragma once
#include "engine/core/Behaviour.h"
#include "game/services/shop/InAppProduct.h"

class Image;
class Label;

// A product in the shop: shows it, asks before a purchase whether it makes sense, and afterwards gives what other
// managers own. The kinds differ in what they tell and refuse.
class InAppBtn : public Behaviour {
public:
	Ref<Label> FIELD(headingTxt);
	Ref<Label> FIELD(rewardDesc);
	Ref<Label> FIELD(priceTxt);
	Ref<Image> FIELD(displayImg);
	Ref<SceneObject> FIELD(valueTagCntnr);

	Shared<InAppProduct> productToBuy;

	virtual void OnInitializeIAPBtn(Shared<InAppProduct> product);
	void ShowPrice(); // empty until the payment service has told it
	virtual void OnSuccessPurchase();
	virtual std::string WhyNot() const { return ""; } // for the player; empty: it may be bought
	void OPERATION(OnPressPurchase)();

protected:
	enum class Amounts { All, AboveZero, None };
	std::string ListRewards(Amounts amounts) const; // "100 Cash, 5 Vavod and 1 Worker"

	virtual void Describe() {}
	virtual std::string SuccessText() const { return ""; }

	static bool CanTake(const RewardItem& reward);
	static void Give(const RewardItem& reward);
};
