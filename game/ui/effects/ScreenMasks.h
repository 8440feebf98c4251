#pragma once
#include "engine/ui/Widgets.h"

// The hole in a darkened screen, around the button that the player should press.
class InvertedUIMask : public Mask {
public:
	void OnCreated() override { cutOut = true; }
};

// The darkness over the screen. It isn't drawn in the holes that InvertedUIMask makes.
class StencilCutout : public Mask {
public:
	void OnCreated() override { outside = true; }
};
