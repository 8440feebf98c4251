#pragma once
#include "engine/audio/Recipes.h"

#include <condition_variable>
#include <cstdint>
#include <deque>
#include <memory>
#include <mutex>
#include <thread>

// The samples of a sound; those of its channels alternate.
struct Recording {
	int channels = 1;
	std::vector<std::int16_t> samples;
	std::size_t Length() const { return samples.size() / std::size_t(channels); }
	float Seconds() const { return float(Length()) / synth::sampleRate; }
};

// Computes the sounds of content/sounds in the background, as soon as loaded content names them. Those that are to play now come first.
class SoundLibrary {
public:
	~SoundLibrary() { StopMaking(); }

	void Read(const std::string& folder); // reads the recipes of a folder once, and logs their faults
	bool Prepare(const std::string& name); // adds a sound to those to compute; returns false if there is no such sound

	void StartMaking();
	void StopMaking();

	std::shared_ptr<const Recording> Find(const std::string& name); // nullptr while it isn't ready; then it is computed next
	std::shared_ptr<const Recording> Make(const std::string& name); // computes it at once if it isn't ready

private:
	void Work();

	std::string folder;
	synth::Book book;
	std::vector<std::thread> threads;

	std::mutex lock; // guards all members below
	std::condition_variable change;
	std::map<std::string, std::shared_ptr<const Recording>> recordings; // nullptr until it is computed
	std::deque<std::string> waiting;
	bool isEnding = false;
};
