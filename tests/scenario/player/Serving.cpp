/*
 * Serves one customer at the till where the player stands: taps the goods until the counter is
 * empty, takes the card or the money, and types the sum on the panel that opens. The till's own
 * state tells when each stage is over, and it also names the next button to press. A change of the
 * till's customer is the sign that the payment was accepted.
 */
#include "Hands.h"

#include "engine/input/Input.h"
#include "engine/ui/Widgets.h"
#include "game/business/counter/Till.h"
#include "game/business/customers/Shopper.h"
#include "game/ui/UIController.h"

constexpr float waitForCustomer = 90, waitForHand = 10; // seconds
constexpr int mostPresses = 40;

// Presses buttons with both thumbs in turn. Each thumb is down before the other one is lifted.
void Hands::TypeWithBothThumbs(const std::function<Ref<SceneObject>()>& nextButton) {
	int thumb = LeftThumb, other = RightThumb;
	for (int presses = 0; presses < mostPresses; presses++) {
		const Ref<SceneObject> button = nextButton();
		if (!button)
			break;
		PressFinger(thumb, button->Find<Rect>()->OnScreen());
		game.Run(Game::tapSeconds);
		// The first press has no earlier thumb to lift.
		if (presses > 0)
			LiftFinger(other);
		game.Run(Game::restSeconds);
		std::swap(thumb, other);
	}
	// After the swap, `other` is the thumb that pressed last and is still down.
	LiftFinger(other);
	game.Run(Game::restSeconds);
}

// Serves a customer as a player does, by what the till shows. Also works if a cashier has begun.
void Hands::Serve(bool isWrongFirst) {
	const Ref<Till> till = CounterCamera::ofPlayer ? CounterCamera::ofPlayer->Object()->FindAbove<Till>() : none;
	if (!till)
		throw Failure("to serve a customer", "the player stands behind no till");
	if (!game.RunUntil([&] { return !till->customerItemsList.empty() || till->cashCounterState == CashCounter::PaymentMode; }, waitForCustomer))
		throw Failure("a customer with something to pay", "nobody came");
	// Kept for comparison, since till->customer changes once the payment is taken.
	const Ref<Shopper> customer = till->customer;
	// Taps whatever is first in the list, which shrinks as things are scanned. The limit of 40
	// taps ends the loop if nothing reacts.
	for (int taps = 0; taps < mostPresses && !till->customerItemsList.empty(); taps++)
		TapThing([&] { return till->customerItemsList.at(0); }, "what lies on the counter");
	if (!till->customerItemsList.empty())
		throw Failure("to scan " + till->customerItemsList[0]->name, "nothing happens when it is tapped");

	if (!game.RunUntil([&] { return till->cashCounterState == CashCounter::PaymentMode; }, waitForHand))
		throw Failure("a customer who pays", "nothing is held out");
	game.Run(1.5f); // the customer stretches out the arm
	const bool isCard = customer->paymentCard->IsActive();
	TapThing([&] { return isCard ? customer->paymentCard : customer->paymentCash; }, isCard ? "the card" : "the money");
	if (!game.RunUntil([&] { return bool(till->GetExpectedButtonToInteract()); }, 1))
		throw Failure("a panel for the payment", "there is none");

	const Ref<UIController> screen = UIController::instance;
	const auto touch = [&](Ref<SceneObject> button) { Tap(button->Find<Rect>()->OnScreen()); };
	if (isWrongFirst)
		touch(isCard ? screen->GetCardBtnByIndex(11) : screen->GetCashBtnByIndex(10));
	if (till->customer != customer)
		throw Failure("a wrong sum to be refused", "it was taken");
	// Gives no button once the customer has changed, so the thumbs don't type into the next
	// payment.
	TypeWithBothThumbs([&] { return till->customer == customer ? till->GetExpectedButtonToInteract() : none; });
	if (till->customer == customer)
		throw Failure("the right sum to be taken", "it wasn't");
}
