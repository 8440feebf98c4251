#pragma once
#include "engine/audio/Recipes.h"

#include <condition_variable>
#include <cstdint>
#include <deque>
#include <memory>
#include <mutex>
#include <thread>

// A sound ready to be played, with its channels side by side.
struct Recording {
	int channels = 1;
	std::vector<std::int16_t> samples;
	std::size_t Length() const { return samples.size() / std::size_t(channels); }
	float Seconds() const { return float(Length()) / synth::sampleRate; }
};

// All sounds of content/sounds. Those that loaded content names are made in the background, wanted ones first.
class SoundLibrary {
public:
	~SoundLibrary() { StopMaking(); }

	void Read(const std::string& folder); // once; faults are logged
	bool Prepare(const std::string& name); // has it made, unless there is none

	void StartMaking();
	void StopMaking();

	std::shared_ptr<const Recording> Find(const std::string& name); // none while it isn't ready
	std::shared_ptr<const Recording> Make(const std::string& name); // here and now, unless it's ready

private:
	void Work();

	std::string folder;
	synth::Book book;
	std::vector<std::thread> threads;

	std::mutex lock; // over all below
	std::condition_variable change;
	std::map<std::string, std::shared_ptr<const Recording>> recordings; // none while it is being made
	std::deque<std::string> waiting;
	bool isEnding = false;
};
