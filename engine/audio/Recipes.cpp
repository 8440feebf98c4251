/*
 * Parses the text recipes for sounds, instruments and tunes, and checks that they fit together.
 * Words splits a line into plain words and key=value settings, and Layer and Curve turn those
 * settings into numbers. Book::Read() goes through a text line by line and remembers the current
 * family, recipe, tune and section, so the order of lines matters. Names may refer to something in
 * a later text, so Book::Check() has to run after the last Read(). Both collect their complaints
 * in `faults` and go on.
 */
#include "engine/audio/Recipes.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <sstream>

namespace synth {

// ---- words and numbers

std::vector<std::string> Split(const std::string& text, char separator) {
	std::vector<std::string> parts;
	std::istringstream stream(text);
	// Empty parts are left out, so "a,,b" gives two parts and an empty text none. Callers can't
	// tell a missing part by its place.
	for (std::string part; std::getline(stream, part, separator);)
		if (!part.empty())
			parts.push_back(part);
	return parts;
}

// Takes a capital letter, an optional # or b, and an octave. "A4" gives 9 + 12 * (4 + 1) = 69 and
// "Bb3" gives 11 - 1 + 48 = 58. Without anything after the letter and its sign it is no note.
int NoteOf(const std::string& text) {
	if (text.empty() || text[0] < 'A' || text[0] > 'G')
		return -1;
	// Semitones above C for A, B, C, D, E, F and G, since octaves begin at C.
	static const int steps[] = {9, 11, 0, 2, 4, 5, 7};
	int note = steps[text[0] - 'A'];
	std::size_t at = 1;
	if (at < text.size() && (text[at] == '#' || text[at] == 'b'))
		note += text[at++] == '#' ? 1 : -1;
	return at < text.size() ? note + 12 * (std::atoi(text.c_str() + at) + 1) : -1;
}

// Note 69 is A4 with 440 Hz, and 12 semitones double the frequency, so 81 gives 880.
float FrequencyOf(int note) { return 440 * std::pow(2.f, (float(note) - 69) / 12); }

// Tries a note first, so a setting can say A4 instead of 440. Text that is neither a note nor a
// number counts as 0.
float NumberOf(const std::string& text) {
	const int note = NoteOf(text);
	return note >= 0 ? FrequencyOf(note) : std::strtof(text.c_str(), nullptr);
}

Words::Words(const std::string& line) {
	std::istringstream stream(line);
	for (std::string word; stream >> word;)
		if (const std::size_t equals = word.find('='); equals == word.npos)
			words.push_back(word);
		else
			settings[word.substr(0, equals)] = word.substr(equals + 1);
}

std::string Words::Text(const std::string& key, const std::string& otherwise) const {
	const auto found = settings.find(key);
	return found == settings.end() ? otherwise : found->second;
}

float Words::Number(const std::string& key, float otherwise) const {
	const auto found = settings.find(key);
	return found == settings.end() ? otherwise : NumberOf(found->second);
}

// The given values replace the defaults from the front: "5,2" over {0, 0, 0} gives {5, 2, 0}. The
// list grows if more are given, and is never shorter than the defaults, so callers can index those
// places.
std::vector<float> Words::Numbers(const std::string& key, std::vector<float> numbers) const {
	const std::vector<std::string> parts = Split(Text(key), ',');
	numbers.resize(std::max(numbers.size(), parts.size()));
	std::transform(parts.begin(), parts.end(), numbers.begin(), NumberOf);
	return numbers;
}

// Reads "seconds:value", or a value alone, which counts as at 0 seconds.
static std::pair<float, std::string> ReadPoint(const std::string& text) {
	const std::size_t colon = text.find(':');
	if (colon == text.npos)
		return {0, text};
	return {std::strtof(text.c_str(), nullptr), text.substr(colon + 1)};
}

Curve::Curve(const std::string& text, Way way) : way(way) {
	for (const std::string& part : Split(text, ',')) {
		const auto [seconds, value] = ReadPoint(part);
		points.push_back({seconds, NumberOf(value)});
	}
}

// Needs at least one point, so test the curve as a bool first if its setting may be missing.
// Points have to be in order of time. Before the first and after the last, the value stays
// constant.
float Curve::At(float seconds) const {
	if (seconds <= points[0].seconds)
		return points[0].value;
	for (std::size_t i = 1; i < points.size(); i++)
		if (seconds < points[i].seconds) {
			const Point &from = points[i - 1], &to = points[i];
			// The checks before ensure that from.seconds <= seconds < to.seconds, so the divisor
			// is above 0.
			const float share = (seconds - from.seconds) / (to.seconds - from.seconds);
			// Halfway from 100 to 400, ByRatio gives 100 * 4^0.5 = 200 and Straight gives 250.
			// ByRatio divides by the earlier value, so its points should be above 0.
			return way == Way::ByRatio ? from.value * std::pow(to.value / from.value, share) : from.value + (to.value - from.value) * share;
		}
	return points.back().value;
}

// ---- layers

static const std::map<std::string, Kind> kinds = {
	{"sine", Kind::Sine}, {"tri", Kind::Triangle}, {"saw", Kind::Saw}, {"pulse", Kind::Pulse}, {"fm", Kind::Modulated},
	{"noise", Kind::Noise}, {"voice", Kind::Voice}, {"pluck", Kind::Pluck}, {"modes", Kind::Modes}, {"use", Kind::Use},
};

// Reads a list such as "1:0.5:2,2:0.3:1" into structs of three floats, in the order of their
// fields. A part without exactly three numbers is skipped without a fault.
template<class Triple>
static std::vector<Triple> ReadTriples(const std::string& text) {
	std::vector<Triple> triples;
	for (const std::string& part : Split(text, ','))
		if (const std::vector<std::string> numbers = Split(part, ':'); numbers.size() == 3)
			triples.push_back({NumberOf(numbers[0]), NumberOf(numbers[1]), NumberOf(numbers[2])});
	return triples;
}

// The first word has to be a key of `kinds`, or at() throws; Book::Read() checks that before it
// makes a layer. Settings that the line lacks get the defaults given here.
Layer::Layer(const Words& line) {
	// Without its setting, a curve has no points and is false as a bool, which tells that the
	// layer doesn't use it.
	const auto curve = [&](const char* key, Curve::Way way) { return Curve(line.Text(key), way); };
	const auto wave = [&](const char* key) {
		const std::vector<float> numbers = line.Numbers(key, {0, 0, 0});
		return Wave{numbers[0], numbers[1], numbers[2]};
	};
	const auto chance = [&](const char* key, float rate) {
		// The rate has a default but the depth is 0, so nothing changes at random until the line
		// gives a depth. One number alone sets the depth.
		const std::vector<float> numbers = line.Numbers(key, {0, rate});
		return Chance{numbers[0], numbers[1]};
	};

	kind = kinds.at(line.words[0]);
	used = line.words.size() > 1 ? line.words[1] : "";

	frequency = Curve(line.Text("f", "1"), Curve::Way::ByRatio);
	shape = curve("v", Curve::Way::Straight);
	lowPass = curve("lp", Curve::Way::ByRatio);
	highPass = curve("hp", Curve::Way::ByRatio);
	bandPass = curve("bp", Curve::Way::ByRatio);
	index = curve("index", Curve::Way::Straight);
	breath = curve("breath", Curve::Way::Straight);
	for (const std::string& part : Split(line.Text("say"), ',')) {
		const auto [seconds, mouth] = ReadPoint(part);
		vowels.push_back({seconds, mouth});
	}
	partials = ReadTriples<Partial>(line.Text("parts"));
	bells = ReadTriples<Bell>(line.Text("eq"));

	attack = line.Number("a", 0.003f);
	hold = line.Number("h", 0);
	fall = line.Number("d", 0);
	level = line.Number("g", 1);
	start = line.Number("at", 0);
	pitch = line.Number("pitch", 1);
	stretch = line.Number("stretch", 1);

	vibrato = wave("vib");
	tremolo = wave("trem");
	wobble = chance("wob", 12);
	gust = chance("gust", 2);
	sweep = chance("sweep", 2);

	resonance = line.Number("q", 0.8f);
	width = line.Number("w", 0.5f);
	ratio = line.Number("ratio", 1);
	damping = line.Number("damp", 0.5f);
	place = line.Number("pos", 0.2f);
	drive = line.Number("drive", 0);
	roughness = line.Number("rough", 0);
	size = line.Number("size", 1);
	openness = line.Number("open", 0.6f);
	brightness = line.Number("bright", 1);

	sequence = line.Numbers("seq", {});
	// Without n, the count is the length of the sequence, which therefore has to be read first:
	// seq=1,1.5,2 gives 3. With neither, it is 0.
	count = int(line.Number("n", float(sequence.size())));
	every = line.Number("every", 0);
	scatter = line.Number("rnd", 0);
	pitchSpread = line.Number("fr", 0);
	levelSpread = line.Number("vr", 0);
	fade = line.Number("fade", 1);
	step = line.Number("step", 0);
}

// ---- reading and checking the book of recipes

// Returns the rest of a line after its first words.
static std::string After(const std::string& line, int wordCount) {
	std::size_t at = 0;
	// Each round skips blanks and then one word. If the line ends too early, `at` becomes npos and
	// the result is empty.
	while (wordCount-- > 0 && at != line.npos)
		at = line.find_first_of(" \t", line.find_first_not_of(" \t", at));
	return at == line.npos ? "" : line.substr(at);
}

void Book::Read(const std::string& text) {
	std::string family;
	// These point into maps, whose elements stay in place when others are added, so they remain
	// valid from line to line.
	Recipe* recipe = nullptr;
	Tune* tune = nullptr;
	Section* section = nullptr;

	std::istringstream lines(text);
	for (std::string line; std::getline(lines, line);) {
		// Cuts off a comment after a semicolon. Without one, find() returns npos and the line
		// keeps its size.
		line.resize(std::min(line.size(), line.find(';')));
		const Words words(line);
		if (words.words.empty())
			continue;
		const std::string& what = words.words[0];
		const std::string name = words.words.size() > 1 ? words.words[1] : "";

		if (what == "family") {
			family = name;
			families[name] = words.Number("loud", -22);
		} else if (what == "mouth") {
			for (std::size_t i = 0; i < 5 && words.words.size() > 2; i++) {
				// If fewer than five resonances are given, the last one fills the remaining
				// places. A resonance without a width gets 100.
				const std::vector<std::string> parts = Split(words.words[std::min(i + 2, words.words.size() - 1)], ':');
				mouths[name].frequency[i] = NumberOf(parts[0]);
				mouths[name].width[i] = parts.size() > 1 ? NumberOf(parts[1]) : 100;
			}
		} else if (what == "sound" || what == "inst") {
			std::map<std::string, Recipe>& shelf = what == "sound" ? sounds : instruments;
			Recipe made;
			made.head = words;
			if (words.Has("copy")) {
				const auto original = shelf.find(words.Text("copy"));
				if (original == shelf.end()) {
					faults.push_back(name + ": nothing to copy");
					continue;
				}
				// Takes over the layers too, and layer lines that follow are added to them. The
				// original has to be on the same shelf and read before. Settings of the new line
				// win over copied ones.
				made = original->second;
				for (const auto& [key, value] : words.settings)
					made.head.settings[key] = value;
				// The seed isn't inherited: a copy has one only if its own line names it.
				if (!words.Has("seed"))
					made.head.settings.erase("seed");
			}
			// Set after copying, which would otherwise leave the original's name and family here.
			made.name = name;
			made.family = family;
			recipe = &(shelf[name] = made);
		} else if (what == "music") {
			tune = &tunes[name];
			tune->name = name;
			tune->head = words;
		} else if (tune && what == "chord") {
			for (std::size_t i = 2; i < words.words.size(); i++)
				tune->chords[name].push_back(NoteOf(words.words[i]));
		} else if (tune && what == "form") {
			tune->form.assign(words.words.begin() + 1, words.words.end());
		} else if (tune && what == "part") {
			// Copies bars, chords and tracks as they are at this line; later changes to the other
			// part don't reach this one. The lines below then replace what differs.
			if (words.Has("like"))
				tune->sections[name] = tune->sections[words.Text("like")];
			section = &tune->sections[name];
			section->bars = int(words.Number("bars", float(section->bars)));
		} else if (section && what == "chords") {
			section->chords = After(line, 1);
		} else if (section && (what == "line" || what == "pick" || what == "beat" || what == "mute")) {
			// An instrument has at most one track in a part, so a new line replaces its earlier or
			// copied one, and "mute" just removes it.
			std::erase_if(section->tracks, [&](const Track& track) { return track.instrument == name; });
			if (what != "mute")
				section->tracks.push_back({what == "line" ? Track::Kind::Line : what == "pick" ? Track::Kind::Pick : Track::Kind::Beat, name, After(line, 2)});
		} else if (recipe && kinds.contains(what)) {
			recipe->layers.emplace_back(words);
		} else {
			faults.push_back((recipe ? recipe->name : family) + ": what is " + what + "?");
		}
	}
}

void Book::Check() {
	for (const auto& [name, recipe] : sounds)
		for (const Layer& layer : recipe.layers) {
			for (const Layer::Vowel& vowel : layer.vowels)
				if (!mouths.contains(vowel.mouth))
					faults.push_back(name + ": no mouth " + vowel.mouth);
			if (layer.kind == Kind::Voice && layer.vowels.empty())
				faults.push_back(name + ": a voice needs say=");
			if (layer.kind == Kind::Use && !sounds.contains(layer.used))
				faults.push_back(name + ": no sound " + layer.used);
		}
	for (const auto& [name, tune] : tunes) {
		float length;
		// Reads the whole tune mainly to collect its faults; the notes serve to check the
		// instruments, and the length isn't used.
		for (const Note& note : NotesOf(tune, length, faults))
			if (!instruments.contains(note.instrument))
				faults.push_back(name + ": no instrument " + note.instrument);
	}
}

// A sound with "part" in its head can't be played by name, but layers of other sounds can still
// use it.
bool Book::Has(const std::string& name) const {
	const auto sound = sounds.find(name);
	return tunes.contains(name) || (sound != sounds.end() && !sound->second.head.Has("part"));
}

} // namespace synth
