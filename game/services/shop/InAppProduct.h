#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Record.h"
#include "engine/core/SceneObject.h"

// The kinds of rewards. Those up to lastEmployeeReward are permanent workers, and their numbers are the ids of the workers' departments.
enum class RewardType {
	CowWorker, ChickenWorker, DuckWorker, TurkeyWorker, OstrichWorker, Cashier, GoatWorker, SecurityGuard, ForFutureEmp5,
	Currency, Vavod, RemoveAds, Vehicle, Tool
};
constexpr RewardType lastEmployeeReward = RewardType::ForFutureEmp5;

enum class PurchaseType { InAppPurchase, RewardedVideo };
enum class IAPCategory { Package, Employees, SingleItem, VehiclePackage, Vavod }; // the shop's tabs, in their order
enum class ProductKind { Consumable, NonConsumable, Subscription };

struct RewardItem {
	RewardType FIELD(rewardType) = RewardType::Currency;
	SpriteName FIELD(rewardImg);
	std::string FIELD(rewardDesc);
	int FIELD(amount) = 0; // of money or Vavod; for a vehicle, its VehicleType

	bool IsEmployee() const { return rewardType <= lastEmployeeReward; }
};

// Something the shop offers, for an ad or for real money.
struct InAppProduct : Record {
	std::string FIELD(productID); // its id at the payment service
	std::string FIELD(productName);
	float FIELD(price) = 0;
	ProductKind FIELD(type) = ProductKind::Consumable;
	PurchaseType FIELD(purchaseMethod) = PurchaseType::InAppPurchase;
	IAPCategory FIELD(inAppCategory) = IAPCategory::Package;
	Ref<SceneObject> FIELD(iapBtnRef); // the template of its button
	SpriteName FIELD(icon);
	SpriteName FIELD(bgImg);
	std::vector<RewardItem> FIELD(rewards);

	double localizedPrice = 0; // the payment service sets this field and the next one
	std::string localizedPriceString;
	Ref<SceneObject> displayBtnRef; // its button in this scene

	bool Gives(RewardType reward) const;
};
