#pragma once
#include "engine/core/Behaviour.h"

// On a widget that covers the whole screen: what lies behind it isn't drawn, but for one picture in ten, so that
// everything is ready when the curtain rises. The ground may still be painted until then.
class Curtain : public Behaviour {
public:
	void OnEnabled() override;
	void OnDisabled() override;
};
