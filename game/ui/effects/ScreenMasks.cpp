/*
 * Registers both masks, whose own behaviour is one flag set at creation.
 */
#include "game/ui/effects/ScreenMasks.h"

#include "engine/core/Register.h"

REGISTER(InvertedUIMask)
REGISTER(StencilCutout)
