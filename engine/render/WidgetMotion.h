#pragma once
#include "engine/core/Colour.h"
#include "engine/core/Record.h"
#include "engine/core/Tween.h"

class Rect;
class SceneObject;

enum class MotionLoop { No, Back, Again };

// The motion of a widget, as content/Motions.json describes it. Each value goes from its first to its second number within `seconds` of
// real time. Values that aren't named stay as the screen sets them.
struct Motion {
	float FIELD(seconds) = 0;
	float FIELD(delay) = 0;
	Ease FIELD(ease) = Ease::Linear;
	MotionLoop FIELD(loop) = MotionLoop::No;
	int FIELD(swings) = 0; // how often it swings beyond its end and back

	std::vector<float> FIELD(scale);
	std::vector<float> FIELD(turn);
	std::vector<Vec2> FIELD(offset);
	std::vector<float> FIELD(along); // moves the widget towards its own top, also when the widget is turned
	std::vector<float> FIELD(opacity);
	float FIELD(opacitySeconds) = 0; // seconds of the fade; 0: as long as the motion
	std::vector<float> FIELD(fill);  // fill of the widget's Image

	std::string FIELD(child); // name or number of a child; only this child moves
	bool FIELD(shows) = false; // activates the moving widget when the motion starts
	bool FIELD(hides) = false; // deactivates the moving widget when the motion ends
};

const Motion* FindMotion(const std::string& name); // nullptr: there is none

// Plays the motion of one widget.
class MotionPlayer {
public:
	void Play(Ref<SceneObject> object, const Motion* newMotion); // nullptr: the widget stays as the screen sets it
	void Move(float seconds);
	void GoToEnd();
	bool IsOver() const;

private:
	void Show();

	Ref<SceneObject> moved;
	const Motion* motion = nullptr;
	float time = 0;
	bool isDone = false; // the widget shows the end of the motion
};
