#pragma once
#include "engine/audio/Filters.h"

namespace synth {

struct Variation;

// The samples of a sound: one channel, or two for music.
struct Clip {
	std::vector<Samples> channels;
	bool loops = false;
	float Seconds() const { return float(channels[0].size()) / sampleRate; }
};

// Computes clips from recipes. A recipe always gives the same clip. Several threads may call it at once.
class Synthesiser {
public:
	explicit Synthesiser(const Book& book) : book(book) {}
	Clip Make(const std::string& name) const;

private:
	Clip MakeMusic(const Tune& tune) const;
	Samples Mix(const Recipe& recipe, Variation variation, std::uint32_t seed, int lap, int depth = 0) const;
	void Finish(Clip& clip, const Words& head, float loudness) const;

	const Book& book;
};

} // namespace synth
