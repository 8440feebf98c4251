#pragma once
#include "engine/ui/Widgets.h"

// The hole in a darkened screen, around the button that the player should press.
class InvertedUIMask : public Mask {
public:
	void OnCreated() override { cutOut = true; }
};

// The darkness over the rest of the screen: drawn only outside of such holes.
class StencilCutout : public Mask {
public:
	void OnCreated() override { outside = true; }
};
