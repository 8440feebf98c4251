#pragma once
#include "engine/Engine.h"

#include <functional>
#include <optional>
#include <stdexcept>

// What should have been, and what was there instead.
struct Failure : std::runtime_error {
	Failure(const std::string& expected, const std::string& found) : std::runtime_error(expected), found(found) {}
	std::string found;
};

// The game is to blame, however it was played.
struct Fault : Failure {
	using Failure::Failure;
};

// The real game, without a display. Time passes only here, and faster than outside.
class Game {
public:
	static constexpr float frameTime = 0.04f;

	Game(EngineOptions options, const std::string& pictureFolder);

	void Run(float seconds = frameTime);
	// Runs until the test holds; false when it still doesn't after so many seconds.
	bool RunUntil(const std::function<bool()>& isTrue, float seconds);

	void Leave(float seconds); // for another program, and back
	void Quit();               // as the system asks for it; the game saves
	bool IsRunning() const { return bool(engine); }
	std::string TakePicture(const std::string& name); // its path
	float Record(const std::string& name, float seconds); // what the player hears; its loudness in decibels

	std::function<void()> afterFrame;
	void Allow(const std::string& part) { allowed.push_back(part); } // of a logged error

private:
	void Frame();

	std::optional<Engine> engine;
	const std::string pictureFolder;
	std::vector<std::string> allowed;
};
