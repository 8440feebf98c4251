#pragma once
#include "engine/audio/SoundLibrary.h"

#include <atomic>

// Adds up what plays. The sound device calls Mix on its own thread, the game all else.
class Mixer {
public:
	struct Tone {
		float left = 0, right = 0, pitch = 1;
		bool loops = false;
	};

	int Start(std::shared_ptr<const Recording> recording, double atSeconds, Tone tone); // the voice's number
	void Steer(int voice, Tone tone); // glides there, so that nothing clicks
	void Stop(int voice);
	void Fade(bool isOut); // all of it, or back in
	void Mix(float* samples, int count); // left and right in turn

private:
	struct Voice {
		std::shared_ptr<const Recording> recording;
		bool isEnding = false;
		double at = 0; // in samples of the recording
		Tone tone, target;
	};
	bool Add(Voice& voice, float* samples, int count); // false when it is over

	std::mutex lock;
	std::map<int, Voice> voices;
	int lastVoice = 0;
	std::atomic<bool> isFadingOut = false;
	float loudness = 1;
};
