/*
 * Switches outlines on and off for two independent reasons, and lists the enabled ones in the
 * current Scenery.
 */
#include "engine/core/Register.h"
#include "engine/render/Effects.h"
#include "engine/render/Scenery.h"

REGISTER(Outline)

void Outline::OnEnabled() { Scenery::Enter(Scenery::Current().outlines, this); }
void Outline::OnDisabled() { Scenery::Leave(Scenery::Current().outlines, this); }

void Outline::Switch(Reason reason, bool on) {
	(reason == Reason::Marked ? isMarked : isLookedAt) = on;
	// Ending one reason leaves the outline on while the other still holds.
	Enable(isMarked || isLookedAt);
}

void Highlight(Ref<SceneObject> object, bool on, Outline::Reason reason) {
	if (!object)
		return;
	Ref<Outline> outline = object->Find<Outline>();
	// Switching off an object without an Outline adds none.
	if (!outline && on)
		outline = object->Add<Outline>();
	if (outline)
		outline->Switch(reason, on);
}

bool IsHighlighted(const SceneObject& object) {
	const Ref<Outline> outline = object.Find<Outline>();
	return outline && outline->IsEnabled();
}
