#pragma once
#include "engine/core/Behaviour.h"

// On the frame of every panel: tells which of them are open, so that what lies at the screen's edge can give way.
class OpenWindow : public Behaviour {
public:
	static inline std::vector<Ref<OpenWindow>> all;

	bool FIELD(comesUnasked) = false;  // for half a second, taps still go to what the player was doing
	bool FIELD(waitsForPause) = false; // and on until he stops tapping for a second, such as with a gun

	void OnEnabled() override;
	void OnDisabled() override;
	static bool HasJustCome(); // one that he may not have seen yet
	static bool IsQuiet(); // one thing at a time: the last that came unasked was closed a while ago

private:
	Routine LetTapsThrough();

	static inline Ref<OpenWindow> lastUnasked;
	double closedAt = 0;
};
