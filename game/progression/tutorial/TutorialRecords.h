#pragma once
#include "engine/core/Record.h"

struct TutorialSavableArea : Record {
	std::string FIELD(areaId);
	bool FIELD(isTutorialCompleted) = false;
	bool FIELD(canShowAreaTutorial) = false;
	std::vector<std::string> FIELD(taskIds); // ids of the finished tasks
};

// The progress of the lessons, saved under "TutorialData".
struct TutorialSavable : Record {
	int FIELD(tutorialBuildIndex) = 1;
	bool FIELD(seesAds) = false; // the lessons already allow ads
	std::vector<Shared<TutorialSavableArea>> FIELD(areas);
};

struct SharedSavableAreas : Record {
	std::string FIELD(areaId);
	bool FIELD(isCompleted) = false;
	std::vector<std::string> FIELD(sharedTasks);
};

// Lessons that count on every map, saved under "SharedTutorial".
struct SharedTutorialSavable : Record {
	std::vector<Shared<SharedSavableAreas>> FIELD(areas);
};
