#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

#include <map>

class Image;
class Look;
class NavAgent;
class Rect;

// Tools for people who build scenes. They only work in scenes that contain them, and with `developerTools` in the Configuration.

// Shows the scene by day (key A) or by night (S), and moves a panel (D).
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

// Moves a cut-out over one of four widgets (keys A, S, D and F), as the tutorial does when it darkens the rest of the screen.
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

// Sends its agent to the target (space bar).
class TestAgent : public Behaviour {
public:
	Ref<SceneObject> FIELD(target);
	Ref<NavAgent> agent;
	void OnFirstFrame() override;
	void OnEveryFrame() override;
};

// Returns to the menu (key F1).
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

// Example of a table that is filled from a list in content.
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
