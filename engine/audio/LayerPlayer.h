#pragma once
#include "engine/audio/Filters.h"

namespace synth {

// How the sound to make differs from its recipe: factors of its pitch, its length and the size of the mouth.
struct Variation {
	float pitch = 1, stretch = 1, size = 1;
	bool isNote = false; // true: a note of an instrument; high notes ring for a shorter time
};

// A value that moves slowly and at random between -1 and 1. In a loop, it ends where it began.
class Drift {
public:
	Drift(float rate, float seconds, bool loops, Dice& dice);
	float At(float seconds) const;

private:
	Samples points;
	float rate;
};

// Computes the samples of one layer, with their peak at 1.
class LayerPlayer {
public:
	// `lap`: for an endless layer of a loop, the length of the loop in samples; else 0.
	LayerPlayer(const Layer& layer, const Variation& variation, Dice& dice, int lap, const std::map<std::string, Mouth>& mouths);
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
	const Variation variation;
	Dice& dice;
	const int lap;
	const std::map<std::string, Mouth>& mouths;

	const float firstFrequency;
	const float ring; // factor of the time for which partials and strings ring
	const float span; // seconds
	const int count, total; // samples; an endless layer runs two laps and keeps the second
	const float vibratoRate, tremoloRate;
	const Drift wobble, gust, sweep;

	Samples samples, frequencies, hiss;
	float ratio; // frequency of the modulating wave, as a multiple of the main one
	double modulation = 0;

	struct Resonance {
		float a = 0, b = 0, c = 0, last = 0, before = 0;
	} resonances[5];
	float lastSpoken = 0, breathLevel = 1;
};

} // namespace synth
