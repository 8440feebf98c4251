#pragma once
#include <string>
#include <string_view>

// Numbers as the player reads them, alike in every language of the system.
// "####0.00", "0.0#", "0", "###.00" (gives ".50"), "N0" (thousands with commas)
std::string FormatNumber(std::string_view pattern, double value);
// FormatText("{0:00}:{1:00}", minutes, seconds) goes through Text.h's Format; a part "{0:pattern}" uses FormatNumber.

double RoundHalfToEven(double value);
int SaturatedSum(int a, int b); // never turns over
int SaturatedProduct(int a, int b);
