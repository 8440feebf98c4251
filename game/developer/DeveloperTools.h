#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

#include <map>

class Image;
class Look;
class NavAgent;
class Rect;

// Helpers for whoever builds scenes: they act only where one is placed, and only when the configuration says that a
// developer plays.

// Shows the scene by day and by night, and moves a panel: A, S and D.
class EnvTesting : public Behaviour {
public:
	Ref<Rect> FIELD(testPanel);
	Ref<Look> FIELD(dayTime);
	Ref<Look> FIELD(nightTime);
	void OnEveryFrame() override;
	void ApplyDayTime();
	void ApplyNightTime();
	void SetPanel();
};

// Moves a hole like the tutorial's onto four widgets: A, S, D and F.
class Testing : public Behaviour {
public:
	float FIELD(moveSpeed) = 0;
	float FIELD(rotationSpeed) = 0;
	std::vector<Ref<Rect>> FIELD(positions);
	std::vector<SpriteName> FIELD(hallowImgs);
	Ref<Rect> FIELD(cutOutImg);
	Ref<SceneObject> FIELD(cutOutParent);
	void OnFirstFrame() override;
	void OnEveryFrame() override;
	void MoveCutOutToTarget(Ref<Rect> target, int hole);
	void OPERATION(BtnPressed)(std::string text);
};

// Sends its agent to the target: the space bar.
class TestAgent : public Behaviour {
public:
	Ref<SceneObject> FIELD(target);
	Ref<NavAgent> agent;
	void OnFirstFrame() override;
	void OnEveryFrame() override;
};

// Back to the menu at once: F1.
class BuildManager : public Behaviour {
public:
	Ref<SceneObject> FIELD(WebGLCanvas);
	Ref<SceneObject> FIELD(WarningPanel);
	void OnEveryFrame() override;
};

struct StringIntPair {
	std::string FIELD(key);
	int FIELD(value) = 0;
};

// A table that is filled from the scene.
class DictionaryExample : public Behaviour {
public:
	std::vector<StringIntPair> FIELD(pairsList);
	std::map<std::string, int> dictionary;
	void OnFirstFrame() override { InitializeDictionary(); }
	void InitializeDictionary();
};

class Screenshot_Demo : public Behaviour {
public:
	void OPERATION(TakeScreenshotExample)() {}
};
