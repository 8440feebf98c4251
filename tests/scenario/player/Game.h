#pragma once
#include "engine/Engine.h"

#include <functional>
#include <optional>
#include <stdexcept>

// A step that failed: what was expected, and what was found instead.
struct Failure : std::runtime_error {
	Failure(const std::string& expected, const std::string& found) : std::runtime_error(expected), found(found) {}
	std::string found;
};

// A fault of the game itself, such as lost money. Ends random play, which goes on after any other Failure.
struct Fault : Failure {
	using Failure::Failure;
};

// Runs the real game without a display. Time only passes in these functions, and faster than real time.
class Game {
public:
	static inline float frameTime = 0.04f; // seconds; set before the game begins
	static inline float tapSeconds = 0.08f; // how long a finger rests when it taps
	static constexpr float restSeconds = 0.08f; // how long the hands wait after each movement

	Game(EngineOptions options, const std::string& pictureFolder);

	void Run(float seconds = frameTime);
	// Runs until the condition is true. Returns false if it is still false after `seconds`.
	bool RunUntil(const std::function<bool()>& isTrue, float seconds);

	void Leave(float seconds); // another program comes to the front, and then the game again
	void Quit();               // as when the system ends the game, which saves then
	bool IsRunning() const { return bool(engine); }
	std::string TakePicture(const std::string& name); // returns the picture's path
	float Record(const std::string& name, float seconds); // saves what the player hears; returns its loudness in decibels

	std::function<void()> afterFrame;
	void Allow(const std::string& part) { allowed.push_back(part); } // errors whose text contains this don't fail the scenario

private:
	void Frame();

	std::optional<Engine> engine;
	const std::string pictureFolder;
	std::vector<std::string> allowed;
};
