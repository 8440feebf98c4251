/*
 * Turns the recipe of one layer into samples. The constructor fixes the length and the slow random
 * movements; Play() then finds the pitch over time, makes the raw sound by one of three methods,
 * filters it and sets its level. Pitch, level and filters are computed once per tick, and pitch
 * and level are blended between ticks. An endless layer is computed for two laps, of which the
 * second is kept, so its filters are already running where the loop begins. The oscillators and
 * resonances keep state between samples, so samples have to be made in order.
 */
#include "engine/audio/LayerPlayer.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace synth {

constexpr int tick = 16; // samples; pitch, level and filters are updated this often
constexpr float rate = sampleRate;
constexpr float pi = std::numbers::pi_v<float>, fullCircle = 2 * pi;

static float Ratio(float semitones) { return std::pow(2.f, semitones / 12); }
// Starts and ends with a slope of 0, so blends from point to point have no kinks.
static float Smooth(float share) { return share * share * (3 - 2 * share); }

// Returns a correction that rounds off the jump at the beginning of a wave, so that high notes stay clean.
static float Corner(float phase, float step) {
	// Runs from 0 to 1 in the step before the jump and from -1 to 0 in the step after it. Just
	// before its jump a saw is near 1 and just after it near -1; minus this correction, both sides
	// are near 0.
	if (phase < step) {
		phase /= step;
		return phase + phase - phase * phase - 1;
	}
	if (phase > 1 - step) {
		phase = (phase - 1) / step;
		return phase * phase + phase + phase + 1;
	}
	return 0;
}

// A loop gets a rate at which its points fit exactly: 0.4 points per second in 6 seconds make 2.4,
// so 2 points at a rate of 0.33. Other sounds get 3 points more, so that blending near the end
// needn't wrap round to the first point.
Drift::Drift(float wanted, float seconds, bool loops, Dice& dice) {
	const std::size_t count = std::size_t(std::max(1.f, std::round(wanted * seconds))) + (loops ? 0 : 3);
	rate = loops ? float(count) / seconds : wanted;
	for (std::size_t i = 0; i < count; i++)
		points.push_back(dice());
}

float Drift::At(float seconds) const {
	const float at = seconds * rate;
	const std::size_t index = std::size_t(at);
	const float share = Smooth(at - float(index));
	return points[index % points.size()] * (1 - share) + points[(index + 1) % points.size()] * share;
}

// Returns the rate of a wave. In a loop, it is rounded so that a whole number of waves fits.
static float WholeRate(float hertz, float span, bool loops) {
	// For example, 5.3 hertz in a loop of 2 seconds make 10.6 waves, rounded to 11, so the rate
	// becomes 5.5. A rate of 0 stays 0.
	return loops && hertz > 0 ? std::max(1.f, std::round(hertz * span)) / span : hertz;
}

// Members are initialised in the order of their declaration, and the order matters: `ring` needs
// firstFrequency, FindSpan() needs `lap` and `ring`, and the three drifts draw from the shared
// dice one after another, so swapping them changes the sound of a seed. A note of 524 hertz rings
// 0.68 times as long as one of 262.
LayerPlayer::LayerPlayer(const Layer& layer, const Variation& variation, Dice& dice, int lap, const std::map<std::string, Mouth>& mouths)
	: layer(layer), variation(variation), dice(dice), lap(lap), mouths(mouths),
	  firstFrequency(layer.frequency.At(0) * variation.pitch),
	  ring(variation.isNote ? std::pow(262 / firstFrequency, 0.55f) : 1),
	  span(FindSpan()),
	  count(lap ? lap : std::max(tick, int(span * rate))), total(lap ? 2 * lap : count),
	  vibratoRate(WholeRate(layer.vibrato.rate, span, lap)), tremoloRate(WholeRate(layer.tremolo.rate, span, lap)),
	  wobble(layer.wobble.rate, span, lap, dice), gust(layer.gust.rate, span, lap, dice), sweep(layer.sweep.rate, span, lap, dice),
	  samples(std::size_t(total), 0.f), ratio(layer.ratio) {}

float LayerPlayer::FindSpan() const {
	if (lap)
		return float(lap) / rate;
	if (layer.kind == Kind::Modes) {
		float longest = 0;
		for (const Layer::Partial& partial : layer.partials)
			longest = std::max(longest, partial.ring * ring * variation.stretch);
		return longest;
	}
	float seconds = layer.shape.End();
	if (layer.fall > 0 && seconds <= 0)
		seconds = layer.attack + layer.hold + layer.fall;
	// A low note of a string gets more time, but a high one isn't cut shorter than its recipe.
	return variation.stretch * seconds * (layer.kind == Kind::Pluck && variation.isNote ? std::max(1.f, ring) : 1);
}

// Call it once, since it moves the samples out. The frequencies have to be found before Swing()
// reads them, and the filters have to run before Tidy() drops the first lap.
Samples LayerPlayer::Play() {
	FindFrequencies();
	if (lap) {
		// Both laps repeat the same noise, so the end of the loop runs on into its beginning.
		hiss.resize(std::size_t(lap));
		for (float& sample : hiss)
			sample = dice();
	}
	if (layer.kind == Kind::Pluck)
		Pluck();
	else if (layer.kind == Kind::Modes)
		Strike();
	else
		Swing();
	Colour();
	Tidy();
	return std::move(samples);
}

// `index` counts ticks, not samples. In a loop the time starts again with each lap, so both laps
// get the same curves.
float LayerPlayer::SecondsAt(int index) const {
	const float seconds = float(index) * tick / rate;
	return lap ? std::fmod(seconds, span) : seconds;
}

void LayerPlayer::FindFrequencies() {
	// Two more than the whole ticks, since FrequencyAt() also reads the entry after the last
	// sample's tick.
	frequencies.resize(std::size_t(total / tick + 2));
	for (std::size_t i = 0; i < frequencies.size(); i++) {
		const float seconds = SecondsAt(int(i));
		float semitones = layer.wobble.depth * wobble.At(seconds);
		if (layer.vibrato.depth != 0)
			semitones += layer.vibrato.depth * std::sin(fullCircle * vibratoRate * seconds) * (layer.vibrato.delay > 0 ? std::min(1.f, seconds / layer.vibrato.delay) : 1);
		frequencies[i] = layer.frequency.At(seconds / variation.stretch) * variation.pitch * Ratio(semitones);
	}
	if (!lap)
		return;
	double waves = 0; // in one lap; made a whole number below, so that the end of the loop meets its beginning
	for (std::size_t i = 0; i < std::size_t(count / tick); i++)
		waves += double(frequencies[i] + frequencies[i + 1]) * tick / 2 / rate;
	const double whole = std::max(1., std::round(waves));
	for (float& frequency : frequencies)
		frequency *= float(whole / waves);
	// The modulating wave also has to complete whole waves in the lap: with 440 main waves, a
	// ratio of 1.4142 makes 622.2, rounded to 622, so the ratio becomes 1.4136.
	ratio = float(std::round(ratio * whole) / whole);
}

float LayerPlayer::FrequencyAt(int sample) const {
	const std::size_t index = std::size_t(sample / tick);
	const float share = float(sample % tick) / tick;
	return frequencies[index] * (1 - share) + frequencies[index + 1] * share;
}

float LayerPlayer::NextNoise(int sample) {
	return lap ? hiss[std::size_t(sample % lap)] : dice();
}

// Plays a plucked string: repeats one period, which loses some of its high tones each time.
void LayerPlayer::Pluck() {
	// The period is made of three delays: the line, the damping filter and the tuning filter,
	// which adds the fraction `rest`. With a period of 100.25 samples and a damping of 0.25, 100
	// are wanted: the line holds 99 and `rest` is 1. `rest` stays between 0.2 and 1.2, where the
	// tuning filter is stable.
	const float damping = 0.5f * layer.damping, wanted = rate / firstFrequency - damping;
	const int length = int(wanted - 0.2f);
	const float rest = wanted - float(length), tuning = (1 - rest) / (1 + rest);
	// The loss of one period, chosen so that the string is 60 decibels down after its ringing
	// time: 200 hertz for 1.5 seconds are 300 periods, each multiplied by 0.977.
	const float loss = std::pow(10.f, -3 / (firstFrequency * layer.fall * ring * variation.stretch));

	Samples line(std::size_t(length), 0.f);
	// Picks one of three plucks. Reading the state doesn't advance the shared dice.
	Dice finger(77 + dice.State() % 3);
	const float slope = 2 - 2 * layer.width;
	for (int harmonic = 1; harmonic < length / 2 && float(harmonic) * firstFrequency < 12000; harmonic++) {
		// The place where the string is plucked decides how strong each harmonic is.
		const float level = (std::abs(std::sin(pi * float(harmonic) * layer.place)) + 0.05f) * std::pow(float(harmonic), -slope) * (1 + 0.15f * finger());
		const float phase = pi * finger();
		for (int i = 0; i < length; i++)
			line[std::size_t(i)] += level * std::sin(fullCircle * float(harmonic * i % length) / float(length) + phase);
	}

	float lastOut = 0, lastTuned = 0, lastMellow = 0;
	std::size_t at = 0;
	for (float& sample : samples) {
		sample = line[at];
		const float mellow = ((1 - damping) * sample + damping * lastOut) * loss;
		lastOut = sample;
		lastTuned = tuning * mellow + lastMellow - tuning * lastTuned;
		lastMellow = mellow;
		line[at] = lastTuned;
		at = at + 1 == line.size() ? 0 : at + 1;
	}
}

// Plays a struck thing, such as a bell: a few partials, each of which fades in its own time.
void LayerPlayer::Strike() {
	for (const Layer::Partial& partial : layer.partials) {
		const float frequency = firstFrequency * partial.ratio;
		if (frequency > 16000)
			continue;
		// Each sample turns the point (x, y) by one step of the wave and shrinks it a little,
		// which needs no sine per sample. x starts at 0, so the partial begins without a jump.
		const double angle = fullCircle * frequency / rate, loss = std::pow(10., -3. / (double(partial.ring) * ring * variation.stretch * rate));
		const double cosine = std::cos(angle) * loss, sine = std::sin(angle) * loss;
		double x = 0, y = partial.level;
		for (float& sample : samples) {
			sample += float(x);
			const double newX = x * cosine + y * sine;
			y = y * cosine - x * sine;
			x = newX;
		}
	}
}

// Plays repeated waves, voices and noise.
void LayerPlayer::Swing() {
	double phase = 0;
	float jitter = 1;
	int waves = 0;
	for (int i = 0; i < total; i++) {
		const float step = FrequencyAt(i) * jitter / rate;
		samples[std::size_t(i)] = SwingOnce(i, float(phase), step);
		phase += step;
		if (phase < 1)
			continue;
		phase -= std::floor(phase);
		waves++;
		// Changes only between waves, so that no wave is bent midway. With a roughness of 1, every
		// second wave has about 0.55 of the level.
		if (layer.roughness > 0) { // no two waves of a rough voice are alike
			jitter = 1 + layer.roughness * 0.05f * dice();
			breathLevel = 1 - layer.roughness * (waves % 2 ? 0.45f : 0) + layer.roughness * 0.15f * dice();
		}
	}
}

float LayerPlayer::SwingOnce(int sample, float phase, float step) {
	switch (layer.kind) {
	case Kind::Sine:
		return std::sin(fullCircle * phase);
	case Kind::Triangle:
		return 4 * std::abs(phase - 0.5f) - 1;
	case Kind::Saw:
		// The correction is subtracted because the saw jumps down; the rise of the pulse below
		// adds it.
		return 2 * phase - 1 - Corner(phase, step);
	case Kind::Pulse: {
		// The phase counted from the falling edge. The last terms of the sum below remove the
		// constant offset: a width of 0.25 averages -0.5, so 0.5 is added.
		const float fallen = phase < layer.width ? phase - layer.width + 1 : phase - layer.width;
		return (phase < layer.width ? 1.f : -1.f) + Corner(phase, step) - Corner(fallen, step) + 1 - 2 * layer.width;
	}
	case Kind::Modulated: {
		const float index = layer.index ? layer.index.At(SecondsAt(sample / tick) / variation.stretch) : 1;
		const float out = std::sin(fullCircle * phase + index * std::sin(fullCircle * float(modulation)));
		modulation += step * ratio;
		modulation -= std::floor(modulation);
		return out;
	}
	case Kind::Noise:
		return NextNoise(sample);
	default:
		return Speak(sample, phase, step);
	}
}

// Sets the resonances to a blend of the vowels before and after this moment.
void LayerPlayer::OpenMouth(float seconds) {
	// Needs at least one vowel, in order of time. Before the first and after the last, that vowel
	// is held.
	std::size_t from = 0;
	while (from + 1 < layer.vowels.size() && layer.vowels[from + 1].seconds <= seconds)
		from++;
	const std::size_t to = std::min(from + 1, layer.vowels.size() - 1);
	const float begin = layer.vowels[from].seconds, end = layer.vowels[to].seconds;
	const float share = to == from ? 0 : Smooth(std::clamp((seconds - begin) / (end - begin), 0.f, 1.f));
	const Mouth &a = mouths.at(layer.vowels[from].mouth), &b = mouths.at(layer.vowels[to].mouth);
	for (int i = 0; i < 5; i++) {
		// Blends by ratio, as ears hear pitch: halfway from 400 to 900 hertz is 600. A larger size
		// lowers all resonances.
		const float frequency = std::min(a.frequency[i] * std::pow(b.frequency[i] / a.frequency[i], share) / (layer.size * variation.size), 15000.f);
		const float width = a.width[i] + (b.width[i] - a.width[i]) * share;
		resonances[i].c = -std::exp(-fullCircle * width / rate);
		resonances[i].b = 2 * std::exp(-pi * width / rate) * std::cos(fullCircle * frequency / rate);
		// Gives the resonance a gain of 1 at 0 hertz, so vowels don't shift the level of the
		// lowest tones.
		resonances[i].a = 1 - resonances[i].b - resonances[i].c;
	}
}

// Returns a sample of a voice: the wave of the vocal folds and the breath, filtered by the resonances of the mouth.
float LayerPlayer::Speak(int sample, float phase, float step) {
	const float seconds = SecondsAt(sample / tick) / variation.stretch;
	if (sample % tick == 0)
		OpenMouth(seconds);
	const bool isOpen = phase < layer.openness;
	const float share = phase / layer.openness;
	const float snap = isOpen ? phase - layer.openness + 1 : phase - layer.openness;
	// The open part averages 0 and ends at -1, then jumps to 0. That is half the jump Corner() is
	// made for, hence the 0.5.
	float out = ((isOpen ? 2 * share - 3 * share * share : 0) + 0.5f * Corner(snap, step)) * breathLevel;
	if (layer.breath)
		out += layer.breath.At(seconds) * NextNoise(sample) * (isOpen ? 1.f : 0.35f);
	for (Resonance& resonance : resonances) {
		out = resonance.a * out + resonance.b * resonance.last + resonance.c * resonance.before;
		resonance.before = resonance.last;
		resonance.last = out;
	}
	const float spoken = out;
	out += layer.brightness * 7 * (spoken - lastSpoken);
	lastSpoken = spoken;
	return out;
}

float LayerPlayer::LevelAt(int index) const {
	const float seconds = SecondsAt(index) / variation.stretch;
	float level = layer.shape ? layer.shape.At(seconds) : 1;
	// A plucked string already fades by itself, so `fall` isn't applied to it again. For the
	// others, the level is 60 decibels down once `fall` seconds have passed after attack and hold.
	if (layer.fall > 0 && layer.kind != Kind::Pluck) {
		level *= std::min(1.f, seconds / layer.attack);
		if (seconds > layer.attack + layer.hold)
			level *= std::pow(10.f, -3 * (seconds - layer.attack - layer.hold) / layer.fall);
	} else if (!lap) {
		level *= std::min(1.f, seconds / layer.attack);
	}
	if (layer.tremolo.depth != 0)
		level *= 1 - layer.tremolo.depth * (0.5f - 0.5f * std::cos(fullCircle * tremoloRate * seconds));
	if (layer.gust.depth != 0)
		level *= 1 - layer.gust.depth * (0.5f + 0.5f * gust.At(seconds));
	return level;
}

// Applies the layer's filters, and its level over time.
void LayerPlayer::Colour() {
	Splitter lows[2], high, bands[2];
	std::vector<Equaliser> bells(layer.bells.begin(), layer.bells.end());
	float from = 0, to = LevelAt(0);
	for (int i = 0; i < total; i++) {
		if (i % tick == 0) {
			const float seconds = SecondsAt(i / tick);
			// The depth counts in octaves: 1 moves the filters between half and double their
			// frequency.
			const float swept = layer.sweep.depth != 0 ? std::pow(2.f, layer.sweep.depth * sweep.At(seconds)) : 1;
			from = to;
			to = LevelAt(i / tick + 1);
			if (layer.lowPass) {
				lows[0].Tune(layer.lowPass.At(seconds) * swept, layer.resonance);
				// The second low-pass makes the cut steeper; its fixed low resonance keeps the
				// peak from being applied twice.
				lows[1].Tune(layer.lowPass.At(seconds) * swept, 0.6f);
			}
			if (layer.highPass)
				high.Tune(layer.highPass.At(seconds) * swept, 0.7f);
			for (Splitter& band : bands)
				if (layer.bandPass)
					band.Tune(layer.bandPass.At(seconds) * swept, layer.resonance * 0.7f);
		}
		float sample = samples[std::size_t(i)];
		for (Splitter& band : bands)
			if (layer.bandPass) {
				band.Process(sample);
				sample = band.band;
			}
		if (layer.highPass) {
			high.Process(sample);
			sample = high.high;
		}
		for (Splitter& low : lows)
			if (layer.lowPass) {
				low.Process(sample);
				sample = low.low;
			}
		for (Equaliser& bell : bells)
			sample = float(bell.Process(sample));
		// The level comes after the filters, so what still rings in them fades too.
		samples[std::size_t(i)] = sample * (from + (to - from) * float(i % tick) / tick);
	}
}

void LayerPlayer::Tidy() {
	samples.erase(samples.begin(), samples.begin() + lap); // of a loop, the first lap only filled the filters
	// Above 0, so that a silent layer isn't divided by 0.
	float peak = 1e-9f;
	for (const float sample : samples)
		peak = std::max(peak, std::abs(sample));
	for (float& sample : samples)
		sample /= peak;
	// Needs the peak at 1, and keeps it there: with a drive of 2, 1 stays 1 while 0.5 becomes
	// 0.79.
	if (layer.drive > 0)
		for (float& sample : samples)
			sample = std::tanh(sample * layer.drive) / std::tanh(layer.drive);
	// Fades the last samples down to exactly 0, so the sound doesn't end with a click. A loop has
	// no end to fade.
	const int ending = lap ? 0 : std::min(count, 220);
	for (int i = 0; i < ending; i++)
		samples[std::size_t(count - 1 - i)] *= float(i) / float(ending);
}

} // namespace synth
