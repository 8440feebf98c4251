#pragma once
#include <algorithm>

// Seconds until the next try after a failed load: 2, 4, 8 … 128.
inline double NextRetryDelay(int& failedAttempts) {
	failedAttempts++;
	return 1 << std::min(failedAttempts, 7);
}
