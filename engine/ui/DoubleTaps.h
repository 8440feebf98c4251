#pragma once
#include "engine/ui/Widget.h"

// Knows double taps: two taps in quick succession and close together, or two presses of a key.

constexpr float doubleTapReach = 40; // units from one tap to the next (4 mm on a phone)

// Call it at the end of each tap. `place` is where the finger landed, and `meant` the same, or the middle of the button that it just missed.
void RememberTap(int finger, Ref<Rect> widget, Vec2 place, Vec2 meant);
void ProlongTap(); // call it while an ignored tap lasts: the next one belongs to it, too, if it comes soon after its end
void ForgetTap();
double LastTapTime(); // when the last tap ended, in RealTime()

bool IsSecondTap(Vec2 pixels);  // returns whether a tap there belongs to the one before
bool IsDoublePress(int finger); // returns whether the key for which this finger stands is pressed twice in quick succession
bool IsAccidental(const Shown& shown); // returns whether to ignore the second tap of a double tap, if it hits this widget
