/*
 * Runs a timed boost that doubles a business's earning factor, with signs that offer it or count
 * it down. A boost ends either in the idle state or, after several boosts, in a pause with the
 * signs hidden. The stand starts a boost once its ad was watched, and listeners learn of each
 * start and end through onChange.
 */
#include "game/business/EarningBoost.h"

#include "engine/core/Register.h"
#include "engine/data/Numbers.h"
#include "engine/render/Animator.h"
#include "engine/render/Model.h"
#include "engine/ui/Widgets.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/Hud.h"

REGISTER(EarningBoost)
REGISTER(DoubleEarningStand)

static constexpr int boostsBeforePause = 3;

void EarningBoost::Offer(bool offered) {
	isOffered = offered;
	// During a boost the signs are already up with their timers. Withdrawing the offer hides
	// nothing here; EndBoost() does that.
	if (offered && doubleEarningState != DoubleEarning::Double)
		ShowSigns(true);
}

void EarningBoost::ShowSigns(bool show) {
	const bool isOffer = doubleEarningState != DoubleEarning::Double;
	for (const Ref<SceneObject>& sign : signs) {
		sign->Activate(show);
		IfThere(sign->FindBelow<Model>())->CoverWith(Material::Named((isOffer ? doubleEarningMat : doubleEarningTimerMat).name));
		IfThere(sign->FindBelow<ClipPlayer>())->Enable(isOffer);
	}
	for (const Ref<Label>& timer : timers)
		timer->Object()->Activate(show && !isOffer);
}

void EarningBoost::OnSuccessDoubleEarning() {
	doubleEarningState = DoubleEarning::Double;
	remDoubleEarningTime = remDoubleEarningTimeInitial;
	ShowSigns(true);
	// Raised after the state has changed, so a listener that asks Factor() gets 2.
	onChange.Raise(true);
}

void EarningBoost::OnEveryFrame() {
	if (doubleEarningState == DoubleEarning::Double) {
		remDoubleEarningTime -= FrameTime();
		// Fractions are cut off, so 59.9 seconds show as 59. The lower limit keeps a long last
		// frame from showing a negative time.
		for (const Ref<Label>& timer : timers)
			ShowPlain(timer, ClockText(std::max(0, int(remDoubleEarningTime))));
		if (remDoubleEarningTime <= 0)
			EndBoost();
	} else if (doubleEarningState == DoubleEarning::CoolDown) {
		coolDownTime -= FrameTime();
		if (coolDownTime > 0)
			return;
		// The field is itself the countdown, so it must be refilled here, or the next pause would
		// end in its first frame.
		coolDownTime = remDoubleEarningTimeInitial;
		totalDoubleEarningConsumed = 0;
		doubleEarningState = DoubleEarning::NotValid;
		// Brings the signs back if the offer still stands.
		Offer(isOffered);
	}
}

void EarningBoost::EndBoost() {
	// Counts first, then compares: the third boost gives 3 >= 3 and starts the pause.
	const bool pauses = ++totalDoubleEarningConsumed >= boostsBeforePause;
	doubleEarningState = pauses ? DoubleEarning::CoolDown : DoubleEarning::NotValid;
	ShowSigns(isOffered && !pauses);
	onChange.Raise(false);
}

// ---- the stand

void DoubleEarningStand::OnHoverItems() {
	if (boost->Factor() == 1)
		AdOffer::OnHoverItems();
	else
		Hint(activeText);
}

void DoubleEarningStand::OnWatched() {
	Report(successEvent);
	Say(successText);
	boost->OnSuccessDoubleEarning();
}
