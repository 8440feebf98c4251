#pragma once
#include "engine/audio/Filters.h"

namespace synth {

struct Turn;

// A sound as it is played: one channel, or two for music.
struct Clip {
	std::vector<Samples> channels;
	bool loops = false;
	float Seconds() const { return float(channels[0].size()) / sampleRate; }
};

// Makes clips from recipes; always the same ones, on any thread.
class Synthesiser {
public:
	explicit Synthesiser(const Book& book) : book(book) {}
	Clip Make(const std::string& name) const;

private:
	Clip MakeMusic(const Tune& tune) const;
	Samples Mix(const Recipe& recipe, Turn turn, std::uint32_t seed, int lap, int depth = 0) const;
	void Finish(Clip& clip, const Words& head, float loudness) const;

	const Book& book;
};

} // namespace synth
