/*
 * Pays its sum to the player who touches it, then removes itself.
 */
#include "game/business/StolenMoney.h"

#include "engine/core/Register.h"
#include "game/ui/UIController.h"

REGISTER(StolenMoney)

void StolenMoney::OnTriggerBegin(Ref<Collider> other) {
	if (other->Object()->tag != "Player")
		return;
	// The sum is zeroed as it is paid, so it can't be paid twice.
	if (moneytoAddBack != 0)
		UIController::instance->Earn(std::exchange(moneytoAddBack, 0));
	Destroy(Object());
}
