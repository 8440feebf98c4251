#pragma once
#include "engine/core/Record.h"

// One milking station of a milk pen.
struct MilkingStationSaveData : Record {
	int FIELD(stationId) = 0;
	bool FIELD(isUnlocked) = false;
	int FIELD(rvWatched) = 0; // ads watched so far to unlock it
};

// A pen that the player has bought, or for which ads were watched.
struct PenZoneSaveData : Record {
	int FIELD(penId) = 0;
	bool FIELD(isUnlocked) = false;
	bool FIELD(isDustbinTrashCleaned) = false;
	int FIELD(removedTrash) = 0;
	int FIELD(rvWatchedToUnlockPen) = 0;
	std::vector<Shared<MilkingStationSaveData>> FIELD(stationData); // milking stations; empty for other pens
};

struct PensSaveableData : Record {
	std::vector<Shared<PenZoneSaveData>> FIELD(pensData);
};
