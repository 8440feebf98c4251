#pragma once
#include "engine/core/Behaviour.h"
#include "game/services/shop/InAppProduct.h"

class Image;
class Label;

// The button of a product in the shop. Refuses purchases that make no sense. After a purchase, gives the rewards that other
// managers own, such as workers. Each kind of product derives its own texts and checks.
class InAppBtn : public Behaviour {
public:
	Ref<Label> FIELD(headingTxt);
	Ref<Label> FIELD(rewardDesc);
	Ref<Label> FIELD(priceTxt);
	Ref<Image> FIELD(displayImg);
	Ref<SceneObject> FIELD(valueTagCntnr);

	Shared<InAppProduct> productToBuy;

	virtual void OnInitializeIAPBtn(Shared<InAppProduct> product);
	void ShowOffer(); // shows rewards and price; no price until the payment service has told it
	virtual void OnSuccessPurchase();
	virtual std::string WhyNot() const { return ""; } // why the product can't be bought, as a text for the player; "": it can
	void OPERATION(OnPressPurchase)();

protected:
	enum class Amounts { All, AboveZero, None };
	std::string ListRewards(Amounts amounts) const; // "100 Cash, 5 Vavod and 1 Worker"

	virtual void Describe() {}
	virtual std::string SuccessText() const { return ""; }

	static bool CanTake(const RewardItem& reward);
	static void Give(const RewardItem& reward);
};
