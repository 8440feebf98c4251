/*
 * Leads the player through a chain of places, one hint at a time, with an arrow and a message. The
 * saved currentIndex says which hint is next; showing and finishing both ignore other indexes.
 * Progress elsewhere in the game raises onProgress, which tries to show the current hint, and a
 * trigger at the place finishes it and tries the one after. InitializeEnvTutorial() has to run
 * first, since it loads the saved index and subscribes to onProgress.
 */
#include "game/progression/tutorial/EnvSpecificTutorial.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/SceneMarks.h"
#include "game/shell/app/GameController.h"
#include "game/shell/save/Saved.h"
#include "game/ui/LessonTargets.h"
#include "game/ui/UIController.h"

REGISTER(EnvSpecificSavable)
REGISTER(EnvSpecificTutorial)
REGISTER(EnvSpecificTutorialTrigger)

static constexpr double messageSeconds = 20; // how long the message of a hint is shown

void EnvSpecificTutorial::OnCreated() {
	instance = this;
}

void EnvSpecificTutorial::InitializeEnvTutorial() {
	savedData = Saved<EnvSpecificSavable>("_MapHints", this);
	GameController::instance->onProgress.Subscribe({this, &EnvSpecificTutorial::CheckEnvSpecificTutorial});
	isDataInitialized = true;
}

EnvSpecificTutorialReference* EnvSpecificTutorial::CurrentHint() {
	const int index = savedData->currentIndex;
	const bool isTime = index >= 0 && index < int(tutorialObjects.size()) && GameTutorialManager::instance->IsAreaTutorialComplete(lessonBefore);
	return isTime ? &tutorialObjects[std::size_t(index)] : nullptr;
}

static bool IsThere(const std::string& item) {
	Ref<SceneObject> found;
	for (const Ref<LessonTargets>& manager : Scene()->FindAllBelow<LessonTargets>())
		manager->FindLessonItem(item, {}, found);
	return bool(found);
}

void EnvSpecificTutorial::CheckEnvSpecificTutorial() {
	DisplaySpecificTutorial(savedData->currentIndex);
}

void EnvSpecificTutorial::DisplaySpecificTutorial(int index) {
	EnvSpecificTutorialReference* const hint = isDataInitialized && index == savedData->currentIndex ? CurrentHint() : nullptr;
	// A needed item that isn't there yet just delays the hint: the next onProgress tries again.
	if (!hint || hint->isActive || (!hint->neededItem.empty() && !IsThere(hint->neededItem)))
		return;
	hint->tutorialObjectRef->Activate();
	targetPointer->PutUnder(hint->tutorialObjectRef, KeepPose::UnderParent); // the place may move, as the trolley does
	targetPointer->SetLocalPosition({});
	targetPointer->Activate();
	UIController::instance->UpdateGameProgressText(true, hint->tutorialMsg);
	hint->isActive = true;
	CancelCalls(&EnvSpecificTutorial::HideMessage); // the message before may have come only seconds ago
	CallAfter(messageSeconds, &EnvSpecificTutorial::HideMessage);
}

// Ends the hint to the trolley as soon as the player pushes it.
void EnvSpecificTutorial::OnEveryFrame() {
	if (targetPointer->IsActive() && targetPointer->IsBelow(*GameController::instance->trolley))
		OnCompleteTutorial(savedData->currentIndex);
}

// Hides the message after a while, and leaves the arrow. Another text may already stand in its place.
void EnvSpecificTutorial::HideMessage() {
	const EnvSpecificTutorialReference* const hint = CurrentHint();
	if (hint && UIController::instance->areaProgressText->text == hint->tutorialMsg)
		UIController::instance->DisableProgressBar();
}

void EnvSpecificTutorial::OnCompleteTutorial(int index) {
	if (!isDataInitialized || index != savedData->currentIndex)
		return;
	// Taken before the index goes up, since CurrentHint() reads it and would return the next hint.
	const EnvSpecificTutorialReference* const hint = CurrentHint();
	// A hint that waits for an item can't be passed before it was shown, even if the player walks
	// through its place.
	if (const auto& passed = tutorialObjects.at(std::size_t(index)); !passed.neededItem.empty() && !passed.isActive)
		return;
	// The index also moves past a hint that was never shown: a player who reaches place 2 before
	// hint 2 appears goes straight on to hint 3. There is no arrow to take away then, hence the
	// return below.
	savedData->currentIndex++;
	if (!hint || !hint->isActive)
		return;
	hint->tutorialObjectRef->Deactivate();
	targetPointer->Deactivate();
	UIController::instance->DisableProgressBar();
}

void EnvSpecificTutorialTrigger::OnTriggerBegin(Ref<Collider> other) {
	const Ref<EnvSpecificTutorial> hints = EnvSpecificTutorial::instance;
	if (!IsPlayer(other->Object()) || !hints)
		return;
	hints->OnCompleteTutorial(envSpecificTutorialIndex);
	// If the call above refused to move on, the index is still the old one and this call does
	// nothing.
	hints->DisplaySpecificTutorial(envSpecificTutorialIndex + 1);
}
