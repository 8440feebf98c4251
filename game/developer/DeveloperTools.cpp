/*
 * Reacts to keys in scenes made for testing: switches day and night, moves a cut-out over widgets,
 * sends an agent off and goes to the menu. The keys are read through IsPressed, which ignores them
 * unless the configuration turns developer tools on; the methods that they call don't check this
 * again. DictionaryExample needs no key and fills its table on the first frame.
 */
#include "game/developer/DeveloperTools.h"

#include "engine/core/Register.h"
#include "engine/input/Input.h"
#include "engine/navigation/NavAgent.h"
#include "engine/render/Look.h"
#include "engine/ui/Widgets.h"
#include "game/shell/Configuration.h"
#include "game/shell/app/GameManager.h"

REGISTER(EnvTesting)
REGISTER(Testing)
REGISTER(TestAgent)
REGISTER(BuildManager)
REGISTER(DictionaryExample)
REGISTER(Screenshot_Demo)

static constexpr Vec2 panelPlace{0, -80};

static bool IsPressed(Key key) {
	return GameConfiguration().developerTools && WasPressed(key);
}

// ---- day and night

void EnvTesting::OnEveryFrame() {
	// These are separate checks, not a chain: if the day and night keys go down in the same frame,
	// both run and night stays.
	if (IsPressed(Key::Left))
		ApplyDayTime();
	if (IsPressed(Key::Back))
		ApplyNightTime();
	if (IsPressed(Key::Right))
		SetPanel();
}

void EnvTesting::ApplyDayTime() {
	nightTime->Disable();
	dayTime->Enable();
}

void EnvTesting::ApplyNightTime() {
	dayTime->Disable();
	nightTime->Enable();
}

void EnvTesting::SetPanel() {
	testPanel->offset = panelPlace;
}

// ---- moving a cut-out over a widget

void Testing::OnFirstFrame() {
	if (GameConfiguration().developerTools)
		LogInfo("================================{0}", Object()->ChildCount());
}

void Testing::OnEveryFrame() {
	static constexpr Key keys[] = {Key::Left, Key::Back, Key::Right, Key::Open};
	// A key's place in the list picks the widget, so Key::Right moves the cut-out to positions[2].
	// Only Key::Open makes the comparison true, which becomes picture 1; the others use picture 0.
	// Content must therefore supply four positions and two pictures, or at() throws.
	for (std::size_t i = 0; i < std::size(keys); i++)
		if (IsPressed(keys[i]))
			MoveCutOutToTarget(positions.at(i), keys[i] == Key::Open);
}

void Testing::MoveCutOutToTarget(Ref<Rect> target, int hole) {
	const Ref<SceneObject> cutOut = cutOutImg->Object();
	// Anchors and offset are relative to the parent, so the cut-out joins the target's parent
	// before it copies them. ArrangeNow has to run before it moves back under its own parent.
	cutOut->PutUnder(target->Object()->Parent(), KeepPose::UnderParent);
	cutOutImg->pivot = target->pivot;
	cutOutImg->anchorMin = target->anchorMin;
	cutOutImg->anchorMax = target->anchorMax;
	cutOutImg->size = target->size;
	cutOutImg->offset = target->offset;
	cutOutImg->ArrangeNow();
	cutOut->Find<Image>()->Show(hallowImgs.at(std::size_t(hole)));
	cutOut->SetLocalScale(target->Object()->LocalScale());
	cutOut->PutUnder(cutOutParent);
	cutOut->SetOrder(0);
}

void Testing::BtnPressed(std::string text) {
	LogInfo("{0}", text);
}

// ---- a test walk, the way to the menu, an example table

void TestAgent::OnFirstFrame() {
	agent = Find<NavAgent>();
}

void TestAgent::OnEveryFrame() {
	if (IsPressed(Key::Jump))
		agent->GoTo(target->Position());
}

void BuildManager::OnEveryFrame() {
	if (IsPressed(Key::Developer))
		GoToScene(GameManager::instance->menuScene);
}

void DictionaryExample::InitializeDictionary() {
	dictionary.clear();
	// For a key that occurs twice, emplace keeps the first value: ("a", 1) and ("a", 2) leave 1.
	for (const StringIntPair& pair : pairsList)
		dictionary.emplace(pair.key, pair.value);
	if (const auto example = dictionary.find("exampleKey"); example != dictionary.end())
		LogError("Value for 'exampleKey': {0}", example->second);
}
