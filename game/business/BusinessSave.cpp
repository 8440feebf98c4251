/*
 * Hands out the saved business record, building it once from the older fields if there is none;
 * later calls return that same record.
 */
#include "game/business/BusinessSave.h"

#include "engine/core/Register.h"

REGISTER(BusinessSave)

Shared<BusinessRecord> BusinessSave::StateOrOlder(bool wasBought, int adsWatched) {
	if (state)
		return state;
	state = New<BusinessRecord>();
	// An older bought business starts as NotReady, even if it was open.
	state->status = wasBought ? BusinessStatus::NotReady : BusinessStatus::NotPurchased;
	state->openStatus = openStatus;
	state->totalAdsWatched = adsWatched;
	state->dustBinTrashCounter = dustBinTrashCounter;
	state->mopTrashCounter = mopTrashCounter;
	return state;
}
