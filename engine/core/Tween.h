#pragma once
#include "engine/core/Action.h"
#include "engine/core/Colour.h"
#include "engine/core/Pose.h"

class SceneObject;

enum class Ease {
	Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic,
	InBack, OutBack, InOutBack, InElastic, OutElastic, OutBounce
};
float Eased(Ease ease, float t); // 0..1 becomes 0..1; some curves go beyond in between

// Changes a value over some time, in each frame after the per-frame calls. It ends with its object. This
// handle isn't needed to keep it running.
//
//     MoveLocal(item, {0, 0, 0}, 0.3f).With(Ease::OutBack).Then({this, &Crate::OnEggInSlot});
class Tween {
public:
	Tween() = default;
	Tween With(Ease ease) const;
	Tween After(float seconds) const;              // starts later
	Tween Loop(int times, bool backAndForth) const; // each way counts as one time; -1: for ever
	Tween InRealTime() const;                      // also while the game's time stands still
	Tween Then(Action<> whenDone) const;           // not called when it is stopped or its object ends
	bool IsRunning() const;
	void Stop() const; // leaves the value as it is now

private:
	friend class Tweens;
	explicit Tween(unsigned long long id) : id(id) {}
	unsigned long long id = 0;
};

Tween MoveTo(Ref<SceneObject> object, Vec3 position, float seconds);
Tween MoveLocal(Ref<SceneObject> object, Vec3 position, float seconds);
Tween TurnTo(Ref<SceneObject> object, Quat rotation, float seconds);
Tween BringTo(Ref<SceneObject> object, Pose place, float seconds); // moves and turns it, but keeps its size
Tween TurnLocal(Ref<SceneObject> object, Quat rotation, float seconds);
Tween ScaleTo(Ref<SceneObject> object, Vec3 scale, float seconds);
// Changes any other number: calls `set` with it in each frame.
Tween Change(Ref<SceneObject> object, float from, float to, float seconds, Action<float> set);
void StopTweens(Ref<SceneObject> object);
void StopTweens(); // all
