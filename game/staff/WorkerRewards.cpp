/*
 * Translates the texts of goals and rewards into department numbers, and passes them to
 * EmployeeManager for counting, naming or hiring permanent workers.
 */
#include "game/staff/WorkerRewards.h"

#include "engine/core/Register.h"
#include "game/catalogue/ItemKey.h"
#include "game/staff/EmployeeManager.h"

REGISTER(WorkerRewards)

static int NumberOf(const std::string& department) {
	// "3" gives 3; a text that can't be read as a number gives -1.
	int number = -1;
	return ReadText(department, number) ? number : -1;
}

int WorkerRewards::CountDone(const std::string& task) const {
	const std::vector<std::string> words = WordsOf(task);
	// Tests the word count first, since words[1] is read later. A task that isn't about workers
	// gives -1, which differs from a count of 0.
	return words.size() > 1 && words[0].find("Hr") != std::string::npos ? EmployeeManager::instance->GetDeptEmployeesCount(NumberOf(words[1])) : -1;
}

std::string WorkerRewards::NameOf(const std::string& department) const {
	const Shared<EmployeeData> worker = EmployeeManager::instance->GetPermanentHiringEmployeeData(NumberOf(department));
	return worker ? worker->Name() : "";
}

bool WorkerRewards::Give(const std::string& department) {
	// Asks first, so that false means that nobody was hired.
	if (!EmployeeManager::instance->CanPurchaseEmployee(NumberOf(department)))
		return false;
	EmployeeManager::instance->SpawnPermanentEmployee(NumberOf(department));
	return true;
}
