#pragma once
#include "engine/core/Record.h"

// The progress of the lessons, saved under "TutorialData".
struct TutorialSavableArea : Record {
	std::string FIELD(areaId);
	bool FIELD(isTutorialCompleted) = false;
	bool FIELD(canShowAreaTutorial) = false;
	std::vector<std::string> FIELD(taskIds); // ids of the finished tasks
};

struct TutorialSavable : Record {
	int FIELD(tutorialBuildIndex) = 1;
	bool FIELD(seesAds) = false; // the lessons have opened ads
	std::vector<Shared<TutorialSavableArea>> FIELD(areas);
};

// Lessons that count on every map, saved under "SharedTutorial".
struct SharedSavableAreas : Record {
	std::string FIELD(areaId);
	bool FIELD(isCompleted) = false;
	std::vector<std::string> FIELD(sharedTasks);
};

struct SharedTutorialSavable : Record {
	std::vector<Shared<SharedSavableAreas>> FIELD(areas);
};
