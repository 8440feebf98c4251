/*
 * Formats seconds as text, with dayCycleMinutes real minutes to a day.
 */
#include "game/staff/DutyTime.h"

#include "engine/core/Text.h"
#include "game/shell/app/GameController.h"

std::string DutyTime(float time) {
	// With 20 minutes to a day, 1510 seconds give "1D : 5H : 10M".
	const int seconds = int(time), minutes = seconds / 60;
	const int dayLength = GameController::instance->dayCycleMinutes;
	return Format("{0}D : {1}H : {2}M", minutes / dayLength, minutes % dayLength, seconds % 60);
}
