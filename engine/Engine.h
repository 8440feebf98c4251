#pragma once
#include <string>

struct EngineOptions {
	std::string title = "Game";
	std::string contentFolder = "content";
	std::string dataFolder;   // empty: the user's own
	std::string scene;        // to begin with
	int width = 1280;
	int height = 720;
	bool isHidden = false;    // draws without a window
	float frameTime = 0;      // more than 0: every frame takes this much game time, however long it really took
	double seconds = 0;       // more than 0: ends by itself after so much time of the frames, also while the game's time stands still
	std::string picture;      // written before the end
	unsigned long long seed = 0; // 0: by chance
};

// The running program: window, scene world and everything that takes its turn in a frame.
class Engine {
public:
	explicit Engine(const EngineOptions& options);
	~Engine();
	Engine(const Engine&) = delete;

	bool Frame(); // false when the game is over
	void Run();   // to the end
	void Pause(bool paused); // as if the player left for a while, or came back; nothing moves in between
	bool SavePicture(const std::string& path); // of the last frame, as PNG

	static void Explain(const std::string& title, const std::string& text); // in a window of its own, for whoever sees no terminal

private:
	struct Parts;
	Parts* parts;
};
