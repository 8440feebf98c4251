/*
 * Counts the enabled curtains in the current scenery, so several may overlap.
 */
#include "engine/render/Curtain.h"

#include "engine/core/Register.h"
#include "engine/render/Scenery.h"

REGISTER(Curtain)

void Curtain::OnEnabled() { Scenery::Current().curtains++; }
void Curtain::OnDisabled() { Scenery::Current().curtains--; }
