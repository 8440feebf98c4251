#pragma once
#include <string>

// Returns a duty time as the player reads it: full game days, the real minutes beyond them, and the seconds.
std::string DutyTime(float seconds);
