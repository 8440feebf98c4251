/*
 * Turns the cleaning of one container, whose children are the pieces, into tutorial steps.
 * BusinessDirt asks MayBegin before it removes a piece, and calls OnRemove once that piece is
 * inactive, so the last piece already counts as gone.
 */
#include "game/business/grounds/CleaningLesson.h"

#include "engine/core/Register.h"
#include "engine/render/Effects.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/ui/UIController.h"

REGISTER(CleaningLesson)

void CleaningLesson::OnFirstFrame() {
	// With a look step, the outlines wait until OnLook has completed it.
	if (lookStep.empty())
		PointOut();
}

void CleaningLesson::PointOut() const {
	for (const Ref<SceneObject>& piece : Object()->Children())
		Highlight(piece, true);
}

bool CleaningLesson::MayBegin() const {
	if (before)
		for (const Ref<SceneObject>& piece : before->Children())
			if (piece->IsActive()) {
				Say(beforeText);
				return false;
			}
	return true;
}

void CleaningLesson::OnLook() const {
	const Ref<GameTutorialManager> tutorial = GameTutorialManager::instance;
	// Hovering calls this repeatedly; the completed step keeps the player from being stopped
	// again.
	if (lookStep.empty() || tutorial->IsAreaTutorialComplete(area, task, lookStep))
		return;
	Controlsmanager::instance->StopMovementAndRotation();
	tutorial->OnSubTaskComplete(task, lookStep, area);
	PointOut();
}

void CleaningLesson::OnRemove(int piece, bool isLast) const {
	const Ref<GameTutorialManager> tutorial = GameTutorialManager::instance;
	if (!pieceStep.empty())
		tutorial->OnSubTaskComplete(task, Format(pieceStep, piece), area);
	if (!isLast)
		return;
	tutorial->SetSubTaskToComplete(area, task, true);
	if (before) // this was the second container, so all is clean
		UIController::instance->EnablePlayerStoreBtnOnTrashRemove();
}
