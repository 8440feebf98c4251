/*
 * Checks the text made from numbers, the filling of placeholders, and integer sums and products
 * that stop at the bounds of int. Two roundings meet here and must stay apart: the pattern "0"
 * turns 0.5 into "1", while RoundHalfToEven turns it into 0.
 */
#include "engine/data/Numbers.h"

#include <gtest/gtest.h>

#include <climits>

TEST(NumberTest, FollowsThePattern) {
	// The double 2.675 lies just below that decimal, yet its text must be 2.68, so rounding the
	// stored binary value isn't enough. -0.004 rounds to zero and loses its minus.
	const struct { const char* pattern; double value; const char* text; } cases[] = {
		{"####0.00", 0, "0.00"}, {"####0.00", 1234567.891, "1234567.89"}, {"####0.00", 9.999, "10.00"}, {"####0.0", 0, "0.0"},
		{"#####0.00", 0.005, "0.01"}, {"#####0.00", 1.005f, "1.01"}, {"0.00", 2.675, "2.68"}, {"0.00", 0.004, "0.00"},
		{"0.00", -0.004, "0.00"}, {"0.00", -1.5, "-1.50"},
		{"0.0#", 0.4, "0.4"}, {"0.0#", 0.25, "0.25"}, {"0.0#", 0.999, "1.0"}, {"#0.0#", 12, "12.0"},
		{"###.00", 0.5, ".50"}, {"###.00", 5, "5.00"}, {"####.##", 0.5, ".5"}, {"####.##", 3, "3"},
		{"00", 7, "07"}, {"00", 123, "123"}, {"0", 0.5, "1"}, {"0", 0.4, "0"}, {"0", 1e20, "100000000000000000000"},
		{"N0", 1234567, "1,234,567"}, {"#,##0", 999, "999"}, {"N1", -1234.56, "-1,234.6"}, {"F2", 3, "3.00"},
		{"0", 123456792, "123456792"},
	};
	for (const auto& one : cases)
		EXPECT_EQ(FormatNumber(one.pattern, one.value), one.text) << one.pattern << " of " << one.value;
}

TEST(NumberTest, FormatFillsInValues) {
	EXPECT_EQ(Format("{0:00}:{1:00} {2}", 7, 5, "AM"), "07:05 AM");
	EXPECT_EQ(Format("{0:00} : {1:00}", "1H", "2M"), "1H : 2M"); // texts stay as they are
	EXPECT_EQ(Format("Sell {0} Eggs (${1:F2}) {x} {3} {", 12, 4.5f), "Sell 12 Eggs ($4.50) {x} {3} {");
}

TEST(NumberTest, RoundsAndStaysInBounds) {
	const struct { double value, rounded; } cases[] = {{0.5, 0}, {1.5, 2}, {2.5, 2}, {-0.5, 0}, {-1.5, -2}, {2.4999, 2}, {2.5001, 3}};
	for (const auto& one : cases)
		EXPECT_EQ(RoundHalfToEven(one.value), one.rounded) << one.value;
	EXPECT_EQ(SaturatedSum(INT_MAX, 5), INT_MAX);
	EXPECT_EQ(SaturatedSum(INT_MIN, -5), INT_MIN);
	// The true product, -10000000000, doesn't fit an int, so the result stops at INT_MIN.
	EXPECT_EQ(SaturatedProduct(100000, -100000), INT_MIN);
	EXPECT_EQ(SaturatedProduct(-7, 6), -42);
}
