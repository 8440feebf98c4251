/*
 * Pays the player on contact, then destroys the object, even if the amount is 0.
 */
#include "game/business/grounds/StolenMoney.h"

#include "engine/core/Register.h"
#include "game/shell/SceneMarks.h"
#include "game/ui/Hud.h"

REGISTER(StolenMoney)

void StolenMoney::OnTriggerBegin(Ref<Collider> other) {
	if (!IsPlayer(other->Object()))
		return;
	if (moneytoAddBack != 0)
		Earn(std::exchange(moneytoAddBack, 0));
	Destroy(Object());
}
