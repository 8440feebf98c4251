#pragma once
#include "engine/audio/Filters.h"

namespace synth {

// How one playing differs from the recipe.
struct Turn {
	float pitch = 1, stretch = 1, size = 1;
	bool isNote = false; // of an instrument, whose high notes ring shorter
};

// Slow random movement, -1 to 1. It closes on itself in a loop.
class Drift {
public:
	Drift(float rate, float seconds, bool loops, Dice& dice);
	float At(float seconds) const;

private:
	Samples points;
	float rate;
};

// One playing of one layer, with its peak at 1.
class LayerPlayer {
public:
	// `lap`: 0, or the samples of a loop that an endless layer fills exactly.
	LayerPlayer(const Layer& layer, const Turn& turn, Dice& dice, int lap, const std::map<std::string, Mouth>& mouths);
	Samples Play();

private:
	float FindSpan() const;
	void FindFrequencies();
	float SecondsAt(int tick) const;
	float FrequencyAt(int sample) const;
	float NextNoise(int sample);

	void Pluck();
	void Strike();
	void Swing();
	float SwingOnce(int sample, float phase, float step);

	void OpenMouth(float seconds);
	float Speak(int sample, float phase, float step);

	float LevelAt(int tick) const;
	void Colour();
	void Tidy();

	const Layer& layer;
	const Turn turn;
	Dice& dice;
	const int lap;
	const std::map<std::string, Mouth>& mouths;

	const float firstFrequency;
	const float ring; // how much longer or shorter than written
	const float span; // seconds
	const int count, total; // samples; an endless layer runs two laps and keeps the second
	const float vibratoRate, tremoloRate;
	const Drift wobble, gust, sweep;

	Samples samples, frequencies, hiss;
	float ratio; // of the modulating wave
	double modulation = 0;

	struct Resonance {
		float a = 0, b = 0, c = 0, last = 0, before = 0;
	} resonances[5];
	float lastSpoken = 0, breathLevel = 1;
};

} // namespace synth
