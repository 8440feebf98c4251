#pragma once
#include <functional>

// Runs the work for 0 to count - 1 on all processors and waits for it. Its first failure is thrown here.
void InParallel(int count, const std::function<void(int)>& work);
