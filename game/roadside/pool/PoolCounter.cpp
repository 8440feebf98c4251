/*
 * Shows the counter's name once it is bought; until then its sign gives the hint.
 */
#include "game/roadside/pool/PoolCounter.h"

#include "engine/core/Register.h"
#include "game/business/UnlockSign.h"
#include "game/ui/Hud.h"

REGISTER(PoolCounter)

void PoolCounter::OnHoverItems() {
	OfferOutline(Object());
	if (sign->isUnlocked)
		Hint("Pool Counter");
	else
		sign->OnHoverItems();
}

void PoolCounter::OnInteract() { sign->Buy(); }
