#pragma once
#include "game/player/interaction/OfferOnLook.h"

class Label;

// A thing in the world that gives something for watched ads.
class WorldOffer : public OfferOnLook {
public:
	int FIELD(requiredRVToUnlocked) = 1;
	int FIELD(totalRVWatched) = 0;
	Ref<Label> FIELD(totalAdsText); // shows how many ads are left to watch

	void OnFirstFrame() override;
	void OnSuccessRV();

protected:
	virtual void Give() = 0; // called after the last ad
	int AdsLeft() const { return std::max(0, requiredRVToUnlocked - totalRVWatched); }
	void ShowAdsLeft();
};
