/*
 * Turns the written form of a tune into a flat list of timed notes. NotesOf() lets one ScoreReader
 * read the sections in the order of the form, and `start` carries the time from one section to the
 * next. Read() goes through a section track by track and sets barStart, at and instrument, which
 * the reading methods and Add() depend on. Problems are added to `faults` and reading goes on, so
 * that one pass finds many of them. The notes are grouped by section and track, not sorted by
 * time.
 */
#include "engine/audio/Recipes.h"

#include <cmath>
#include <cstdlib>

namespace synth {

// Turns the sections of a tune into notes, one after the other.
class ScoreReader {
public:
	ScoreReader(const Tune& tune, std::vector<std::string>& faults) : tune(tune), faults(faults), bar(tune.head.Number("bar", 8)) {}

	void Read(const Section& section) {
		chords = Split(section.chords, '|');
		for (const Track& track : section.tracks) {
			const std::vector<std::string> bars = Split(track.text, '|');
			if (bars.empty())
				continue;
			instrument = track.instrument;
			// A melody has to fill its section exactly, while picks and beats may be shorter and
			// repeat: with 2 bars in a section of 4, the third bar reads the first again.
			if (track.kind == Track::Kind::Line && int(bars.size()) != section.bars)
				Fault(std::to_string(bars.size()) + " bars");
			for (int i = 0; i < section.bars; i++) {
				barStart = start + float(i) * bar;
				at = 0;
				const std::vector<std::string> words = Words(bars[std::size_t(i) % bars.size()]).words;
				if (track.kind == Track::Kind::Line)
					ReadLine(words);
				else if (track.kind == Track::Kind::Pick)
					ReadPick(words, i);
				else
					ReadBeat(words);
				// Each reading method moves `at` by the time it used, so it should now equal the
				// bar. The tolerance allows for rounding when a bar is divided.
				if (std::abs(at - bar) > 0.01f)
					Fault("bar " + std::to_string(i + 1) + " has " + std::to_string(at) + " eighths");
			}
		}
		start += float(section.bars) * bar;
	}

	float start = 0;
	std::vector<Note> notes;

private:
	void ReadLine(const std::vector<std::string>& words) { // reads "D5:2 B4! . G4+B4": a note of 2 eighths, a loud one, a pause, two notes at once
		for (std::string word : words) {
			float length = 1, loudness = 1;
			// The length is cut off first, so that a mark before the colon, as in "D5!:2", is then
			// the last character.
			if (const std::size_t colon = word.find(':'); colon != word.npos) {
				length = std::strtof(word.c_str() + colon + 1, nullptr);
				word.resize(colon);
			}
			if (word.ends_with('!') || word.ends_with('?')) {
				loudness = word.back() == '!' ? 1.25f : 0.7f;
				word.pop_back();
			}
			if (word != ".")
				for (const std::string& name : Split(word, '+')) {
					if (NoteOf(name) < 0)
						Fault("what is the note " + name + "?");
					Add(length, loudness, NoteOf(name));
				}
			at += length;
		}
	}

	void ReadPick(const std::vector<std::string>& words, int index) { // 1 3 2 123: notes of the chord from below
		const float each = bar / float(words.size());
		for (const std::string& word : words) {
			if (const std::vector<int>* chord = word == "." ? nullptr : ChordAt(index)) {
				// Strummed strings are softer because several sound together, and whatever falls
				// on the start of the bar is a little louder.
				const float loudness = (word.size() > 1 ? 0.72f : 1) * (at == 0 ? 1.12f : 1);
				const float begin = at;
				for (const char digit : word)
					if (digit >= '1' && digit <= '9') {
						// Each string rings for three steps, into the following ones. Digits
						// beyond the chord wrap around: 5 in a chord of three notes gives 4 % 3 =
						// 1, its second note.
						Add(each * 3, loudness, (*chord)[std::size_t(digit - '1') % chord->size()]);
						at += 0.05f; // eighths between the strings of a strummed chord
					}
				// Takes back the strum's small delays, which would otherwise add up and make the
				// bar too long.
				at = begin;
			}
			at += each;
		}
	}

	void ReadBeat(const std::vector<std::string>& words) { // reads "X..x o": X is loud, x is softer, o is the softest, and a point is a pause
		std::string beats;
		for (const std::string& word : words)
			beats += word;
		for (const char beat : beats) {
			if (beat != '.')
				Add(1, beat == 'X' ? 1 : beat == 'x' ? 0.62f : 0.36f, 60);
			// The characters share the bar evenly: 16 of them in a bar of 8 eighths last half an
			// eighth each.
			at += bar / float(beats.size());
		}
	}

	const std::vector<int>* ChordAt(int index) {
		const std::vector<std::string> names = chords.empty() ? chords : Words(chords[std::size_t(index) % chords.size()]).words;
		// The chords of a bar share it evenly: with two names and a bar of 8, `at` = 4 gives 4 / 8
		// * 2 = 1, the second. The small addition keeps rounding from picking the chord before.
		const std::size_t place = std::size_t(at / bar * float(names.size()) + 0.001f);
		const std::string name = names.empty() ? "" : names[std::min(names.size() - 1, place)];
		const auto chord = tune.chords.find(name);
		if (chord != tune.chords.end() && !chord->second.empty())
			return &chord->second;
		Fault("no chord " + name);
		return nullptr;
	}

	void Add(float length, float loudness, int note) { notes.push_back({barStart + at, length, loudness, note, instrument}); }
	void Fault(const std::string& fault) { faults.push_back(tune.name + ", " + instrument + ": " + fault); }

	const Tune& tune;
	std::vector<std::string>& faults;
	const float bar;
	std::vector<std::string> chords; // one text for each bar
	std::string instrument;
	float barStart = 0, at = 0;
};

std::vector<Note> NotesOf(const Tune& tune, float& length, std::vector<std::string>& faults) {
	ScoreReader reader(tune, faults);
	for (const std::string& name : tune.form)
		if (const auto section = tune.sections.find(name); section != tune.sections.end())
			reader.Read(section->second);
		else
			faults.push_back(tune.name + ": no part " + name);
	length = reader.start;
	return reader.notes;
}

} // namespace synth
