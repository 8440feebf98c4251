#pragma once
#include <map>
#include <string>
#include <vector>

// Reads the recipes of the game's sounds: texts in content/sounds. The heads of Sounds.txt and Music.txt explain them.
namespace synth {

constexpr int sampleRate = 44100;

// One line of a recipe: words, and settings such as "lp=1800".
struct Words {
	std::vector<std::string> words;
	std::map<std::string, std::string> settings;

	Words() = default;
	explicit Words(const std::string& line);
	bool Has(const std::string& key) const { return settings.contains(key); }
	std::string Text(const std::string& key, const std::string& otherwise = "") const;
	float Number(const std::string& key, float otherwise) const; // a note counts as its frequency
	std::vector<float> Numbers(const std::string& key, std::vector<float> otherwise) const;
};

std::vector<std::string> Split(const std::string& text, char separator);
int NoteOf(const std::string& text); // C4 is 60; -1 when it is none
float FrequencyOf(int note);
float NumberOf(const std::string& text);

// A value that may change: "5", or "0:5,.1:7,.4:2" with seconds and values.
class Curve {
public:
	enum class Way { Straight, ByRatio }; // between points: linear, or exponential as for frequencies
	Curve() = default;
	Curve(const std::string& text, Way way);
	explicit operator bool() const { return !points.empty(); }
	float End() const { return points.empty() ? 0 : points.back().seconds; }
	float At(float seconds) const;

private:
	struct Point {
		float seconds, value;
	};
	std::vector<Point> points;
	Way way = Way::Straight;
};

struct Bell { // makes the tones around a frequency louder or softer
	float frequency, decibels, width;
};

// The five resonances of a vowel, or of a beak.
struct Mouth {
	float frequency[5], width[5];
};

enum class Kind { Sine, Triangle, Saw, Pulse, Modulated, Noise, Voice, Pluck, Modes, Use };

// One line of a sound's recipe: a wave or noise, its filters, its level over time, and how often it is repeated.
struct Layer {
	explicit Layer(const Words& line);

	Kind kind;
	std::string used; // for Kind::Use: another sound

	Curve frequency, shape, lowPass, highPass, bandPass, index, breath;
	float attack, hold, fall; // seconds
	float level, start, pitch, stretch;

	struct Vowel {
		float seconds;
		std::string mouth;
	};
	std::vector<Vowel> vowels;
	struct Partial {
		float ratio, level, ring;
	};
	std::vector<Partial> partials;
	std::vector<Bell> bells;

	struct Wave {
		float rate = 0, depth = 0, delay = 0;
	} vibrato, tremolo;
	struct Chance {
		float depth, rate;
	} wobble, gust, sweep; // random changes of pitch, level and filters

	float resonance, width, ratio, damping, place, drive, roughness, size, openness, brightness;

	int count;
	float every, scatter, pitchSpread, levelSpread, fade, step;
	std::vector<float> sequence;

	bool IsEndless() const { return fall <= 0 && shape.End() <= 0 && kind != Kind::Modes && kind != Kind::Use; }
};

struct Recipe {
	std::string name, family;
	Words head;
	std::vector<Layer> layers;
};

struct Track {
	enum class Kind { Line, Pick, Beat } kind;
	std::string instrument, text;
};
struct Section {
	int bars = 0;
	std::string chords;
	std::vector<Track> tracks;
};
struct Tune {
	std::string name;
	Words head;
	std::vector<std::string> form; // names of sections
	std::map<std::string, Section> sections;
	std::map<std::string, std::vector<int>> chords;
};

struct Note {
	float start, length; // in eighths
	float loudness;
	int note;
	std::string instrument;
};

// All recipes of content/sounds.
struct Book {
	std::map<std::string, Recipe> sounds, instruments;
	std::map<std::string, Tune> tunes;
	std::map<std::string, Mouth> mouths;
	std::map<std::string, float> families; // the loudness of each family in decibels
	std::vector<std::string> faults;

	void Read(const std::string& text);
	void Check(); // call it after all texts were read; adds to `faults`
	bool Has(const std::string& name) const;
};

// Returns all notes of a tune, and sets `length` to its length in eighths.
std::vector<Note> NotesOf(const Tune& tune, float& length, std::vector<std::string>& faults);

} // namespace synth
