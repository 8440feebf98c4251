/*
 * Picks the object up on a tap if the hands are free; as currentPicketItem it then blocks choosing
 * tools in the panel.
 */
#include "game/player/tools/PaintGun.h"

#include "engine/core/Register.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

REGISTER(PaintGun)

void PaintGun::OnHoverItems() {
	OfferTap(Object(), Object()->name, HoverInstructionType::Unknown);
}

void PaintGun::OnInteract() {
	if (!GameController::instance->AreHandsFree())
		return;
	SetObjectToCam();
	GameController::instance->currentPicketItem = Object();
}
