/*
 * Plays the steps of a scenario in a running game and stops at the first one that goes wrong. Play
 * walks through the list and handles "repeat", "end" and "start" itself; other steps go to Do,
 * which looks up a method by the first word. These methods take their words off the step from left
 * to right, then act through the hands or the game, or test a condition. ScriptFault is thrown for
 * a step that can't be understood and Failure for a game that doesn't do as expected; Play puts
 * the line in front of both.
 */
#include "Steps.h"

#include "BeachBooks.h"
#include "BeachHost.h"
#include "Books.h"
#include "Eyes.h"
#include "Files.h"
#include "ToyBooks.h"

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "game/gunshop/shop/GunShopManager.h"
#include "game/leisure/gym/GymManager.h"

#include <algorithm>
#include <cmath>

constexpr float usualLoudness = -20; // decibels, for all places
constexpr float patience = 10; // seconds that "wait for" waits without "within"

// The method for each first word. "repeat", "end" and "start" aren't here because they change
// which step comes next, which only Play can do, so Check has to name them separately. A new step
// needs its entry here, or Check refuses it.
const std::map<std::string, Player::Work> Player::verbs = {
	{"press", &Player::Press}, {"touch", &Player::Touch}, {"drag", &Player::Drag}, {"finger", &Player::Finger}, {"slide", &Player::Slide},
	{"push", &Player::Push}, {"walk", &Player::Walk}, {"look", &Player::Look}, {"follow", &Player::Follow}, {"tap", &Player::Tap}, {"serve", &Player::Serve}, {"play", &Player::PlayAtRandom}, {"run", &Player::RunTheBeach}, {"key", &Player::PressKey},
	{"write", &Player::Write}, {"wait", &Player::WaitFor}, {"expect", &Player::Expect}, {"picture", &Player::TakePicture}, {"record", &Player::Record},
	{"leave", &Player::Leave}, {"quit", &Player::Quit}, {"allow", &Player::Allow}, {"maybe", &Player::Maybe},
};

// The hands are built from the game, so the class has to declare game before hands: members are
// made in the order of their declaration.
Player::Player(EngineOptions options, const std::string& outputFolder, std::vector<Step> steps) : steps(std::move(steps)), books(outputFolder + "/books"), game(options, outputFolder), hands(game) {}

void Player::Check(const std::vector<Step>& steps) {
	int loops = 0;
	// Works on a copy, because taking words uses the step up and Play still needs it whole.
	for (Step step : steps) {
		loops += step.IsNext("repeat") ? 1 : step.IsNext("end") ? -1 : 0;
		// "maybe" only stands in front of another step, so the word behind it is the one to look
		// up.
		while (step.Take("maybe"))
			;
		const std::string verb = step.Text("a step");
		if (!verbs.contains(verb) && verb != "repeat" && verb != "end" && verb != "start")
			throw ScriptFault("line " + std::to_string(step.number) + ": there is no step \"" + verb + '"');
	}
	// This compares only the numbers of both words. An "end" that stands before its "repeat"
	// passes here and is refused by Play.
	if (loops != 0)
		throw ScriptFault("each \"repeat\" needs its \"end\"");
}

// ---- the order of steps

std::size_t Player::FindEnd(std::size_t repeat) const {
	// Counts the "repeat" at the start too. For repeat, repeat, end, end the depth goes 1, 2, 1,
	// 0, so the inner "end" is passed over and the last one returned.
	int depth = 0;
	for (std::size_t i = repeat; i < steps.size(); i++) {
		Step step = steps[i];
		depth += step.Take("repeat") ? 1 : step.Take("end") ? -1 : 0;
		if (depth == 0)
			return i;
	}
	// Without a matching "end" this index lies behind the last step, which ends the loop in Play.
	return steps.size();
}

int Player::Play(std::size_t from) {
	// begin is the index of the "repeat", and left counts the rounds to play after the present
	// one. The innermost loop is at the back of the list.
	struct Loop {
		std::size_t begin;
		int left;
	};
	std::vector<Loop> loops;
	for (std::size_t i = from; i < steps.size(); i++) {
		Step step = steps[i];
		// The clock is read only while the game runs; after "quit" the steps show 0:00.
		const int seconds = game.IsRunning() ? int(GameTime()) : 0;
		std::printf("%4d  %d:%02d  %s\n", step.number, seconds / 60, seconds % 60, step.line.c_str());
		// Written out at once, so that the last line names the step at work even if the process
		// dies in it.
		std::fflush(stdout);
		try {
			if (step.Take("repeat")) {
				const int times = int(step.Number("how often"));
				step.End();
				const std::size_t end = FindEnd(i);
				// The first round begins by simply going on, so "repeat 3" notes 2 more. With 0
				// rounds, i moves to the "end" and the for loop then steps over it.
				if (times > 0)
					loops.push_back({i, times - 1});
				else
					i = end;
			} else if (step.Take("end")) {
				if (loops.empty())
					throw ScriptFault("\"end\" without its \"repeat\"");
				// For "repeat 3", left is 2, 1 and 0 on the three visits: two jumps back, then the
				// loop is dropped. After a jump i++ leads to the step behind "repeat", so the
				// number isn't read again and no second entry is made.
				if (loops.back().left-- > 0)
					i = loops.back().begin;
				else
					loops.pop_back();
			} else if (step.Take("start")) {
				step.End();
				// The open loops are known only to this call. A new process gets nothing but the
				// index of a step, so it couldn't finish a loop.
				if (game.IsRunning() || !loops.empty())
					throw ScriptFault("\"start\" belongs after \"quit\", and not into a loop");
				return int(i) + 1;
			} else {
				Do(step);
			}
		} catch (const ScriptFault& fault) {
			throw ScriptFault("line " + std::to_string(step.number) + ": " + step.line + "\n      " + fault.what());
		} catch (const Failure& failure) {
			// The picture is taken here, while the Player and its game still exist, and its path
			// joins what was found.
			throw Failure("line " + std::to_string(step.number) + ": " + step.line + "\n      expected: " + failure.what(), failure.found + "\n      picture: " + game.TakePicture("failed"));
		}
	}
	return -1;
}

// Takes the step by value, so that the methods use up a copy and Play keeps its own for the
// messages. End comes last, when the method has taken the words it knows.
void Player::Do(Step step) {
	const std::string verb = step.Text("a step");
	(this->*verbs.at(verb))(step);
	step.End();
}

void Player::Maybe(Step& step) {
	// Leaves an empty step behind, because the Do that called this method still calls End on it.
	// The inner Do checks the rest by itself.
	const Step rest = std::exchange(step, Step());
	try {
		Do(rest);
	} catch (const Failure& failure) {
		// A failure is passed over only while the game goes on; if it no longer runs, the later
		// steps would have nothing to act on.
		if (!game.IsRunning())
			throw;
		std::printf("      not now: %s\n", failure.found.c_str());
	}
}

// ---- hands

static Vec2 ReadPoint(Step& step) { // in percent of the screen, from the upper left
	// Declarators are evaluated from left to right, so x gets the first number. As arguments of
	// one call, the two reads could happen in either order.
	const float x = step.Number("how far from the left, in percent"), y = step.Number("how far from above, in percent");
	// On a screen of 1280 x 720, "50 25" gives the point 640, 180.
	return ScreenSize() * Vec2{x / 100, y / 100};
}

void Player::Press(Step& step) {
	// The name is taken in a statement of its own, because both reads use up the same step and
	// arguments have no fixed order.
	const std::string control = step.Text("the name or the text of a control");
	hands.Press(control, step.Number("for", 0.0f));
}

void Player::Touch(Step& step) {
	const Vec2 point = ReadPoint(step);
	hands.Tap(point, step.Number("for", 0.0f));
}

void Player::Drag(Step& step) {
	float x;
	// A look ahead on a copy tells the two forms apart: if the first word reads as a number, two
	// points follow, else the names of two controls. A control with a number for a name can
	// therefore only be dragged by its place.
	Step ahead = step;
	if (!ReadText(ahead.Text("a control or a point"), x)) {
		const std::string control = step.Text("a control");
		if (!step.Take("to"))
			throw ScriptFault("here belongs \"to\"");
		return hands.DragControl(control, step.Text("a control"));
	}
	const Vec2 from = ReadPoint(step);
	if (!step.Take("to"))
		throw ScriptFault("here belongs \"to\"");
	const Vec2 to = ReadPoint(step);
	hands.Drag(from, to, step.Number("in", 0.5f));
}

void Player::Finger(Step& step) {
	const int finger = int(step.Number("a finger's number")) + 3; // the first three fingers belong to the other steps
	if (step.Take("down"))
		PressFinger(finger, ReadPoint(step));
	else if (step.Take("to"))
		MoveFinger(finger, ReadPoint(step));
	else if (step.Take("up"))
		LiftFinger(finger);
	else
		throw ScriptFault("here belongs \"down\", \"to\" or \"up\"");
	// Lets the game notice the change. The finger stays down after this step, so other steps can
	// happen between "down" and "up".
	game.Run(Game::restSeconds);
}

void Player::Slide(Step& step) {
	const std::string slider = step.Text("a slider");
	if (!step.Take("to"))
		throw ScriptFault("here belongs \"to\"");
	// The script counts in percent and the hands in parts of one: 75 becomes 0.75.
	hands.Slide(slider, step.Number("how far, in percent") / 100);
}

void Player::Push(Step& step) {
	static const std::map<std::string, Vec2> directions = {{"forward", {0, 1}}, {"back", {0, -1}}, {"left", {-1, 0}}, {"right", {1, 0}}};
	const auto direction = directions.find(step.Text("a direction"));
	if (direction == directions.end())
		throw ScriptFault("the joystick goes forward, back, left or right");
	hands.PushJoystick(direction->second, step.Number("for", 1.0f));
}

void Player::Walk(Step& step) {
	if (!step.Take("to"))
		throw ScriptFault("here belongs \"to\"");
	// As in Drag, a copy shows whether a name or the numbers x and z follow; the words are then
	// taken from the real step.
	Step ahead = step;
	const std::string name = ahead.Text("a thing or a place");
	float x;
	if (!ReadText(name, x)) {
		step.Text("a thing");
		return hands.WalkTo(name, step.Number("within", 1.4f));
	}
	x = step.Number("x");
	const float z = step.Number("z");
	// The place has a height of 0, and its two numbers as text serve as its name.
	hands.WalkTo(Vec3{x, 0, z}, step.Number("within", 0.4f), ToText(x) + " " + ToText(z));
}

void Player::Look(Step& step) {
	if (!step.Take("at"))
		throw ScriptFault("here belongs \"at\"");
	hands.LookAt(step.Text("a thing"));
}

void Player::Follow(Step& step) { hands.Follow(step.Text("a thing")); }

void Player::Tap(Step& step) { hands.TapThing(step.Text("a thing")); }

void Player::Serve(Step& step) { hands.Serve(step.Take("wrongly") && step.Take("first")); }

void Player::PlayAtRandom(Step& step) {
	if (!step.Take("at") || !step.Take("random"))
		throw ScriptFault("how? \"play at random for 600\"");
	const float seconds = step.Number("for", 60);
	// The three kinds of books share no base class, so a generic lambda serves them all. Open
	// compares with the totals of an earlier process, Check runs by way of the game's afterFrame,
	// and Close writes the totals down.
	const auto play = [&](auto kept) {
		kept.Open();
		game.afterFrame = [&] { kept.Check(); };
		hands.PlayAtRandom(seconds);
		game.afterFrame = nullptr;
		kept.Close();
	};
	// Hands::PlayAtRandom chooses its plans by the same tests in the same order. Change both
	// together, or the books won't fit the place that is played.
	if (GunShopManager::instance)
		play(ToyBooks(books));
	else if (GymManager::instance)
		play(BeachBooks(books));
	else
		play(Books(books));
}

void Player::RunTheBeach(Step& step) {
	if (!step.Take("the") || !step.Take("beach"))
		throw ScriptFault("run what? \"run the beach for 3600\"");
	BeachHost(game, hands).Play(step.Number("for", 3600));
}

void Player::PressKey(Step& step) {
	const std::string name = step.Text("a key");
	Key key;
	if (!ReadText(name, key))
		throw ScriptFault("there is no key " + name);
	HoldKey(key, true);
	// Even without "for" the key stays down for restSeconds, and it gets as long a rest after it
	// is let go.
	game.Run(std::max(Game::restSeconds, step.Number("for", 0.0f)));
	HoldKey(key, false);
	game.Run(Game::restSeconds);
}

void Player::Write(Step& step) {
	if (!game.RunUntil([] { return IsWriting(); }, 1))
		throw Failure("a field to write in", "none was pressed");
	WriteText(step.Text("a text") + "\n");
	game.Run(Game::restSeconds);
}

// ---- eyes

// Reads "160", "at least 100" or "at most 5". If nothing follows, any value will do.
static std::function<bool(const std::string&)> ReadComparison(Step& step) {
	if (step.Take("at")) {
		const bool isLeast = step.Take("least");
		if (!isLeast && !step.Take("most"))
			throw ScriptFault("here belongs \"least\" or \"most\"");
		const float limit = step.Number("a number");
		return [=](const std::string& text) {
			float value;
			return ReadText(text, value) && (isLeast ? value >= limit : value <= limit);
		};
	}
	// "within" is only looked at and not taken, because WaitFor reads it after the condition.
	if (step.IsOver() || step.IsNext("within"))
		return [](const std::string&) { return true; };
	const std::string wanted = step.Text("a value");
	return [=](const std::string& text) {
		double a, b;
		// Numbers are compared by value, so "160" fits "160.0". The difference has to stay below
		// 0.0001, whatever the size of the numbers; other texts must be the same.
		return text == wanted || (ReadText(text, a) && ReadText(wanted, b) && std::abs(a - b) < 1e-4);
	};
}

template<class Texts>
static std::string Join(const Texts& texts, const char* otherwise) {
	std::string all;
	for (const std::string& text : texts)
		all += (all.empty() ? "" : " | ") + text;
	// Also gives the substitute if there are texts but all of them are empty.
	return all.empty() ? otherwise : all;
}

// Returns two functions that are called later and perhaps often, so they keep copies of the words
// and look at the game anew each time.
Player::Condition Player::ReadBareCondition(Step& step) {
	if (step.Take("text")) {
		const std::string text = step.Text("a text");
		return {[=] { return IsTextVisible(text); }, [] { return Join(VisibleTexts(), "no text"); }};
	}
	if (step.Take("control")) {
		const std::string name = step.Text("a control");
		const bool isUsable = !step.Take("off");
		return {[=] {
			const std::vector<const Shown*> found = FindControls(name);
			// One fitting control is enough. If none has the name, both "control X" and "control X
			// off" are false, while "no control X" is true.
			return std::any_of(found.begin(), found.end(), [&](const Shown* control) { return IsUsable(*control) == isUsable; });
		}, NamesOfControls};
	}
	if (step.Take("event")) {
		const std::string name = step.Text("an event");
		const int times = int(step.Number("times", 1.0f));
		return {[=] { return CountEvents(name) >= times; }, [] { return Join(LastEvents(12), "no events"); }};
	}
	if (step.Take("thing")) {
		const std::string name = step.Text("a thing");
		// Without "nearer" the limit is so large that any thing in the scene will do.
		const float metres = step.Number("nearer", 1e9f);
		return {[=] {
			const Ref<SceneObject> thing = FindThing(name);
			return thing && DistanceTo(thing) <= metres;
		}, [=] {
			const Ref<SceneObject> thing = FindThing(name);
			return thing ? ToText(DistanceTo(thing)) + " m away" : std::string("there is no such thing");
		}};
	}
	if (step.Take("scene")) {
		const std::string name = step.Text("a scene");
		return {[=] { return SceneName() == name; }, [] { return SceneName(); }};
	}
	const bool isSaved = step.Take("saved");
	if (isSaved || step.Take("setting")) {
		const std::string path = step.Text("a path such as Player/playerCoin");
		const auto fits = ReadComparison(step);
		const auto read = [=] { return isSaved ? SavedValue(path) : Setting(path); };
		return {[=] {
			// A missing value never fits, even if no comparison follows, so "saved" with only a
			// path asks whether anything is there.
			const std::optional<std::string> value = read();
			return value && fits(*value);
		}, [=] { return read().value_or("nothing there"); }};
	}
	throw ScriptFault("here belongs text, control, event, thing, scene, saved or setting");
}

Player::Condition Player::ReadCondition(Step& step) {
	const bool isRefused = step.Take("no");
	Condition condition = ReadBareCondition(step);
	// The old function is copied into the new one, which would otherwise call itself. Only the
	// test is reversed: "no thing X nearer 5" holds if X is 8 m away, and also if there is no X.
	if (isRefused)
		condition.isTrue = [isTrue = condition.isTrue] { return !isTrue(); };
	return condition;
}

void Player::WaitFor(Step& step) {
	if (!step.Take("for"))
		return game.Run(step.Number("seconds, or \"for\""));
	const Condition condition = ReadCondition(step);
	const float seconds = step.Number("within", patience);
	// What is there instead is looked up only after the time has run out, so the message shows the
	// last state.
	if (!game.RunUntil(condition.isTrue, seconds))
		throw Failure("this within " + ToText(seconds) + " s", condition.find());
}

void Player::Expect(Step& step) {
	const Condition condition = ReadCondition(step);
	if (!condition.isTrue())
		throw Failure("this now", condition.find());
}

void Player::TakePicture(Step& step) {
	const std::string name = step.Text("a picture's name");
#ifdef __SANITIZE_ADDRESS__ // drawing is slow there, and check-game draws each map
	game.Run(0.8f); // as long as a picture takes
#else
	std::printf("      %s\n", game.TakePicture(name).c_str());
#endif
	// Comes after the picture, so that a text that is cut off can be seen in it. This is checked
	// in the build without pictures too.
	if (const std::string cut = CutText(); !cut.empty())
		throw Failure("to see every text whole", cut);
}

void Player::Record(Step& step) {
	const std::string name = step.Text("a recording's name");
	const float seconds = step.Number("for", 10);
#ifdef __SANITIZE_ADDRESS__ // making the music is slow there
	// Spends the same time as a recording, but judges no loudness.
	game.Run(seconds);
#else
	const float loudness = game.Record(name, seconds);
	std::printf("      %.1f dB\n", loudness);
	// From -23 to -17 dB passes; -24 dB fails.
	if (std::abs(loudness - usualLoudness) > 3)
		throw Failure("to hear " + ToText(usualLoudness) + " dB, or 3 more or less", ToText(loudness) + " dB");
#endif
}

// ---- the game as a whole

void Player::Leave(Step& step) {
	if (!step.Take("for"))
		throw ScriptFault("here belongs \"for\" and the seconds away");
	game.Leave(step.Number("seconds"));
}

void Player::Quit(Step&) { game.Quit(); }

void Player::Allow(Step& step) { game.Allow(step.Text("a part of the error")); }
