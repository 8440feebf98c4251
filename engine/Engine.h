#pragma once
#include <string>

struct EngineOptions {
	std::string title = "Game";
	std::string contentFolder = "content";
	std::string dataFolder;   // "": the user's own
	std::string scene;        // the first scene
	int width = 1280;
	int height = 720;
	bool isHidden = false;    // draws without a window
	float frameTime = 0;      // seconds of game time in each frame, however long it really took; 0: the real time
	double seconds = 0;       // the program ends once its frames add up to this time; 0: never
	std::string picture;      // a file to which the last frame is saved; "": none
	unsigned long long seed = 0; // of the random numbers; 0: a different one each time
};

// The running program: its window, the world with the scene, and all rooms of the engine.
class Engine {
public:
	explicit Engine(const EngineOptions& options);
	~Engine();
	Engine(const Engine&) = delete;

	bool Frame(); // returns false when the game is over
	void Run();   // runs frames until the game is over
	void Pause(bool paused); // acts as if the player left the program, or came back
	void Save(); // call it when the game ends; also saves a name that the player is still typing
	bool SavePicture(const std::string& path); // saves the last frame as a PNG file

	static void Explain(const std::string& title, const std::string& text); // shows a text in a window, for players who see no terminal

private:
	struct Parts;
	Parts* parts;
};
