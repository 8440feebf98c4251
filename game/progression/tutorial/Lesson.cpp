/*
 * Forwards questions and reports about a lesson to GameTutorialManager, looking up the instance on
 * each call.
 */
#include "game/progression/tutorial/Lesson.h"

#include "game/progression/tutorial/GameTutorialManager.h"

bool Lesson::IsDone(const std::string& step) const {
	const Ref<GameTutorialManager> lessons = GameTutorialManager::instance;
	// Without a task, the whole area must be complete; an empty step is passed on as it is, with
	// the task.
	return !lessons || (task.empty() ? lessons->IsAreaTutorialComplete(area) : lessons->IsAreaTutorialComplete(area, task, step));
}

bool Lesson::IsShown() const {
	const Ref<GameTutorialManager> lessons = GameTutorialManager::instance;
	return lessons && lessons->IsShown(area, task);
}

void Lesson::Teach(const std::string& step) const { IfThere(GameTutorialManager::instance)->OnSubTaskComplete(task, step, area); }
void Lesson::BeginAnew() const { IfThere(GameTutorialManager::instance)->BeginTaskAnew(area, task); }
void Lesson::Complete() const { IfThere(GameTutorialManager::instance)->SetSubTaskToComplete(area, task, true); }
