#pragma once
#include "engine/core/Asset.h"
#include "game/business/counter/Desk.h"

class Label;
class Particles;
class Shopper;
struct Lesson;

enum class CashCounter { CollectingItem, PaymentMode, CashBilling, CardBilling };
enum class PaymentMethod { Cash, Card };

// Something that a customer lays on the counter.
struct CartItem {
	Ref<SceneObject> thing;
	float price = 0;
};

// Turns and scales a thing that is laid on a counter. Without this behaviour, it is turned like the counter.
class ResourceItem : public Behaviour {
public:
	Vec3 FIELD(counterRotationAngle);
	Vec3 FIELD(onCounterScale) = {1, 1, 1};
};

// A note or a coin for the change. In the till's list, it has the index of its button.
struct ExchangeCurrency {
	std::string FIELD(currencyValue); // "0.25"
	ModelName FIELD(spawnNote);
	SoundName FIELD(currencySound);
};

struct Changegiven {
	double value = 0;
	Ref<SceneObject> model;
};

// A counter at which shoppers pay. The first shopper of the queue lays down goods; the player or a cashier scans them and takes money or a
// card. The places for all this are joints of the counter's model: item1 to item6 for the goods, scan for the scanner, bin for scanned goods,
// drawer and tray for the change, cam for the player's view. Its clip `open` opens the drawer. Its template is business/Till.
class Till : public Desk {
public:
	std::vector<ExchangeCurrency> FIELD(exchangedCurrencies);
	std::string FIELD(bin) = "bin";
	Ref<SceneObject> FIELD(bag); // for scanned goods
	Ref<Particles> FIELD(coins); // play after each payment
	float FIELD(changeTolerance) = 0.01f;
	std::string FIELD(currency) = "$";
	Ref<SceneObject> FIELD(totalBillAmountScreen); // hidden while the player gives change
	Ref<SceneObject> FIELD(cashBillingScreen); // shown while the player gives change
	Ref<Label> FIELD(totalBillAmountText);
	Ref<Label> FIELD(cashBillingTotalBillText);
	Ref<Label> FIELD(amountGivenByCustomer);
	Ref<Label> FIELD(totalChangeRequiredByCustomer);
	Ref<Label> FIELD(totalChangeGiventoCustomer);
	Ref<SceneObject> FIELD(itemPricePrefab); // a label with the price, which rises from scanned goods
	SoundName FIELD(itemBarcodeSound){"scanner"};
	SoundName FIELD(cardCollectSound){"card_ok"};
	SoundName FIELD(cashMachineSound){"cash_register"};
	std::string FIELD(cashServedEvent) = "CashCusSrvd";
	// The first customers may be lessons of the tutorial: one pays by card, the next in cash.
	std::string FIELD(lessonArea);
	std::string FIELD(cardLesson) = "CardCustomerServeForBuyItem";
	std::string FIELD(cashLesson) = "CashCustomerServeForBuyItem";

	Ref<Shopper> customer; // at the counter
	std::vector<Ref<SceneObject>> customerItemsList; // still to scan
	CashCounter cashCounterState = CashCounter::CollectingItem;
	double totalBill = 0, customerGivenAmount = 0, changeRequired = 0, changeGiven = 0;
	std::vector<Changegiven> ChangeList;
	std::string cardPaymentAmount = "0";
	Event<bool> onCustomerServed; // true: by a cashier

	// ---- serving and scanning (Till.cpp)

	void AcceptCustomerWishList(Ref<Shopper> shopper, const std::vector<CartItem>& cart);
	void Scan(Ref<SceneObject> thing, float price, bool byCashier);
	void OnInteractionWithCashOrCard(PaymentMethod method);
	virtual bool OnCashierInteract(); // scans the next thing, or takes the money after the last one; false: no customer is there
	void SendAway();                  // ends the customer's turn without payment; the goods stay, and the caller has to take them
	void PlaySound(const SoundName& sound) const; // only while the player serves here

	// ---- change and cards (TillPayment.cpp)

	void SetCashBillingValues();
	void CreateCash(int index);
	void RollBackCurrancy();
	void OnResetExchangeCurrency();
	void OnConfirmChange();
	void OnInteractionWithCardSwipeMachine(const std::string& key);
	Ref<SceneObject> GetExpectedButtonToInteract() const; // for lessons: the next right note or key

protected:
	bool CanPlayerLeave() override; // false until the till's lessons are done
	virtual bool ShowsTheWay() const { return false; } // true: a hand points at the next note or key, as it always does in lessons
	void OnPlayerEntering() override;
	void OnPlayerEntered() override;
	void OnPlayerLeaving() override;
	void OnPlayerLeft() override;

private:
	Vec3 Place(const std::string& joint) const;
	void LayDown(const CartItem& item, int place);
	void SlideIntoBag(Ref<SceneObject> thing);
	void OpenDrawer(bool open);
	void FinishScan();
	void ShowPayment();
	void Settle(bool byCashier);
	void Clear();
	void ShowBill(const char* pattern);
	void ShowChange();
	void ClearChange();
	void Refuse(double difference, const std::string& event, const std::string& missing, const std::string& wrong);
	std::string Money(double amount) const;
	std::string TaughtPayment() const; // "Card", "Cash" or ""
	Lesson LessonNow() const;
	void Teach(const std::string& step) const;
	void BeginLessonAnew() const;
	void FinishLesson() const;
	void PointAtNextButton() const;
	Ref<SceneObject> NextCashButton() const;
	Ref<SceneObject> NextCardButton() const;

	int totalItemsToScan = 0;
	std::vector<Ref<SceneObject>> scannedItems; // destroyed when the customer has paid
};

// Makes a thing on the counter scan when it is tapped.
class BoughtItem : public Behaviour, public ICounterThing {
public:
	Ref<Till> till;
	float price = 0;
	Ref<CounterCamera> Counter() const override { return till->counterCamScript; }
	void OnTapped() override { till->Scan(Object(), price, false); }
};

// The card or the money that a shopper holds out. A tap takes it.
class Paymentmethod : public Behaviour, public ICounterThing {
public:
	PaymentMethod FIELD(_paymentMethod) = PaymentMethod::Cash;
	Ref<CounterCamera> Counter() const override;
	void OnTapped() override;
};

// A key of a card machine in the world.
class Calculatorbuttons : public Behaviour, public ICounterThing {
public:
	std::string FIELD(buttonValue); // "0" to "9", ".", "OK", "Remove" or "Clear"
	Ref<CounterCamera> Counter() const override { return Object()->FindAbove<Till>()->counterCamScript; }
	void OnTapped() override { Object()->FindAbove<Till>()->OnInteractionWithCardSwipeMachine(buttonValue); }
};
