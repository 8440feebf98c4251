/*
 * Mixes all playing voices into one stereo buffer. Start(), Steer() and Stop() change the map of
 * voices under the lock, and Mix() holds the same lock while Add() sums up each voice, so a change
 * takes effect between two buffers. After that, Mix() compresses the sum and applies the overall
 * fade without the lock, since only the atomic isFadingOut is shared there.
 */
#include "engine/audio/Mixer.h"

#include <algorithm>
#include <cmath>

constexpr float glide = 0.004f; // with each sample, volume and pitch move by this share towards their new values; this takes about 10 ms
constexpr float shortestFade = 0.01f; // seconds; a shorter one clicks

int Mixer::Start(std::shared_ptr<const Recording> recording, double atSeconds, Tone tone, float fadeSeconds) {
	const double length = double(recording->Length()), at = atSeconds * synth::sampleRate;
	const std::lock_guard guard(lock);
	// Numbers begin at 1, so a caller can keep 0 for "no voice": Stop(0) finds nothing and does
	// nothing.
	Voice& voice = voices[++lastVoice];
	voice.at = tone.loops ? std::fmod(at, length) : at;
	voice.recording = std::move(recording);
	voice.tone = voice.target = tone;
	voice.fade = tone.loops ? 0 : 1; // a loop can begin in the middle of a wave
	// The shortest fade, 0.01 s at 44100 samples a second, takes 441 samples, so each changes the
	// factor by 1/441.
	voice.fadeStep = 1 / (std::max(fadeSeconds, shortestFade) * synth::sampleRate);
	return lastVoice;
}

void Mixer::Steer(int number, Tone tone) {
	const std::lock_guard guard(lock);
	if (const auto voice = voices.find(number); voice != voices.end())
		voice->second.target = tone;
}

void Mixer::Stop(int number) {
	const std::lock_guard guard(lock);
	if (const auto voice = voices.find(number); voice != voices.end())
		voice->second.isEnding = true;
}

void Mixer::Fade(bool isOut) { isFadingOut = isOut; }

void Mixer::Mix(float* samples, int count) {
	std::fill_n(samples, count * 2, 0.f);
	{
		const std::lock_guard guard(lock);
		for (auto voice = voices.begin(); voice != voices.end();)
			voice = Add(voice->second, samples, count) ? std::next(voice) : voices.erase(voice);
	}
	for (int i = 0; i < count * 2; i++) {
		// A size of 1 becomes 0.8 + 0.2 * tanh(1), about 0.95, and even a huge sum stays within 1.
		if (const float size = std::abs(samples[i]); size > 0.8f) // many sounds at once are compressed, not cut off
			samples[i] = std::copysign(0.8f + 0.2f * std::tanh((size - 0.8f) / 0.2f), samples[i]);
		loudness += ((isFadingOut ? 0.f : 1.f) - loudness) * glide / 2; // half, since left and right are two steps
		samples[i] *= loudness;
	}
}

bool Mixer::Add(Voice& voice, float* samples, int count) {
	const Recording& recording = *voice.recording;
	const std::size_t length = recording.Length(), channels = std::size_t(recording.channels);
	Tone& tone = voice.tone;
	for (int i = 0; i < count; i++) {
		std::size_t index = std::size_t(voice.at);
		if (index >= length) {
			if (!voice.target.loops)
				return false;
			// Subtracting the length keeps the fraction, so a loop goes on smoothly. The remainder
			// below covers a pitch step longer than the recording.
			voice.at -= double(length);
			index = std::size_t(voice.at) % length;
		}
		const float share = float(voice.at - std::floor(voice.at));
		// After its last sample a loop blends into its first; other sounds hold the last one.
		const std::size_t next = index + 1 < length ? index + 1 : voice.target.loops ? 0 : index;
		const auto sample = [&](std::size_t channel) {
			const float here = recording.samples[index * channels + channel], after = recording.samples[next * channels + channel];
			return (here + (after - here) * share) / 32768;
		};
		samples[i * 2] += sample(0) * tone.left * voice.fade;
		// With one channel this is channel 0 again, so both ears get the same samples.
		samples[i * 2 + 1] += sample(channels - 1) * tone.right * voice.fade;
		voice.fade = std::clamp(voice.fade + (voice.isEnding ? -voice.fadeStep : voice.fadeStep), 0.f, 1.f);
		tone.left += (voice.target.left - tone.left) * glide;
		tone.right += (voice.target.right - tone.right) * glide;
		tone.pitch += (voice.target.pitch - tone.pitch) * glide;
		voice.at += tone.pitch;
	}
	// A stopped voice stays in the map until its fade has reached 0.
	return !voice.isEnding || voice.fade > 0;
}
