#pragma once
#include "engine/core/Colour.h"
#include "engine/core/Record.h"
#include "engine/core/Tween.h"

class Rect;
class SceneObject;

// How a widget moves, as content/Motions.json describes it. Each value goes from its first to its second in
// `seconds` of real time; what a motion doesn't name is as the screen has it.
enum class MotionLoop { No, Back, Again };

struct Motion {
	float FIELD(seconds) = 0;
	float FIELD(delay) = 0;
	Ease FIELD(ease) = Ease::Linear;
	MotionLoop FIELD(loop) = MotionLoop::No;
	int FIELD(swings) = 0; // to and fro on its way

	std::vector<float> FIELD(scale);
	std::vector<float> FIELD(turn);
	std::vector<Vec2> FIELD(offset);
	std::vector<float> FIELD(along); // upwards as the widget is turned
	std::vector<float> FIELD(opacity);
	float FIELD(opacitySeconds) = 0; // when it fades faster than it moves
	std::vector<float> FIELD(fill);  // of its image

	std::string FIELD(child); // only this child moves: its name or number
	bool FIELD(shows) = false; // the child, at the beginning
	bool FIELD(hides) = false; // the child, at the end
};

const Motion* FindMotion(const std::string& name); // none: nullptr

// The motion that a widget is in.
class MotionPlayer {
public:
	void Play(Ref<SceneObject> object, const Motion* newMotion); // none: it stands as the screen has it
	void Move(float seconds);
	void GoToEnd();
	bool IsOver() const;

private:
	void Show();

	Ref<SceneObject> moved;
	const Motion* motion = nullptr;
	float time = 0;
	bool isDone = false; // its end is shown
};
