#include "game/player/interaction/OfferOnLook.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/interaction/Interruptions.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/ui/Hud.h"

REGISTER(OfferOnLook)

// Closes the panel when the thing goes, such as an applicant whose workplace somebody else has taken.
void OfferOnLook::OnDisabled() {
	isTapped = false;
	Close();
}

void OfferOnLook::OnHoverItems() {
	if (!IsThere())
		return;
	if (!isOffered && !IsShown() && MayShowOffer()) {
		isTapped = false;
		Open();
	} else if (!IsShown()) {
		Hint(Name());
		OfferAction();
	}
	lookOffer.takesTap = true; // true also while the panel is shown instead of the button
}

void OfferOnLook::OnInteract() {
	if (!IsThere())
		return;
	Open();
	StayOpen();
}

Routine OfferOnLook::StayOpen() {
	isTapped = true;
	Await(Until([this] { return !IsShown() || Controlsmanager::instance->joystick->Direction().Length() > 0 || IsAtWork(); }));
	isTapped = false;
	if (PlayerInteraction::instance->interactingObj != Object())
		Close();
}

void OfferOnLook::Open() {
	isOffered = true;
	IfThere(last)->Close(); // closes the last offer's panel, since only one is shown at a time
	IfThere(unaskedPanel)->Deactivate();
	last = this;
	FillPanel();
}

void OfferOnLook::Close() {
	if (!IsShown())
		return;
	Panel()->Deactivate();
	for (const Ref<Rect>& widget : Panel()->FindAllBelow<Rect>())
		widget->ReleaseFinger(); // or lifting it would accept the next offer on the same panel
}

void OfferOnLook::TurnOffOutline() {
	isOffered = false;
	if (!isTapped)
		Close();
}
