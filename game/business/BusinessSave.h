#pragma once
#include "game/business/Business.h"

// What gym, laundry and pool save of themselves as businesses. Older saves have no `state`, but the other fields.
struct BusinessSave : Record {
	Shared<BusinessRecord> FIELD(state);
	bool FIELD(openStatus) = false;
	int FIELD(dustBinTrashCounter) = 0;
	int FIELD(mopTrashCounter) = 0;

	static constexpr int olderNotReady = 2; // the status in older saves from which on the business was bought
	Shared<BusinessRecord> StateOrOlder(bool wasBought, int adsWatched);
};
