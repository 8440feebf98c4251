#pragma once
#include "engine/audio/Recipes.h"

#include <cstdint>
#include <vector>

namespace synth {

using Samples = std::vector<float>;

// Random numbers from -1 to 1, the same on every machine.
class Dice {
public:
	explicit Dice(std::uint32_t seed);
	float operator()();
	std::uint32_t State() const { return state; }

private:
	std::uint32_t state;
};

// Splits a signal into its tones below, around and above a frequency, which may change while the signal runs.
class Splitter {
public:
	void Tune(float frequency, float resonance);
	void Process(float sample);
	float low = 0, band = 0, high = 0;

private:
	float first = 0, second = 0, damping = 1, a1 = 0, a2 = 0, a3 = 0;
};

// Filters a signal by coefficients. Those of a Bell make the tones around its frequency louder or softer.
class Equaliser {
public:
	explicit Equaliser(const Bell& bell);
	Equaliser(double b0, double b1, double b2, double a1, double a2) : b0(b0), b1(b1), b2(b2), a1(a1), a2(a2) {}
	double Process(double sample) {
		const double out = b0 * sample + first;
		first = b1 * sample - a1 * out + second;
		second = b2 * sample - a2 * out;
		return out;
	}

private:
	double b0, b1, b2, a1, a2, first = 0, second = 0;
};

// Returns the loudness in decibels, weighted as ears do: of a loop the average, of other sounds the loudest fifth of a second.
float LoudnessOf(const std::vector<Samples>& channels, bool loops);

// Adds the echo of a small soft room. In a loop, the echo of the end goes on at the beginning.
void AddRoom(Samples& samples, float share, float seconds, bool isRightEar, bool loops);

} // namespace synth
