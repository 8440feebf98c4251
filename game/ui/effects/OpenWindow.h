#pragma once
#include "engine/core/Behaviour.h"

// Lists the open panels, so that widgets at the screen's edge can move aside. It sits on the frame of every panel.
class OpenWindow : public Behaviour {
public:
	static inline std::vector<Ref<OpenWindow>> all;

	bool FIELD(comesUnasked) = false;  // takes no taps for half a second, since the player may still be tapping something else
	bool FIELD(waitsForPause) = false; // takes no taps until a second has passed without a key press; for windows that open while the player shoots

	void OnEnabled() override;
	void OnDisabled() override;
	static bool HasJustCome(); // returns whether a window has opened by itself and takes no taps yet
	static bool IsQuiet(); // returns whether no window is open, and none that came unasked was closed in the last minute

private:
	Routine LetTapsThrough();

	static inline Ref<OpenWindow> lastUnasked;
	double closedAt = 0;
};
