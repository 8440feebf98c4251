/*
 * Makes random numbers, splits and weights tones, measures loudness and adds echo, all on plain
 * arrays of samples. The filters remember earlier samples, so a signal needs its own filter object
 * and has to pass through it in order. LoudnessOf() sends each channel through two fresh
 * equalisers and then compares the energy of windows, while AddRoom() mixes the output of several
 * delay lines into the samples it was given.
 */
#include "engine/audio/Filters.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace synth {

constexpr float pi = std::numbers::pi_v<float>;

Dice::Dice(std::uint32_t seed) : state(seed * 2654435761u ^ 0x9E3779B9u) {
	// A state of 0 would stay 0 under the shifts, and every number would be -1.
	if (!state)
		state = 1;
	for (int i = 0; i < 4; i++)
		(*this)();
}

float Dice::operator()() {
	state ^= state << 13;
	state ^= state >> 17;
	state ^= state << 5;
	return float(state >> 8) * (2.f / 16777216) - 1;
}

void Splitter::Tune(float frequency, float resonance) {
	// The tangent grows without limit towards half the sample rate, so the frequency is capped
	// below it.
	const float g = std::tan(pi * std::min(frequency, sampleRate * 0.45f) / sampleRate);
	damping = 1 / resonance;
	a1 = 1 / (1 + g * (g + damping));
	a2 = g * a1;
	a3 = g * a2;
}

void Splitter::Process(float sample) {
	const float rest = sample - second;
	const float middle = a1 * first + a2 * rest;
	low = second + a2 * first + a3 * rest;
	first = 2 * middle - first;
	second = 2 * low - second;
	// With this factor, low, band and high add up to the input sample.
	band = middle * damping;
	high = sample - damping * middle - low;
}

Equaliser::Equaliser(const Bell& bell) {
	// The centre of the bell gets the gain lift * lift: for 6 decibels, lift is 1.41 and the gain
	// about 2.
	const double lift = std::pow(10., bell.decibels / 40), angle = 2 * pi * bell.frequency / sampleRate;
	const double slope = std::sin(angle) / (2 * bell.width), middle = std::cos(angle), whole = 1 + slope / lift;
	b0 = (1 + slope * lift) / whole;
	b1 = a1 = -2 * middle / whole;
	b2 = (1 - slope * lift) / whole;
	a2 = (1 - slope / lift) / whole;
}

// The two filters by which ITU-R BS.1770 weights loudness as ears do: high tones count more, low ones less.
static Equaliser Shelf() {
	const double k = std::tan(pi * 1681.97 / sampleRate), q = 0.70717, high = std::pow(10., 3.99984 / 20), band = std::pow(high, 0.49967);
	const double whole = 1 + k / q + k * k;
	return {(high + band * k / q + k * k) / whole, 2 * (k * k - high) / whole, (high - band * k / q + k * k) / whole,
		2 * (k * k - 1) / whole, (1 - k / q + k * k) / whole};
}

static Equaliser HighPass() {
	const double k = std::tan(pi * 38.1355 / sampleRate), q = 0.50033, whole = 1 + k / q + k * k;
	return {1, -2, 1, 2 * (k * k - 1) / whole, (1 - k / q + k * k) / whole};
}

float LoudnessOf(const std::vector<Samples>& channels, bool loops) {
	const std::size_t count = channels[0].size(), window = loops ? count : sampleRate / 5;
	std::vector<double> sums(count + 1, 0); // the energy of all samples before each one
	for (const Samples& channel : channels) {
		Equaliser shelf = Shelf(), highPass = HighPass();
		for (std::size_t i = 0; i < count; i++) {
			const double heard = highPass.Process(shelf.Process(channel[i]));
			sums[i + 1] += heard * heard;
		}
	}
	for (std::size_t i = 0; i < count; i++)
		sums[i + 1] += sums[i];
	double most = 1e-12;
	// A loop has one window, the whole of it. A sound shorter than the window is still divided by
	// the full window, so it counts as softer.
	for (std::size_t i = 0; i == 0 || i + window <= count; i += 441)
		most = std::max(most, (sums[std::min(count, i + window)] - sums[i]) / double(window));
	return float(-0.691 + 10 * std::log10(most));
}

// A delay line: Oldest() is the sample that was put `length` samples ago.
struct Ring {
	Samples samples;
	std::size_t at = 0;
	float mellow = 0; // the output without its highest tones

	explicit Ring(int length) : samples(std::size_t(length), 0.f) {}
	float Oldest() const { return samples[at]; }
	void Put(float sample) {
		samples[at] = sample;
		at = at + 1 == samples.size() ? 0 : at + 1;
	}
};

void AddRoom(Samples& samples, float share, float seconds, bool isRightEar, bool loops) {
	std::vector<Ring> walls, blurs;
	std::vector<float> echoes;
	for (const int length : {907, 1019, 1129, 1249, 1373, 1493}) {
		walls.emplace_back(length + (isRightEar ? 31 : 0));
		// Each trip through a wall loses so much that the echo is 60 decibels down after
		// `seconds`, and high tones sooner because of `mellow`.
		echoes.push_back(std::pow(10.f, -3 * float(walls.back().samples.size()) / sampleRate / seconds));
	}
	for (const int length : {241, 89})
		blurs.emplace_back(length + (isRightEar ? 13 : 0));

	Samples echo(samples.size());
	float soft = 0;
	// The first lap of a loop only fills the delay lines; the second overwrites its echo.
	for (int lap = loops ? 0 : 1; lap < 2; lap++)
		for (std::size_t i = 0; i < samples.size(); i++) {
			soft += 0.45f * (samples[i] - soft);
			float sum = 0;
			for (std::size_t j = 0; j < walls.size(); j++) {
				const float old = walls[j].Oldest();
				walls[j].mellow += 0.55f * (old - walls[j].mellow);
				walls[j].Put(soft + walls[j].mellow * echoes[j]);
				sum += old;
			}
			sum /= 3;
			for (Ring& blur : blurs) {
				// Passes all tones equally loud but smears them in time, which blurs the separate
				// echoes.
				const float old = blur.Oldest(), fed = sum + 0.5f * old;
				blur.Put(fed);
				sum = old - 0.5f * fed;
			}
			echo[i] = sum;
		}
	for (std::size_t i = 0; i < samples.size(); i++)
		samples[i] += share * echo[i];
}

} // namespace synth
