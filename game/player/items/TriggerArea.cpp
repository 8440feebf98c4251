#include "game/player/items/TriggerArea.h"

#include "engine/core/Register.h"
#include "game/shell/SceneMarks.h"

REGISTER(TriggerArea)

void TriggerArea::Pass(bool isEntering) {
	isPlayerInside = isEntering;
	UpdateAround(isEntering);
}

void TriggerArea::OnTriggerBegin(Ref<Collider> other) {
	if (IsPlayer(other->Object()))
		Pass(true);
}

// After the player left, the owner hears of his return twice: what he left behind in between counts too.
void TriggerArea::OnTriggerStay(Ref<Collider> other) {
	if (!IsPlayer(other->Object()))
		return;
	isPlayerInside = true;
	if (std::exchange(isTriggerExit, false))
		UpdateAround(true);
}

void TriggerArea::OnTriggerEnd(Ref<Collider> other) {
	if (!IsPlayer(other->Object()))
		return;
	isTriggerExit = true;
	Pass(false);
}
