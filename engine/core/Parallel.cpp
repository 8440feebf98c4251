/*
 * Threads, the calling one among them, draw indexes from a shared counter until none is left, so
 * slow calls don't hold up the rest.
 */
#include "engine/core/Parallel.h"

#include <algorithm>
#include <atomic>
#include <exception>
#include <thread>
#include <vector>

void InParallel(int count, const std::function<void(int)>& work) {
	std::atomic<int> next = 0;
	std::exception_ptr failure;
	std::atomic_flag hasFailed;
	const auto run = [&] {
		try {
			for (int i; (i = next++) < count;)
				work(i);
		} catch (...) {
			// The failing thread stops drawing indexes; the others go on.
			if (!hasFailed.test_and_set())
				failure = std::current_exception();
		}
	};
	std::vector<std::jthread> helpers;
	for (int i = 1; i < std::min(count, int(std::thread::hardware_concurrency())); i++)
		helpers.emplace_back(run);
	run();
	helpers.clear(); // waits for them
	if (failure)
		std::rethrow_exception(failure);
}
