/*
 * Turns a named recipe or tune into samples. Make() looks the name up; then either Mix() adds up a
 * recipe's layers, calling itself for sounds used inside others, or MakeMusic() lays rendered
 * notes onto a stereo loop. Both ways end in Finish(), which adds echo and filters and sets the
 * loudness last. Chance comes from dice seeded with names and fixed numbers, so the same book
 * gives the same samples. A `lap` above 0 is the length of a loop in samples, and what runs past
 * its end is added at its beginning.
 */
#include "engine/audio/Synthesiser.h"

#include "engine/audio/LayerPlayer.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace synth {

constexpr float highestPeak = 0.53f; // as loud as possible at the game's master volume, 1.9
constexpr float usualLoudness = -22, musicLoudness = -24; // decibels
constexpr int lapStep = 16; // samples; a loop's length is a multiple of it
constexpr int deepestUse = 3; // the greatest depth, counted from 0, at which a sound may use another; deeper ones are left out

static float Gain(float decibels) { return std::pow(10.f, decibels / 20); }

// The name alone decides the result, while std::hash may differ between standard libraries.
// Without the cast, letters above 127 would give another number where char is signed.
static std::uint32_t Hash(const std::string& name) {
	std::uint32_t hash = 2166136261u;
	for (const char letter : name)
		hash = (hash ^ std::uint8_t(letter)) * 16777619u;
	return hash;
}

// Without a "seed" in its head, a recipe sounds different once it is renamed.
static std::uint32_t SeedOf(const Recipe& recipe) {
	return recipe.head.Has("seed") ? std::uint32_t(recipe.head.Number("seed", 1)) : Hash(recipe.name);
}

// Factors multiply through nested sounds: a layer's pitch of 1.5 that uses a recipe with pitch 2
// gives 3.
static Variation VariationOf(const Recipe& recipe, Variation variation) {
	variation.pitch *= recipe.head.Number("pitch", 1);
	variation.stretch *= recipe.head.Number("stretch", 1);
	variation.size *= recipe.head.Number("size", 1);
	return variation;
}

Clip Synthesiser::Make(const std::string& name) const {
	if (const auto tune = book.tunes.find(name); tune != book.tunes.end())
		return MakeMusic(tune->second);
	const Recipe& recipe = book.sounds.at(name);
	const float loop = recipe.head.Number("loop", 0);
	// Rounded down to whole steps: 1000 samples become 62 * 16 = 992. It is 0 for a sound that
	// doesn't loop.
	const int lap = int(loop * sampleRate / lapStep) * lapStep;
	const auto family = book.families.find(recipe.family);
	Clip clip;
	clip.loops = loop > 0;
	clip.channels = {Mix(recipe, VariationOf(recipe, {}), SeedOf(recipe), lap)};
	Finish(clip, recipe.head, (family == book.families.end() ? usualLoudness : family->second) + recipe.head.Number("lift", 0));
	return clip;
}

// With a lap, `to` must already have that length, and the index wraps: at a lap of 1600, sample
// 150 of a sound starting at 1500 lands on 50. Without one, `to` grows as needed.
static void Add(Samples& to, const Samples& samples, float seconds, float level, int lap) {
	const std::size_t start = std::size_t(std::max(0.f, seconds) * sampleRate);
	if (!lap && to.size() < start + samples.size())
		to.resize(start + samples.size(), 0.f);
	for (std::size_t i = 0; i < samples.size(); i++)
		to[lap ? (start + i) % std::size_t(lap) : start + i] += level * samples[i];
}

Samples Synthesiser::Mix(const Recipe& recipe, Variation whole, std::uint32_t seed, int lap, int depth) const {
	Samples mixed(std::size_t(lap), 0.f);
	std::uint32_t layerSeed = seed;
	for (const Layer& layer : recipe.layers) {
		// Each layer has dice of its own, so a change to the draws in one layer leaves the others
		// as they were.
		Dice dice(layerSeed += 101);
		int count = std::max(layer.count, 1);
		float every = layer.every;
		if (lap && every > 0 && layer.count <= 0) { // a layer without a count repeats evenly, as often as the loop has room
			// A lap of 2 s with `every` at 0.3 s has room for 6.67, so 7 repetitions start 0.286 s
			// apart, and the gap across the seam matches the rest.
			count = std::max(1, int(float(lap) / sampleRate / every + 0.5f));
			every = float(lap) / sampleRate / float(count);
		}
		for (int i = 0; i < count; i++) {
			Variation variation = whole;
			variation.stretch *= layer.stretch;
			// Spread and step are in semitones: a step of 12 doubles the pitch with each
			// repetition.
			variation.pitch *= layer.pitch * std::pow(2.f, (layer.pitchSpread * dice() + layer.step * float(i)) / 12);
			if (!layer.sequence.empty())
				variation.pitch *= layer.sequence[std::size_t(i) % layer.sequence.size()];
			const float start = (layer.start + every * (float(i) + layer.scatter * (0.5f + 0.5f * dice()))) * whole.stretch;
			const float level = layer.level * std::pow(layer.fade, float(i)) * Gain(layer.levelSpread * dice());
			if (layer.kind == Kind::Use) {
				// This also ends the recursion when a sound uses itself, directly or through
				// others.
				if (depth > deepestUse)
					continue;
				const Recipe& used = book.sounds.at(layer.used);
				// The used sound is mixed at its full length, without a lap; Add() wraps it into
				// this one. The seed moves with `i`, so that repetitions differ. Finish() isn't
				// run on it, so the echo, filters and lift in its head have no effect here.
				const Samples samples = Mix(used, VariationOf(used, variation), SeedOf(used) + std::uint32_t(i) * 7, 0, depth + 1);
				// Brings the used sound to -17 dB first, so that the layer's level doesn't depend
				// on how loud its recipe is: one measured at -25 is raised by 8 dB, about 2.5
				// times.
				Add(mixed, samples, start, level * Gain(-17 - LoudnessOf({samples}, false)), lap);
			} else {
				// An endless layer in a loop is given the lap and starts at 0, since it has no end
				// that could be wrapped.
				const bool fillsLap = lap && layer.IsEndless();
				Add(mixed, LayerPlayer(layer, variation, dice, fillsLap ? lap : 0, book.mouths).Play(), fillsLap ? 0 : start, level, lap);
			}
		}
	}
	return mixed;
}

// Never returns 0, so in a silent clip Trim() finds no sample above its threshold and keeps just
// one.
static float PeakOf(const Clip& clip) {
	float peak = 1e-9f;
	for (const Samples& channel : clip.channels)
		for (const float sample : channel)
			peak = std::max(peak, std::abs(sample));
	return peak;
}

static void Filter(Samples& samples, const Words& head, bool loops) {
	Splitter low, high;
	low.Tune(head.Number("hp", 30), 0.7f);
	high.Tune(head.Number("lp", 15000), 0.7f);
	std::vector<Equaliser> bells;
	for (const std::string& text : Split(head.Text("eq", "3200:-3:.7"), ','))
		if (const std::vector<std::string> parts = Split(text, ':'); parts.size() == 3)
			bells.emplace_back(Bell{NumberOf(parts[0]), NumberOf(parts[1]), NumberOf(parts[2])});
	// The input must be kept, because the first lap of a loop already overwrites `samples`.
	// Starting the second lap with the filters as the end left them avoids a jump at the seam.
	const Samples original = samples;
	for (int lap = loops ? 0 : 1; lap < 2; lap++) // a loop's first lap only fills the filters
		for (std::size_t i = 0; i < samples.size(); i++) {
			low.Process(original[i]);
			high.Process(low.high);
			samples[i] = high.low;
			for (Equaliser& bell : bells)
				samples[i] = float(bell.Process(samples[i]));
		}
}

// Cuts off the silent end, and fades out the new one.
static void Trim(Clip& clip) {
	const float silence = PeakOf(clip) * 0.0012f;
	// The last audible sample of all channels together, so that they keep the same length.
	std::size_t end = 0;
	for (const Samples& channel : clip.channels)
		for (std::size_t i = 0; i < channel.size(); i++)
			if (std::abs(channel[i]) > silence)
				end = std::max(end, i);
	for (Samples& channel : clip.channels) {
		channel.resize(std::min(channel.size(), end + 1));
		// The factor runs from 0 at the last sample up to nearly 1, over 500 samples or the whole
		// of a shorter clip.
		const std::size_t fade = std::min<std::size_t>(channel.size(), 500);
		for (std::size_t i = 0; i < fade; i++)
			channel[channel.size() - 1 - i] *= float(i) / float(fade);
	}
}

// Adds the recipe's echo and filters, cuts off the silent end, and sets the loudness.
void Synthesiser::Finish(Clip& clip, const Words& head, float loudness) const {
	const std::vector<float> room = head.Numbers("rev", {0, 0.4f});
	for (std::size_t ear = 0; ear < clip.channels.size(); ear++) {
		Samples& channel = clip.channels[ear];
		if (room[0] > 0) {
			// Makes room for the echo to ring out; Trim() removes what stays silent. A loop keeps
			// its length.
			if (!clip.loops)
				channel.resize(channel.size() + std::size_t(room[1] * sampleRate), 0.f);
			AddRoom(channel, room[0], room[1], ear == 1, clip.loops);
		}
		Filter(channel, head, clip.loops);
	}
	if (!clip.loops)
		Trim(clip);

	float peak = 0;
	for (const Samples& channel : clip.channels)
		for (const float sample : channel)
			peak = std::max(peak, std::abs(sample));
	// The peak limit wins over the loudness: if 3 times were needed but the peak is 0.25, the gain
	// is 0.53 / 0.25 = 2.12.
	const float gain = std::min(Gain(loudness - LoudnessOf(clip.channels, clip.loops)), highestPeak / peak);
	for (Samples& channel : clip.channels)
		for (float& sample : channel)
			sample *= gain;
}

Clip Synthesiser::MakeMusic(const Tune& tune) const {
	float length;
	std::vector<std::string> faults; // ignored: Book::Check() has found them already
	const std::vector<Note> notes = NotesOf(tune, length, faults);
	// Notes are timed in eighths: at 100 beats a minute one lasts 0.3 s.
	const float eighth = 30 / tune.head.Number("bpm", 100), swing = tune.head.Number("swing", 0);
	const std::size_t count = std::size_t(length * eighth * sampleRate + 0.5f);
	Clip clip;
	clip.loops = true;
	clip.channels.assign(2, Samples(count, 0.f));

	std::map<std::string, Samples> played; // three versions of each note, so that repetitions don't sound alike
	Dice dice(Hash(tune.name));
	int noteCount = 0;
	for (const Note& note : notes) {
		const Recipe& instrument = book.instruments.at(note.instrument);
		const int take = noteCount++ % 3;
		Samples& samples = played[note.instrument + "/" + std::to_string(note.note) + "/" + std::to_string(take)];
		if (samples.empty()) {
			Variation variation;
			variation.isNote = true;
			variation.pitch = instrument.head.Number("fixed", 0) > 0 ? 1 : FrequencyOf(note.note);
			samples = Mix(instrument, variation, std::uint32_t(take * 31 + 5), 0);
		}

		// Swing delays notes on the second eighth of each pair: 0.2 at 100 beats a minute makes
		// them 0.06 s late. The range around 1 allows for rounding.
		const float beat = std::fmod(note.start, 2.f), late = beat > 0.9f && beat < 1.1f ? swing * eighth : 0;
		const float start = note.start * eighth + late + 0.004f * (1 + dice());
		const float level = instrument.head.Number("v", 0.5f) * note.loudness * Gain(0.7f * dice());
		// Keeps the power equal wherever the note is: pan -1 is left only, 0 gives both sides
		// 0.707, and 1 is right only.
		const float angle = (instrument.head.Number("pan", 0) + 1) * std::numbers::pi_v<float> / 4;
		const float left = std::cos(angle) * level, right = std::sin(angle) * level;

		// After `release` seconds the note has fallen to exp(-2.3), a tenth. It is cut after three
		// times that, at a thousandth.
		const float release = instrument.head.Number("rel", 0.25f), loss = std::exp(-2.3f / (release * sampleRate));
		const std::size_t hold = std::size_t(note.length * eighth * sampleRate), first = std::size_t(start * sampleRate);
		const std::size_t end = std::min(samples.size(), hold + std::size_t(release * 3 * sampleRate));
		float rest = 1;
		for (std::size_t i = 0; i < end; i++) {
			if (i > hold)
				rest *= loss;
			// The last 300 samples run down to almost 0, so that the cut doesn't click, even where
			// the samples end before the release.
			if (end - i < 300)
				rest = std::min(rest, float(end - i) / 300);
			clip.channels[0][(first + i) % count] += left * rest * samples[i];
			clip.channels[1][(first + i) % count] += right * rest * samples[i];
		}
	}
	const auto family = book.families.find("music");
	Finish(clip, tune.head, family == book.families.end() ? musicLoudness : family->second);
	return clip;
}

} // namespace synth
