#include "engine/render/Look.h"

#include "engine/core/Register.h"
#include "engine/render/Scenery.h"

REGISTER(Look)

void Look::OnEnabled() { Scenery::Enter(Scenery::Current().looks, this); }
void Look::OnDisabled() { Scenery::Leave(Scenery::Current().looks, this); }
void Look::OnDestroyed() {}
