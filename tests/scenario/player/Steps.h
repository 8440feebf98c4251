#pragma once
#include "Hands.h"
#include "Script.h"

#include <map>

// Plays the steps of a scenario. README.md lists them.
class Player {
public:
	static void Check(const std::vector<Step>& steps); // call before the game begins; throws for an unknown step

	Player(EngineOptions options, const std::string& outputFolder, std::vector<Step> steps);

	// Plays from this step on. Returns the step after "start", where a new process has to go on, or -1 at the end.
	int Play(std::size_t from);

private:
	using Work = void (Player::*)(Step&);
	struct Condition {
		std::function<bool()> isTrue;
		std::function<std::string()> find; // describes what is there instead
	};

	void Do(Step step);
	Condition ReadCondition(Step& step);
	Condition ReadBareCondition(Step& step);

	void Press(Step& step);
	void Touch(Step& step);
	void Drag(Step& step);
	void Finger(Step& step);
	void Slide(Step& step);
	void Push(Step& step);
	void Walk(Step& step);
	void Look(Step& step);
	void Follow(Step& step);
	void Tap(Step& step);
	void Serve(Step& step);
	void PlayAtRandom(Step& step);
	void RunTheBeach(Step& step);
	void PressKey(Step& step);
	void Write(Step& step);
	void WaitFor(Step& step);
	void Expect(Step& step);
	void TakePicture(Step& step);
	void Record(Step& step);
	void Leave(Step& step);
	void Quit(Step& step);
	void Allow(Step& step);
	void Maybe(Step& step);

	std::size_t FindEnd(std::size_t repeat) const; // returns the "end" of a loop

	static const std::map<std::string, Work> verbs;
	const std::vector<Step> steps;
	const std::string books; // file in which Books keeps its totals over a restart
	Game game;
	Hands hands;
};
