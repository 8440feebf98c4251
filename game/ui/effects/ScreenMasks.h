#pragma once
#include "engine/ui/Widgets.h"

// The shape that is cut out of a darkened screen, around what the player should press.
class InvertedUIMask : public Mask {
public:
	void OnCreated() override { cutOut = true; }
};

// The darkness itself: drawn only where no such shape lies.
class StencilCutout : public Mask {
public:
	void OnCreated() override { outside = true; }
};
