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

// Tells the owner a second time that the player has come back, one physics step after OnTriggerBegin().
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
