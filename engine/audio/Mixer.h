#pragma once
#include "engine/audio/SoundLibrary.h"

#include <atomic>

// Adds up all sounds that play. The sound device calls Mix() on its own thread, the game calls the other functions.
class Mixer {
public:
	struct Tone {
		float left = 0, right = 0, pitch = 1;
		bool loops = false;
	};

	// Returns the voice's number. A loop fades in, and each sound that is stopped fades out.
	int Start(std::shared_ptr<const Recording> recording, double atSeconds, Tone tone, float fadeSeconds = 0);
	void Steer(int voice, Tone tone); // changes volume and pitch gradually, so that nothing clicks
	void Stop(int voice);
	void Fade(bool isOut); // fades all sounds out or back in
	void Mix(float* samples, int count); // writes `count` pairs of left and right

private:
	struct Voice {
		std::shared_ptr<const Recording> recording;
		bool isEnding = false;
		double at = 0; // in samples of the recording
		Tone tone, target;
		float fade = 1, fadeStep = 0; // a factor for the volume, and its change with each sample
	};
	bool Add(Voice& voice, float* samples, int count); // false when it is over

	std::mutex lock;
	std::map<int, Voice> voices;
	int lastVoice = 0;
	std::atomic<bool> isFadingOut = false;
	float loudness = 1;
};
