/*
 * Swaps the screen between walking about and serving at a counter, and runs the payment panels
 * there. EnableCashCounterPanel changes the whole view, while the two billing functions trade a
 * panel against the leave button. Each hint hides itself by a delayed call, and a flag keeps a
 * second call from being scheduled meanwhile.
 */
#include "game/ui/UIController.h"

#include "engine/core/Lists.h"
#include "game/shell/language/ShowLocalized.h"

static constexpr double hintSeconds = 2;

void UIController::EnableCashCounterPanel(bool enable) {
	counterModePanel->Activate(enable);
	fpsModePanel->Activate(!enable);
	crossHairUI->Activate(!enable);
}

void UIController::EnableCashExchangePanel(bool enable) {
	cashBillingPanel->Activate(enable);
	leaveCounterBtn->Activate(!enable);
	centAnimationRef->Deactivate();
}

void UIController::EnableCardPanel(bool enable) {
	cardBillingPanel->Activate(enable);
	leaveCounterBtn->Activate(!enable);
	cardAnimationRef->Deactivate();
}

void UIController::ResetCounterPanel() {
	leaveCounterBtn->Activate();
	cashBillingPanel->Deactivate();
	cardBillingPanel->Deactivate();
}

void UIController::UpdateCardEnteredText(const std::string& val) {
	ShowPlain(cardEnterAmountText, val);
}

void UIController::AnimateCentsContainer() {
	centAnimationRef->Activate();
	// std::exchange returns the old flag, so a repeat starts no second timer and doesn't prolong
	// the hint: shown at 0 s and again at 1.5 s, it still goes at 2 s.
	if (!std::exchange(isCentAnimating, true))
		CallAfter(hintSeconds, &UIController::HideCentsHint);
}

void UIController::HideCentsHint() {
	centAnimationRef->Deactivate();
	isCentAnimating = false;
}

void UIController::AnimateCardDecimal() {
	cardAnimationRef->Activate();
	if (!std::exchange(isCardDecimalAnimating, true))
		CallAfter(hintSeconds, &UIController::HideCardHint);
}

void UIController::HideCardHint() {
	cardAnimationRef->Deactivate();
	isCardDecimalAnimating = false;
}

Ref<SceneObject> UIController::GetCashBtnByIndex(int index) const {
	return At(cashPaymentBtns, index);
}

Ref<SceneObject> UIController::GetCardBtnByIndex(int index) const {
	LogInfo("Card button {0}", index);
	// With 10 buttons, 0 to 9 are valid; -1 and 10 both end in none, which the caller has to test
	// for.
	if (index >= 0 && index < int(cardPaymentBtns.size()))
		return cardPaymentBtns[std::size_t(index)];
	LogInfo("Invalid Index Giend");
	return none;
}
