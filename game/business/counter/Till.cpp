/*
 * Takes one customer at a time from goods to payment. AcceptCustomerWishList lays the goods down,
 * Scan adds each price and sends the thing to the bag, and FinishScan has the customer hold out a
 * card or cash after the last one. The player's tap on it opens the matching billing step, while a
 * cashier settles without one. cashCounterState holds the step, ShowPayment draws the screens from
 * it, and Clear resets the till between customers.
 */
#include "game/business/counter/Till.h"

#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Animator.h"
#include "engine/render/Effects.h"
#include "engine/render/Model.h"
#include "engine/ui/Widgets.h"
#include "game/business/customers/Shopper.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"

REGISTER(Till)
REGISTER(ResourceItem)
REGISTER(BoughtItem)
REGISTER(Paymentmethod)
REGISTER(Calculatorbuttons)

static constexpr int placesForGoods[] = {2, 3, 1, 5, 6, 4}; // the order in which item1 to item6 are used: the middle ones first
static constexpr float scatter = 0.25f; // metres; further goods lie at random around the scanner
static constexpr float tagRise = 0.4f, tagSeconds = 1;
static constexpr float overScanner = 0.15f, intoBag = 0.35f, countingSeconds = 0.1f;
static constexpr float sizeInBag = 0.4f, bagSeconds = 0.3f, drawerSeconds = 0.3f;

Vec3 Till::Place(const std::string& joint) const {
	Pose place = Object()->WorldPose();
	Find<Model>()->FindJoint(joint, place);
	return place.position;
}

// ---- the player comes and goes

void Till::OnPlayerEntering() {
	Teach("PlyrCounterReach{0}Cus");
}

void Till::OnPlayerEntered() {
	UIController::instance->EnableCashCounterPanel(true);
	ShowPayment();
}

bool Till::CanPlayerLeave() {
	if (TaughtPayment().empty())
		return true;
	Say("Follow Tutorial Steps!");
	return false;
}

void Till::OnPlayerLeaving() {
	UIController::instance->counterModePanel->Deactivate();
}

void Till::OnPlayerLeft() {
	UIController::instance->EnableCashCounterPanel(false);
}

// Shows the displays and panels of the present payment step, also when the player comes back in the middle of it.
void Till::ShowPayment() {
	const bool isCash = cashCounterState == CashCounter::CashBilling;
	IfThere(cashBillingScreen)->Activate(isCash);
	IfThere(totalBillAmountScreen)->Activate(!isCash);
	// The displays above belong to the till and follow its state at any time. The panels below are
	// on the player's screen, so a till at which he doesn't serve must leave them alone.
	if (!counterCamScript->IsServing())
		return;
	const Ref<UIController> screen = UIController::instance;
	screen->ResetCounterPanel();
	screen->UpdateCardEnteredText(cardPaymentAmount);
	if (isCash)
		screen->EnableCashExchangePanel(true);
	if (cashCounterState != CashCounter::CardBilling)
		return;
	ShowPlain(screen->cardBillingPanel->Child("sums/bill")->Find<Label>(), Money(totalBill));
	screen->EnableCardPanel(true);
}

void Till::PlaySound(const SoundName& sound) const {
	if (counterCamScript->IsServing() && !sound.IsEmpty())
		SoundController::instance->OnPlayInteractionSound(sound);
}

// ---- goods

void Till::AcceptCustomerWishList(Ref<Shopper> shopper, const std::vector<CartItem>& cart) {
	// Resets the sums and counters before the loop below adds to them.
	Clear();
	customer = shopper;
	for (const CartItem& item : cart) {
		if (item.thing)
			LayDown(item, totalItemsToScan++);
		else
			totalBill += item.price; // the store no longer sells it, but the customer pays for it
	}
	Teach("{0}CustomerWait");
	if (counterCamScript->IsServing()) // the player was here before the customer
		Teach("PlyrCounterReach{0}Cus");
	// With nothing to scan, no tap would ever lead to payment. A count of 1 lets FinishScan lower
	// it to 0 and go straight on.
	if (totalItemsToScan == 0) {
		totalItemsToScan = 1;
		FinishScan();
	}
}

void Till::LayDown(const CartItem& item, int place) {
	const Vec3 aside = RandomInSphere() * scatter;
	item.thing->PutUnder(Object()); // so that a look or tap at it counts as one at the till
	// The first thing, place 0, goes to item2 and the sixth to item4. From the seventh on, things
	// lie around the scanner; the random height is dropped so that they stay level with it.
	item.thing->SetPosition(place < int(std::size(placesForGoods)) ? Place(Format("item{0}", placesForGoods[place])) : Place("scan") + Vec3{aside.x, 0, aside.z});
	item.thing->SetRotation(Object()->Rotation());
	if (const Ref<ResourceItem> pose = item.thing->Find<ResourceItem>()) {
		item.thing->SetRotation(Object()->Rotation() * Quat::FromAngles(pose->counterRotationAngle));
		item.thing->SetLocalScale(pose->onCounterScale);
	}
	// Kinematic, so that physics doesn't push it off the place it was given.
	IfThere(item.thing->Find<RigidBody>())->isKinematic = true;
	if (!item.thing->Find<Collider>())
		item.thing->Add<BoxCollider>()->size = {}; // as large as its model
	// Taps are found by a ray that hits colliders, so a thing with its colliders switched off
	// couldn't be scanned.
	for (const Ref<Collider>& collider : item.thing->FindAll<Collider>())
		collider->Enable();
	const Ref<BoughtItem> bought = item.thing->Add<BoughtItem>();
	bought->till = this;
	bought->price = item.price;
	Highlight(item.thing, true);
	customerItemsList.push_back(item.thing);
}

void Till::Scan(Ref<SceneObject> thing, float price, bool byCashier) {
	// A thing that isn't waiting to be scanned is ignored, so a second tap can't charge its price
	// twice.
	if (std::erase(customerItemsList, thing) == 0)
		return;
	scannedItems.push_back(thing);
	// A scanned thing must not catch taps meant for goods behind it.
	for (const Ref<Collider>& collider : thing->FindAll<Collider>())
		collider->Disable();
	Highlight(thing, false);
	MoveTo(thing, Place("scan"), overScanner).Then({this, [this, thing] { SlideIntoBag(thing); }});
	if (itemPricePrefab) {
		const Ref<SceneObject> tag = Spawn(itemPricePrefab, thing->Position(), Object()->Rotation());
		ShowPlain(tag->FindBelow<Label>(), currency + FormatNumber("###.00", price));
		MoveTo(tag, tag->Position() + Vec3{0, tagRise, 0}, tagSeconds);
		Destroy(tag, tagSeconds);
	}

	totalBill += price;
	ShowBill("####0.00");
	PlaySound(itemBarcodeSound);
	if (!byCashier) {
		GameManager::instance->LightVibration();
		if (!TaughtPayment().empty() && !customerItemsList.empty())
			GameTutorialManager::instance->UpdateTargetPointer(customerItemsList[0], false);
	}
	CallAfter(countingSeconds, &Till::FinishScan);
}

void Till::SlideIntoBag(Ref<SceneObject> thing) {
	ScaleTo(thing, thing->LocalScale() * sizeInBag, intoBag);
	MoveTo(thing, Place(bin), intoBag).With(Ease::InOutSine).Then({this, [this, thing] {
		thing->Deactivate();
		// The first thing to arrive makes the bag appear. If the customer has already paid, Clear
		// has put the bag away, and a late thing must not bring it back.
		if (!bag || bag->IsActive() || !customer)
			return;
		bag->Activate();
		bag->SetLocalScale(Vec3::All(sizeInBag));
		ScaleTo(bag, {1, 1, 1}, bagSeconds).With(Ease::OutBack);
	}});
}

void Till::OpenDrawer(bool open) {
	if (const Ref<ClipPlayer> drawer = Find<ClipPlayer>())
		open ? drawer->PlayOnce("open", 0) : drawer->Play("", drawerSeconds);
}

void Till::FinishScan() {
	// With three goods, the first two calls leave 2 and 1 and return; the third reaches 0 and goes
	// on to payment.
	if (--totalItemsToScan > 0 || !customer)
		return;
	cashCounterState = CashCounter::PaymentMode;
	const std::string lesson = TaughtPayment();
	Teach("{0}CusItemScan");
	// While a lesson runs, it decides how the customer pays, so that the player practises the
	// right steps.
	customer->HoldOut(lesson.empty() ? customer->ChoosePayment() : lesson == "Card" ? PaymentMethod::Card : PaymentMethod::Cash);
}

void Till::ShowBill(const char* pattern) {
	if (totalBillAmountText)
		ShowPlain(totalBillAmountText, currency + " " + FormatNumber(pattern, totalBill));
}

// ---- payment

Ref<CounterCamera> Paymentmethod::Counter() const {
	const Ref<Till> till = Object()->FindAbove<Shopper>()->GetTill();
	return till ? till->counterCamScript : none;
}

void Paymentmethod::OnTapped() { Object()->FindAbove<Shopper>()->GetTill()->OnInteractionWithCashOrCard(_paymentMethod); }

void Till::OnInteractionWithCashOrCard(PaymentMethod method) {
	// Refuses a tap that comes before all goods are counted, or after the payment has been taken.
	if (!customer || cashCounterState != CashCounter::PaymentMode)
		return;
	customer->PutAway();
	if (method == PaymentMethod::Card) {
		cashCounterState = CashCounter::CardBilling;
		PlaySound(cardCollectSound);
	} else {
		cashCounterState = CashCounter::CashBilling;
		SetCashBillingValues();
		OpenDrawer(true);
		PlaySound(cashMachineSound);
	}
	ShowPayment();
	if (TaughtPayment().empty())
		PointAtNextButton();
	Teach("Cus{0}Scan"); // the next step points at the first key or note
}

// Does one step per call: with two goods, the first two calls scan and the third takes the money.
// It goes by the goods left and not by cashCounterState, so a cashier can also finish a payment
// that the player has begun.
bool Till::OnCashierInteract() {
	if (!customer)
		return false;
	if (!customerItemsList.empty()) {
		const Ref<SceneObject> next = customerItemsList[0];
		Scan(next, next->Find<BoughtItem>()->price, true);
	} else {
		customer->PutAway();
		Settle(true);
	}
	return true;
}

void Till::Settle(bool byCashier) {
	// `customer` is emptied first, so that calls arriving during the steps below find nobody to
	// serve. The local reference keeps the shopper at hand for the checkout.
	const Ref<Shopper> served = std::exchange(customer, none);
	served->OnAcceptCheckoutCustomer(byCashier);
	IfThere(coins)->Restart();
	Clear();
	// The player hasn't learnt anything from a payment that a cashier took, so the lesson starts
	// over.
	if (byCashier)
		BeginLessonAnew();
	// Raised after Clear, so that a listener can bring the next customer at once without his goods
	// being destroyed.
	onCustomerServed.Raise(byCashier);
}

void Till::SendAway() {
	customer = none;
	// Both lists are emptied before Clear runs, because Clear destroys what it finds in them and
	// the goods have to survive for the caller. Stopping the tweens keeps a thing that is on its
	// way to the bag from being hidden there, and without BoughtItem a tap no longer scans it.
	for (std::vector<Ref<SceneObject>>* const things : {&customerItemsList, &scannedItems})
		for (const Ref<SceneObject>& thing : std::exchange(*things, {})) {
			StopTweens(thing);
			Highlight(thing, false);
			Remove(thing->Find<BoughtItem>());
		}
	Clear();
	BeginLessonAnew();
}

void Till::Clear() {
	// A count still pending from the last scan would otherwise lower the next customer's
	// totalItemsToScan.
	CancelCalls(&Till::FinishScan);
	for (const Ref<SceneObject>& thing : std::exchange(customerItemsList, {}))
		Destroy(thing);
	for (const Ref<SceneObject>& thing : std::exchange(scannedItems, {}))
		Destroy(thing, overScanner + intoBag); // the last one is still gliding into the bag
	IfThere(bag)->Deactivate();
	OpenDrawer(false);
	totalItemsToScan = 0;
	totalBill = 0;
	ShowBill("####0.0");
	ClearChange();
	cardPaymentAmount = "0";
	cashCounterState = CashCounter::CollectingItem;
	ShowPayment();
}

// ---- lessons

std::string Till::TaughtPayment() const {
	if (lessonArea.empty() || Lesson{lessonArea}.IsDone())
		return "";
	// The card lesson comes first, and cash follows once it is done. An empty result means that no
	// lesson is running, and the lesson methods below then do nothing.
	return !Lesson{lessonArea, cardLesson}.IsDone() ? "Card" : !Lesson{lessonArea, cashLesson}.IsDone() ? "Cash" : "";
}

// Ask only while TaughtPayment() isn't empty: without a lesson this would still name the cash
// lesson.
Lesson Till::LessonNow() const { return {lessonArea, TaughtPayment() == "Card" ? cardLesson : cashLesson}; }

void Till::Teach(const std::string& step) const {
	// The payment fills the gap in the step's name: "Cus{0}Scan" becomes "CusCardScan" in the card
	// lesson and "CusCashScan" in the cash lesson.
	if (const std::string payment = TaughtPayment(); !payment.empty())
		LessonNow().Teach(Format(step, payment));
}

// Restarts the lesson after its customer has gone.
void Till::BeginLessonAnew() const {
	if (!TaughtPayment().empty())
		LessonNow().BeginAnew();
}

void Till::FinishLesson() const {
	if (TaughtPayment().empty())
		return;
	const Lesson lesson = LessonNow(); // read before the last step, which changes LessonNow() to the next lesson
	Teach("{0}PaymentEntered");
	lesson.Complete();
}
