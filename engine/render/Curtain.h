#pragma once
#include "engine/core/Behaviour.h"

// Belongs to a widget that covers the whole screen, such as the loading screen. While it is active, the scene is drawn only in every
// tenth frame: often enough that everything is on the graphics card when the widget goes.
class Curtain : public Behaviour {
public:
	void OnEnabled() override;
	void OnDisabled() override;
};
