// The half of Till that gives change and types what a card pays.

#include "game/business/Till.h"

#include "engine/core/Tween.h"
#include "engine/render/Model.h"
#include "engine/ui/Widgets.h"
#include "game/business/Shopper.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"

#include <cmath>

// Takes the player through a payment at the till, in cash or by card. Presses on the panels go to
// the till at which the player serves. For cash, notes are laid down or taken back, and
// changeGiven and ChangeList have to change together; for a card, the keys edit cardPaymentAmount.
// Confirming compares the sum with changeRequired or totalBill and leads to Refuse or, if MayPay
// agrees, to Settle. SetCashBillingValues has to run before the first note is laid down, as it
// sets the sums.
static constexpr Colour right{0, 1, 0}, wrong{1, 0, 0}, rightOnPanel{0.55f, 0.94f, 0.54f}, notYetOnPanel{1, 0.97f, 0.9f};
static constexpr int mostAbove = 79;       // the customer gives so much more than the bill
static constexpr double exactly = 0.0001;
static constexpr std::size_t mostKeys = 7; // on the card machine
static constexpr float noteSeconds = 0.4f, trayScatter = 0.08f, noteSize = 1.4f, thickness = 0.004f;

// ---- presses on the payment panels, for the till at which the player serves

static Ref<Till> TillOfPlayer() {
	// None while the player serves at no till, so callers have to check.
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
	PlayButtonSound();
	IfThere(TillOfPlayer())->RollBackCurrancy();
}

void UIController::OnResetExchangeCurrency() {
	PlayButtonSound();
	IfThere(TillOfPlayer())->OnResetExchangeCurrency();
}

void UIController::OnConfirmCash() {
	PlayButtonSound();
	IfThere(TillOfPlayer())->OnConfirmChange();
}

std::string Till::Money(double amount) const {
	return currency + FormatNumber("####0.00", amount);
}

// ---- change

void Till::SetCashBillingValues() {
	changeGiven = 0;
	// At least 1 above the rounded-down bill, so some change is always due: for 12.40 and a draw
	// of 8, the customer gives 20 and gets 7.60 back.
	customerGivenAmount = std::floor(totalBill) + RandomInt(1, mostAbove + 1);
	changeRequired = customerGivenAmount - totalBill;
	ShowPlain(cashBillingTotalBillText, Money(totalBill));
	ShowPlain(amountGivenByCustomer, Money(customerGivenAmount));
	ShowPlain(totalChangeRequiredByCustomer, Money(changeRequired));
	ShowChange();
}

// On the till, and large above the notes and coins.
void Till::ShowChange() {
	// Sums of cents are seldom exact in a double, so a tiny difference still counts as right.
	const bool isRight = std::abs(changeGiven - changeRequired) < exactly;
	if (totalChangeGiventoCustomer) {
		ShowPlain(totalChangeGiventoCustomer, Money(changeGiven));
		totalChangeGiventoCustomer->colour = isRight ? right : wrong;
	}
	// The tills share this one panel, so only the one at which the player serves may write on it.
	if (counterCamScript->IsServing()) {
		const Ref<SceneObject> sums = UIController::instance->cashBillingPanel->Child("sums");
		const Ref<Label> given = sums->Child("given")->Find<Label>();
		ShowPlain(sums->Child("change")->Find<Label>(), Money(changeRequired));
		ShowPlain(given, Money(changeGiven));
		given->colour = isRight ? rightOnPanel : notYetOnPanel;
	}
}

void Till::CreateCash(int index) {
	// Ignores presses while no cash is being counted, and those for which there is no note or
	// coin.
	if (cashCounterState != CashCounter::CashBilling || index < 0 || index >= int(exchangedCurrencies.size()))
		return;
	const ExchangeCurrency& money = exchangedCurrencies[std::size_t(index)];
	Changegiven given{0, NewObject("note")};
	if (!ReadText(money.currencyValue, given.value))
		LogError("{0} is no sum of money", money.currencyValue);
	given.model->SetPosition(Place("drawer"));
	given.model->SetRotation(Object()->Rotation() * Quat::FromAngles({0, 180, 0})); // the player reads it
	given.model->SetLocalScale(Vec3::All(noteSize));
	given.model->Add<Model>()->Show(money.spawnNote.name);
	const Vec3 aside = RandomInSphere() * trayScatter;
	// Each note lies 0.004 higher than the one before, the fifth at 0.016. The size is read before
	// the new note joins the list, so the first lies at 0.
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
	// A copy, since pop_back ends the element while its model and value are still needed.
	const Changegiven last = ChangeList.back();
	ChangeList.pop_back();
	MoveTo(last.model, Place("drawer"), noteSeconds);
	// Goes when it has reached the drawer. It has left ChangeList already, so a second undo takes
	// the note before it.
	Destroy(last.model, noteSeconds);
	// Rounding could leave the sum a hair below 0, which must not show as a negative amount.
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
	// changeRequired stays as it is, so the player can count out the same change anew.
	changeGiven = 0;
}

void Till::OnConfirmChange() {
	if (!customer || cashCounterState != CashCounter::CashBilling)
		return;
	const double difference = std::abs(changeRequired - changeGiven);
	// Too much is refused like too little. The limit here is changeTolerance, apart from the one
	// that colours the sum in ShowChange.
	if (difference >= double(changeTolerance)) {
		Refuse(difference, "InvldCshEntr", "{0} in coins/cents still missing", "Invalid Change Amount!");
		if (difference < 1)
			UIController::instance->AnimateCentsContainer();
	} else if (MayPay()) {
		Report(cashServedEvent);
		FinishLesson();
		Settle(false);
	}
}

// Needs a customer, which both callers have checked. A difference below 1 is named in the text,
// such as 0.25; from 1 on, the player only reads `invalid`.
void Till::Refuse(double difference, const std::string& event, const std::string& missing, const std::string& invalid) {
	Report(event);
	customer->OnWrongCheckout();
	UIController::instance->DisplayInstructions(difference < 1 ? Format(missing, FormatNumber("0.0#", difference)) : invalid);
}

// ---- cards

void Till::OnInteractionWithCardSwipeMachine(const std::string& key) {
	const Ref<UIController> screen = UIController::instance;
	// A reference, so each edit below changes the field itself.
	std::string& typed = cardPaymentAmount;
	PlaySound(screen->uiButtonSound);
	if (key == "OK") {
		double amount = 0;
		if (!customer || cashCounterState != CashCounter::CardBilling)
			return;
		// -1 marks text that is no number, as a real difference can't be negative.
		const double difference = ReadText(typed, amount) ? std::abs(totalBill - amount) : -1;
		if (difference < 0) {
			typed = "0";
			screen->DisplayInstructions("Some Error Occured! Please Try Again!");
		} else if (difference >= exactly) {
			Refuse(difference, "InvldCrdEntr", "{0} in point is still missing", "Invalid Amount Entered!");
			if (difference < 1)
				screen->AnimateCardDecimal();
		} else if (MayPay()) {
			Report("CardCusSrvd");
			FinishLesson();
			Settle(false);
			return;
		}
	} else if (key == "Remove") {
		// Needs at least one character. The "0" that replaces an empty text below provides it, and
		// code that resets the field elsewhere has to leave one, too.
		typed.pop_back();
	} else if (key == "Clear") {
		typed.clear();
	} else if (typed == "0") {
		// The lone 0 is a placeholder: pressing 4 gives "4" and not "04".
		typed = key;
	} else if (typed.size() < mostKeys && (key != "." || typed.find('.') == typed.npos)) {
		// At most seven characters with one point among them, as in "1234.56"; further keys change
		// nothing.
		typed += key;
	}
	if (typed.empty())
		typed = "0";
	screen->UpdateCardEnteredText(typed);
	PointAtNextButton();
}

// ---- what a lesson points at

void Till::PointAtNextButton() const {
	const bool isLesson = !TaughtPayment().empty();
	if (isLesson || ShowsTheWay())
		GameTutorialManager::instance->UpdateHandPointTarget(GetExpectedButtonToInteract(), "Tap", isLesson, !isLesson);
}

Ref<SceneObject> Till::GetExpectedButtonToInteract() const {
	return cashCounterState == CashCounter::CashBilling ? NextCashButton() : cashCounterState == CashCounter::CardBilling ? NextCardButton() : none;
}

// The largest note or coin that still fits; 10 confirms.
Ref<SceneObject> Till::NextCashButton() const {
	const double rest = changeRequired - changeGiven;
	int index = 10;
	// Stops at the first that fits, so the list has to run from large to small: with 7.60 left and
	// 5 ahead of 2, it picks 5. An index of 10 also means that none was found yet, so the list may
	// hold ten entries at most.
	for (int i = 0; i < int(exchangedCurrencies.size()) && rest >= 0.001 && index == 10; i++)
		if (double value = 0; ReadText(exchangedCurrencies[std::size_t(i)].currencyValue, value) && value <= rest + exactly)
			index = i;
	// Button 9 is the fallback when something is left but nothing in the list fits.
	return UIController::instance->GetCashBtnByIndex(rest >= 0.001 && index == 10 ? 9 : index);
}

// 11, which confirms, as soon as the sum is right: "42" is enough for $42.00. Until then the bill's next digit, 10 for
// the point; 12 corrects.
Ref<SceneObject> Till::NextCardButton() const {
	const Ref<UIController> screen = UIController::instance;
	const std::string bill = FormatNumber("####0.00", totalBill);
	// The placeholder 0 counts as nothing typed.
	const std::size_t count = cardPaymentAmount == "0" ? 0 : cardPaymentAmount.size();
	double amount = 0;
	if (ReadText(cardPaymentAmount, amount) && std::abs(totalBill - amount) < 0.001)
		return screen->GetCardBtnByIndex(11);
	// For a bill of 42.50, nothing typed leads to 4, "4" to 2, and "42" to 10.
	return screen->GetCardBtnByIndex(count >= bill.size() ? 12 : bill[count] == '.' ? 10 : bill[count] - '0');
}
