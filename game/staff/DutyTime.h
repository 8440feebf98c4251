#pragma once
#include <string>

// Returns seconds of duty as the player reads them: game days, real minutes of the present day, and seconds.
std::string DutyTime(float seconds);
