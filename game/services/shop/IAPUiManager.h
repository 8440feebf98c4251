#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"
#include "game/services/shop/InAppProduct.h"

class Image;
class Label;
enum class VehicleType;

// A tab of the shop.
struct IAPSubPanels {
	Ref<Image> FIELD(subPanelBtn);
	Ref<Label> FIELD(subPanelBtnTxt);
	Ref<SceneObject> FIELD(subPanel);
	Ref<SceneObject> FIELD(iapProductContainer); // the row of its products
};

// How a tab's button looks.
struct IAPSubPanelBtnDisplay {
	SpriteName FIELD(btnImg);
	Colour FIELD(textColor);
};

struct PromoPanels {
	Ref<SceneObject> FIELD(promoPanel);
	Ref<SceneObject> FIELD(promoButton);
	Ref<Label> FIELD(promoPriceText);
};

// The shop's screen: a tab of the computer with a button for each product, messages about purchases, and the offers
// that other rooms show at chosen moments. An offer waits until the player isn't busy, and is never shown where no
// payment service works.
class IAPUiManager : public Behaviour {
public:
	static inline Ref<IAPUiManager> instance;

	Ref<SceneObject> FIELD(loadingPanel);
	Ref<SceneObject> FIELD(failureResponsePanel);
	Ref<SceneObject> FIELD(successResponsePanel);
	Ref<SceneObject> FIELD(promotionalPanel);
	Ref<Image> FIELD(successResponseImage);
	Ref<Label> FIELD(successResponseText);
	Ref<Label> FIELD(failureResponseText);
	Ref<Label> FIELD(promotionalPriceText);
	std::vector<IAPSubPanelBtnDisplay> FIELD(btnDisplays); // not chosen, chosen
	std::vector<IAPSubPanels> FIELD(iapSubPanels);
	PromoPanels FIELD(holidayPackPromo);
	std::vector<PromoPanels> FIELD(employeePromoPanels); // by department
	std::vector<PromoPanels> FIELD(vehiclesPromoPanels); // for the hoverboard, for any other vehicle, for all together

	float specialOfferTimer = 0; // seconds left of the exclusive deal
	Shared<InAppProduct> specialPkgProduct;
	int currentSubPanelId = -1;
	bool isFailurePanelDisplayed = false;

	void OnCreated() override;
	void OnEveryFrame() override;

	void InitializeIAPPanel();
	void CreateIAPItems();
	void UpdateProducts(); // call when prices, rewards or what is offered may have changed; shows only tabs that have products
	void OPERATION(OnSubPanelBtnPressed)(int id);

	// ---- purchases

	void OPERATION(OnIAPButtonClicked)(int index);
	void OPERATION(OnWatchAdsBttonClick)(int index);
	void ShowLoadingPanel();
	void HideLoadingPnael();
	void OnSuccessPurchase(Shared<InAppProduct> product);
	void EnableSuccessResponsePanel(const std::string& msg, const SpriteName& icon);
	void OPERATION(CloseSuccessResponsePanel)();
	void OnFailPurchase(const std::string& msg);

	// ---- the exclusive deal

	void CreateRandomOfferTimer();
	std::string GetOfferTimerString() const;
	void SetSpecialPkgProduct(Shared<InAppProduct> product) { specialPkgProduct = product; }
	void CheckSpecialPkgDeliveredComplete();

	// ---- offers at chosen moments (Promotions.cpp)

	void EnablePromotionalPanel();
	void OPERATION(OnPromotionalRemoveAdsPressed)();
	void OPERATION(OnClosePromotionalPanel)();
	void EnableHolidayPackPromotionalPanel();
	void OnHolidayPromoPressed(int index);
	void OPERATION(OnCloseHolidayPromo)();
	void DisplayEmployeePromoPanel(int departmentType);
	void OnEmployeePromoPressed(int id, int departmentId);
	void OPERATION(OnCloseEmpPromoPanel)();
	void DisplayVehiclePromoPanel(VehicleType type, bool ultimate);
	void OnVehiclePromoPressed(int id, int type);
	void OPERATION(OnCloseVehiclePromoPanel)();
	void OnVehicleRvPanelBuyPressed(int id);
	static constexpr int restockerReward = 4; // the `type` of the store restocker in the next functions
	void OPERATION(OnEmployeeIAPPressed)(int type);

	std::string GetEmployeeIAPPrice(int type) const;
	std::pair<int, std::string> GetVehicleIAPPrice(int type, int vehicleIndex) const; // the product's place in the list, -1: none

private:
	void ShowTab(const IAPSubPanels& tab, bool isChosen);
	void HideFailure();
	bool IsOffered(const Shared<InAppProduct>& product) const;
	std::string WhyNot(int product) const; // why the product's button refuses it; "": it can be bought
	void Promote(const Ref<SceneObject>& panel, int product);
	bool IsWorthOffering(int product) const;
	void ShowNextPromotion();
	void Bind(const PromoPanels& promotion, int product, Action<> onPress);
	void BuyOnTab(int tab, int product); // `product` is its place in the list; -1: only shows the tab

	// An offer at a chosen moment. `product` is its place in the list; -1: none.
	struct Promotion {
		Ref<SceneObject> panel;
		int product = -1;
	};
	Promotion nextPromotion; // shown as soon as the player isn't busy
	Promotion lastPromotion; // the one that was shown last, and may still be
};
