/*
 * Owns the engine and advances it in steps of a fixed time, drawing only while a picture is taken.
 * Errors that the game logs on any thread wait in a shared list until Frame() collects them on the
 * caller's thread and throws the first that isn't allowed. Pauses, pictures and the end of the
 * game step the engine directly, so errors from then wait for the next Frame(), and afterFrame
 * isn't called.
 */
#include "Game.h"

#include "engine/audio/Filters.h"
#include "engine/audio/Sounds.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/render/Pictures.h"

#include <csignal>
#include <mutex>

constexpr float pictureDelay = 0.72f; // seconds; buttons finish their animations

static std::mutex lock; // the game also logs from background threads
static std::vector<std::string> errors;

Game::Game(EngineOptions options, const std::string& pictureFolder) : pictureFolder(pictureFolder) {
	// Set before the engine exists, so that errors during its start are caught too. It only stores
	// them, because an exception thrown here could end up in a background thread.
	SetLogListener([](LogLevel level, const std::string& text) {
		const std::lock_guard guard(lock);
		if (level == LogLevel::Error)
			errors.push_back(text);
	});
	options.isHidden = true;
	options.frameTime = frameTime;
	engine.emplace(options);
	World::Current().isDrawn = false;
	engine->Frame(); // the scene opens at the end of the first frame
	engine->Frame();
}

void Game::Frame() {
	if (!engine)
		throw Failure("a running game", "it was quit; say \"start\" first");
	if (!engine->Frame())
		throw Failure("a running game", "it ended by itself");
	// The swap keeps the lock short and empties the list, so each error is reported at most once.
	// If several came together, the first one not allowed is thrown and those after it are
	// dropped.
	std::vector<std::string> logged;
	{
		const std::lock_guard guard(lock);
		logged.swap(errors);
	}
	for (const std::string& error : logged)
		if (std::none_of(allowed.begin(), allowed.end(), [&](const std::string& part) { return error.find(part) != error.npos; }))
			throw Fault("a game without errors", error);
	if (afterFrame)
		afterFrame();
}

void Game::Run(float seconds) {
	// The half frame absorbs rounding: 0.08 seconds at 0.04 each are two frames, even if the sum
	// ends slightly below 0.08.
	for (float time = 0; time < seconds - frameTime / 2; time += frameTime)
		Frame();
}

bool Game::RunUntil(const std::function<bool()>& isTrue, float seconds) {
	// Asks before the first frame, so a condition that already holds takes no time, and once more
	// after the last frame.
	for (float time = 0; !isTrue(); time += frameTime) {
		if (time >= seconds)
			return false;
		Frame();
	}
	return true;
}

void Game::Leave(float seconds) {
	engine->Pause(true);
	for (float time = 0; time < seconds; time += 0.1f)
		engine->Frame(); // nothing moves meanwhile
	engine->Pause(false);
	Frame();
}

void Game::Quit() {
	// Relies on the engine to handle SIGTERM, which would otherwise end this whole program. The
	// engine then reports its end through Frame(), at the latest in the eleventh call.
	std::raise(SIGTERM);
	for (int i = 0; engine->Frame(); i++)
		if (i == 10)
			throw Failure("the game to end", "it went on");
	engine.reset();
}

std::string Game::TakePicture(const std::string& name) {
	const std::string path = pictureFolder + "/" + name + ".png";
	if (!engine)
		return "none: the game isn't running";
	for (float time = 0; time < pictureDelay - frameTime / 2; time += frameTime)
		engine->Frame();
	// Two frames are drawn, with DrawPicturesNow() between them, so that the saved frame can show
	// pictures which were not ready for the first.
	World::Current().isDrawn = true;
	engine->Frame();
	DrawPicturesNow();
	engine->Frame();
	World::Current().isDrawn = false;
	return engine->SavePicture(path) ? path : "none";
}

// Writes a WAV file: a header of four-byte numbers, then the samples.
static void WriteSound(const std::string& path, const std::vector<float>& samples) {
	const auto size = std::uint32_t(samples.size() * sizeof(float));
	constexpr std::uint32_t floats = 3, channels = 2, frame = channels * sizeof(float), bits = 32;
	const std::uint32_t rate = synth::sampleRate;
	// Some entries hold two 16-bit fields, the first in the low half, which needs a little-endian
	// machine. The header has 44 bytes; size + 36 is what follows its first 8, including the
	// samples.
	const std::uint32_t head[] = {0x46464952, size + 36, 0x45564157, 0x20746d66, 16, floats | channels << 16, rate, rate * frame, frame | bits << 16, 0x61746164, size};
	std::string bytes(reinterpret_cast<const char*>(head), sizeof head);
	bytes.append(reinterpret_cast<const char*>(samples.data()), size);
	WriteFile(path, bytes);
}

float Game::Record(const std::string& name, float seconds) {
	Sounds::All().StartRecording();
	Run(seconds);
	const std::vector<float> samples = Sounds::All().EndRecording();
	std::vector<synth::Samples> ears(2);
	// The samples of both ears alternate: a, b, c, d becomes a, c for one and b, d for the other.
	for (std::size_t i = 0; i < samples.size(); i += 2)
		for (std::size_t ear : {0, 1})
			ears[ear].push_back(samples[i + ear]);
	WriteSound(pictureFolder + "/" + name + ".wav", samples);
	return synth::LoudnessOf(ears, true);
}
