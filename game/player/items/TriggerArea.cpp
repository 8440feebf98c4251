#include "game/player/items/TriggerArea.h"

#include "engine/core/Register.h"

REGISTER(TriggerArea)

static bool IsPlayer(const Ref<Collider>& other) { return other->Object()->tag == "Player"; }

void TriggerArea::Pass(bool isEntering) {
	isPlayerInside = isEntering;
	UpdateAround(isEntering);
}

void TriggerArea::OnTriggerBegin(Ref<Collider> other) {
	if (IsPlayer(other))
		Pass(true);
}

// After the player left, the owner hears of his return twice: what he left behind in between counts too.
void TriggerArea::OnTriggerStay(Ref<Collider> other) {
	if (!IsPlayer(other))
		return;
	isPlayerInside = true;
	if (std::exchange(isTriggerExit, false))
		UpdateAround(true);
}

void TriggerArea::OnTriggerEnd(Ref<Collider> other) {
	if (!IsPlayer(other))
		return;
	isTriggerExit = true;
	Pass(false);
}
