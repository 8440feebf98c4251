/*
 * Passes taps on a pump to PoolManager, which decides by the state of the water whether the wheel
 * turns. In return the manager calls Turn() when water moves and PlayTriggerAnim() when the next
 * chore may have changed.
 */
#include "game/roadside/pool/PoolWaterPump.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "engine/render/Effects.h"
#include "game/roadside/pool/PoolManager.h"
#include "game/ui/Hud.h"

REGISTER(PoolWaterPump)

void PoolWaterPump::OnHoverItems() {
	OfferTap(Object(), isThisWaterFillPump ? "Tap To Fill Water In The Pool" : "Tap To Empty The Pool");
}

void PoolWaterPump::OnInteract() {
	const Ref<PoolManager> pool = PoolManager::instance;
	isThisWaterFillPump ? pool->HandleFillPumpInteraction() : pool->HandleEmptyPumpInteraction();
	Highlight(Object(), pointerArrow->IsActive()); // a tap removes the outline; shows it again while the pump is still needed
}

void PoolWaterPump::PlayTriggerAnim(bool isNext) {
	// The manager calls this at every progress check; without the return, the hint would start
	// again each time.
	if (pointerArrow->IsActive() == isNext)
		return;
	pointerArrow->Activate(isNext);
	Highlight(Object(), isNext);
	isNext ? Find<ClipPlayer>()->Play("hint") : Find<ClipPlayer>()->Stop();
}

void PoolWaterPump::Turn() {
	Find<SoundSource>()->Play();
	Find<ClipPlayer>()->PlayOnce("turn");
}
