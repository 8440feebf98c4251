#pragma once
#include <string>

// Seconds of duty as the player reads them: game days, real minutes of the present one, seconds.
std::string DutyTime(float seconds);
