/*
 * Rounds without a bias at ties, keeps sums and products within int, and writes seconds as minutes
 * and seconds.
 */
#include "engine/data/Numbers.h"

#include <algorithm>
#include <cmath>
#include <limits>

double RoundHalfToEven(double value) {
	// The remainder is taken from the nearest whole number, or the even one at a tie: 2.5 - 0.5
	// gives 2, and 3.5 + 0.5 gives 4.
	return value - std::remainder(value, 1.0);
}

static int Saturated(long long value) {
	return int(std::clamp<long long>(value, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

int SaturatedSum(int a, int b) { return Saturated(static_cast<long long>(a) + b); }
int SaturatedProduct(int a, int b) { return Saturated(static_cast<long long>(a) * b); }

std::string ClockText(int seconds) { return Format("{0:00}:{1:00}", seconds / 60, seconds % 60); }
