// The part of Till for payments: change, and the keys of the card machine.

#include "game/business/counter/Till.h"

#include "engine/core/Tween.h"
#include "engine/render/Model.h"
#include "engine/ui/Widgets.h"
#include "game/business/customers/Shopper.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"

#include <cmath>

static constexpr Colour right{0, 1, 0}, wrong{1, 0, 0}, rightOnPanel{0.55f, 0.94f, 0.54f}, notYetOnPanel{1, 0.97f, 0.9f};
// For a bill of 12.35 the customer gives 13 to 91 dollars, so the change lies between 0.65 and
// 78.65. It is never zero, as at least one dollar is added to the whole dollars of the bill.
static constexpr int mostAbove = 79;       // dollars; the customer gives at most this much more than the bill
// Sums of doubles such as 0.1 + 0.2 miss their decimal value by a tiny amount, so sums are
// compared within these margins, both far below one cent.
static constexpr double exactly = 0.0001, aTenthOfACent = 0.001;
static constexpr std::size_t mostKeys = 7; // characters that can be typed into the card machine
static constexpr float noteSeconds = 0.4f, trayScatter = 0.08f, noteSize = 1.4f, thickness = 0.004f;

// Indices of buttons on the change panel, then on the card panel. Smaller ones belong to notes and coins, or to digits.
static constexpr int smallestCoin = 9, confirmChange = 10, undoChange = 11;
static constexpr int pointKey = 10, okKey = 11, removeKey = 12;

// ---- presses on the payment panels, for the till at which the player serves

static Ref<Till> TillOfPlayer() {
	// None while the player serves at no till; the handlers below then ignore the press.
	return CounterCamera::ofPlayer ? CounterCamera::ofPlayer->Object()->FindAbove<Till>() : none;
}

void UIController::OnExchangeCurrencyPressed(int index) {
	if (const Ref<Till> till = TillOfPlayer()) {
		till->CreateCash(index);
		GameManager::instance->LightVibration();
	}
}

void UIController::OnCardBtnPressed(std::string val) {
	if (const Ref<Till> till = TillOfPlayer()) {
		till->OnInteractionWithCardSwipeMachine(val);
		GameManager::instance->LightVibration();
	}
}

void UIController::OnUndoExchangeCash() {
	IfThere(TillOfPlayer())->RollBackCurrancy();
}

void UIController::OnResetExchangeCurrency() {
	IfThere(TillOfPlayer())->OnResetExchangeCurrency();
}

void UIController::OnConfirmCash() {
	IfThere(TillOfPlayer())->OnConfirmChange();
}

std::string Till::Money(double amount) const {
	return currency + FormatNumber("####0.00", amount);
}

// ---- change

void Till::SetCashBillingValues() {
	changeGiven = 0;
	customerGivenAmount = std::floor(totalBill) + RandomInt(1, mostAbove + 1);
	changeRequired = customerGivenAmount - totalBill;
	ShowPlain(cashBillingTotalBillText, Money(totalBill));
	ShowPlain(amountGivenByCustomer, Money(customerGivenAmount));
	ShowPlain(totalChangeRequiredByCustomer, Money(changeRequired));
	ShowChange();
}

// Shows the change given so far, on the till and on the player's panel.
void Till::ShowChange() {
	const bool isRight = std::abs(changeGiven - changeRequired) < exactly;
	if (totalChangeGiventoCustomer) {
		ShowPlain(totalChangeGiventoCustomer, Money(changeGiven));
		totalChangeGiventoCustomer->colour = isRight ? right : wrong;
	}
	// All tills share the one panel on the screen, so only the till at which the player serves may
	// write to it.
	if (counterCamScript->IsServing()) {
		const Ref<SceneObject> sums = UIController::instance->cashBillingPanel->Child("sums");
		const Ref<Label> given = sums->Child("given")->Find<Label>();
		ShowPlain(sums->Child("change")->Find<Label>(), Money(changeRequired));
		ShowPlain(given, Money(changeGiven));
		given->colour = isRight ? rightOnPanel : notYetOnPanel;
	}
}

// Lays one note or coin on the tray. ChangeList and changeGiven must change together, since
// undoing subtracts the value stored in the list.
void Till::CreateCash(int index) {
	if (cashCounterState != CashCounter::CashBilling || index < 0 || index >= int(exchangedCurrencies.size()))
		return;
	const ExchangeCurrency& money = exchangedCurrencies[std::size_t(index)];
	Changegiven given{0, NewObject("note")};
	if (!ReadText(money.currencyValue, given.value))
		LogError("{0} is no sum of money", money.currencyValue);
	given.model->SetPosition(Place("drawer"));
	given.model->SetRotation(Object()->Rotation() * Quat::FromAngles({0, 180, 0})); // readable for the player
	given.model->SetLocalScale(Vec3::All(noteSize));
	given.model->Add<Model>()->Show(money.spawnNote.name);
	const Vec3 aside = RandomInSphere() * trayScatter;
	// The height comes from the number of notes already in the list, so this has to precede
	// push_back: the first lies at 0, the third at 2 * 0.004 = 0.008 above the tray.
	MoveTo(given.model, Place("tray") + Vec3{aside.x, thickness * float(ChangeList.size()), aside.z}, noteSeconds).With(Ease::OutCubic);
	ChangeList.push_back(given);
	changeGiven += given.value;
	ShowChange();
	PlaySound(money.currencySound);
	PointAtNextButton();
}

void Till::RollBackCurrancy() {
	if (ChangeList.empty())
		return;
	// The entry leaves the list at once, while its model still flies back for noteSeconds before
	// it is destroyed. A second press meanwhile thus takes the note before it.
	const Changegiven last = ChangeList.back();
	ChangeList.pop_back();
	MoveTo(last.model, Place("drawer"), noteSeconds);
	Destroy(last.model, noteSeconds);
	// Rounding can leave the sum slightly below zero, which would otherwise remain as a tiny
	// negative amount.
	changeGiven = std::max(0., changeGiven - last.value);
	ShowChange();
	PointAtNextButton();
}

void Till::OnResetExchangeCurrency() {
	ClearChange();
	ShowChange();
	PointAtNextButton();
}

void Till::ClearChange() {
	for (const Changegiven& given : std::exchange(ChangeList, {}))
		Destroy(given.model);
	changeGiven = 0;
}

void Till::OnConfirmChange() {
	// Refuse uses the customer unchecked, so a press without one must end here.
	if (!customer || cashCounterState != CashCounter::CashBilling)
		return;
	const double difference = std::abs(changeRequired - changeGiven);
	// The difference has no sign, so too much change is refused like too little. With 7.65 due,
	// 7.00 given and a tolerance below 0.65, the message names 0.65 and the cents are animated; a
	// difference of 2 gets the general message.
	if (difference >= double(changeTolerance)) {
		Refuse(difference, "InvldCshEntr", "{0} in coins/cents still missing", "Invalid Change Amount!");
		if (difference < 1)
			UIController::instance->AnimateCentsContainer();
	} else {
		Report(cashServedEvent);
		FinishLesson();
		Settle(false);
	}
}

// Leaves the notes on the tray or the typed text as they are, so that the player can correct them
// and confirm again.
void Till::Refuse(double difference, const std::string& event, const std::string& missing, const std::string& invalid) {
	Report(event);
	customer->OnWrongCheckout();
	Say(difference < 1 ? Format(missing, FormatNumber("0.0#", difference)) : invalid);
}

// ---- cards

void Till::OnInteractionWithCardSwipeMachine(const std::string& key) {
	const Ref<UIController> screen = UIController::instance;
	std::string& typed = cardPaymentAmount;
	if (key == "OK") {
		double amount = 0;
		if (!customer || cashCounterState != CashCounter::CardBilling)
			return;
		// -1 marks text that can't be read as a number; a real difference is never negative.
		const double difference = ReadText(typed, amount) ? std::abs(totalBill - amount) : -1;
		if (difference < 0) {
			typed = "0";
			Say("Some Error Occurred! Please Try Again!");
		} else if (difference >= exactly) {
			Refuse(difference, "InvldCrdEntr", "{0} in point is still missing", "Invalid Amount Entered!");
			if (difference < 1)
				screen->AnimateCardDecimal();
		} else {
			Report("CardCusSrvd");
			FinishLesson();
			Settle(false);
			return;
		}
	} else if (key == "Remove") {
		// pop_back needs a character to remove. The step below that turns an empty text into "0"
		// ensures one from press to press.
		typed.pop_back();
	} else if (key == "Clear") {
		typed.clear();
	} else if (typed == "0") {
		// The first key replaces the zero, so that "4" gives "4" and not "04".
		typed = key;
	} else if (typed.size() < mostKeys && (key != "." || typed.find('.') == typed.npos)) {
		typed += key;
	}
	if (typed.empty())
		typed = "0";
	screen->UpdateCardEnteredText(typed);
	PointAtNextButton();
}

// ---- the hand that points at the next button

void Till::PointAtNextButton() const {
	const bool isLesson = !TaughtPayment().empty();
	if (isLesson || ShowsTheWay())
		GameTutorialManager::instance->UpdateHandPointTarget(GetExpectedButtonToInteract(), "Tap", isLesson, !isLesson);
}

Ref<SceneObject> Till::GetExpectedButtonToInteract() const {
	return cashCounterState == CashCounter::CashBilling ? NextCashButton() : cashCounterState == CashCounter::CardBilling ? NextCardButton() : none;
}

// Returns the button of the largest note or coin that isn't too much, else that for confirming or undoing.
Ref<SceneObject> Till::NextCashButton() const {
	const Ref<UIController> screen = UIController::instance;
	const double rest = changeRequired - changeGiven;
	// Within a tenth of a cent of zero, the change is right and can be confirmed. Further below
	// zero, too much was given and a note has to go back.
	if (rest < aTenthOfACent)
		return screen->GetCashBtnByIndex(rest > -aTenthOfACent ? confirmChange : undoChange);
	// The first value that fits is taken, so the list has to run from large to small. With 2.65
	// left and values 5, 2 and 1, the 2 is chosen. The margin lets a 0.05 coin fit a rest that
	// rounding has left at 0.0499999.
	for (int i = 0; i < int(exchangedCurrencies.size()); i++)
		if (double value = 0; ReadText(exchangedCurrencies[std::size_t(i)].currencyValue, value) && value <= rest + exactly)
			return screen->GetCashBtnByIndex(i);
	return screen->GetCashBtnByIndex(smallestCoin);
}

// Returns the key for the bill's next digit, for removing a wrong one or, once the sum is right, for OK. "42" is enough for $42.00.
Ref<SceneObject> Till::NextCardButton() const {
	const Ref<UIController> screen = UIController::instance;
	// A lone "0" counts as nothing typed, since the next digit or point replaces it.
	const std::string bill = FormatNumber("####.00", totalBill), typed = cardPaymentAmount == "0" ? "" : cardPaymentAmount;
	double amount = 0;
	if (ReadText(typed, amount) && std::abs(totalBill - amount) < aTenthOfACent)
		return screen->GetCardBtnByIndex(okKey);
	if (!bill.starts_with(typed))
		return screen->GetCardBtnByIndex(removeKey);
	// A fully typed bill has already led to OK, so a character is left here. For 42.50, "4" leads
	// to '2' and thus index 2, and "42" leads to the point.
	const char next = bill[typed.size()];
	return screen->GetCardBtnByIndex(next == '.' ? pointKey : next - '0');
}
