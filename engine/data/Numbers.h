#pragma once
#include "engine/core/Text.h" // also gives its users FormatNumber and Format

double RoundHalfToEven(double value);
int SaturatedSum(int a, int b); // the nearest int instead of an overflow
int SaturatedProduct(int a, int b);
std::string ClockText(int seconds); // "04:05"
