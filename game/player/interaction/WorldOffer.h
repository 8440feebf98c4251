#pragma once
#include "game/player/interaction/OfferOnLook.h"

class Label;

// A thing in the world that gives something for watched ads.
class WorldOffer : public OfferOnLook {
public:
	int FIELD(requiredRVToUnlocked) = 1;
	int FIELD(totalRVWatched) = 0;
	Ref<Label> FIELD(totalAdsText); // how many are still to be watched

	void OnFirstFrame() override;
	void OnSuccessRV();

protected:
	virtual void Give() = 0; // the last ad is watched
	int AdsLeft() const { return std::max(0, requiredRVToUnlocked - totalRVWatched); }
	void ShowAdsLeft();
};
