#pragma once
#include "game/business/Business.h"

// What the gym, the laundry and the pool save of themselves as businesses. Older games had no `state`, and kept the same in
// fields of the whole record.
struct BusinessSave : Record {
	Shared<BusinessRecord> FIELD(state);
	bool FIELD(openStatus) = false;
	int FIELD(dustBinTrashCounter) = 0;
	int FIELD(mopTrashCounter) = 0;

	static constexpr int olderNotReady = 2; // their status from which on it was bought
	Shared<BusinessRecord> StateOrOlder(bool wasBought, int adsWatched);
};
