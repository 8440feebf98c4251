#pragma once
#include "game/business/Business.h"

// Saves the state of the gym, the laundry or the pool as a business. Older saves have the other fields instead of `state`.
struct BusinessSave : Record {
	Shared<BusinessRecord> FIELD(state);
	bool FIELD(openStatus) = false;
	int FIELD(dustBinTrashCounter) = 0;
	int FIELD(mopTrashCounter) = 0;

	static constexpr int olderNotReady = 2; // in older saves, the business was bought if its status is this or higher
	Shared<BusinessRecord> StateOrOlder(bool wasBought, int adsWatched);
};
