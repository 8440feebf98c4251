#pragma once
#include <functional>

// Calls work(0) to work(count - 1) on all processors and waits for them. Throws the first failure.
void InParallel(int count, const std::function<void(int)>& work);
