#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

class Label;

// A thing in the world that gives something for watched ads. Its offer lies below what the player looks at, while he
// looks and has nothing else in hand, or when he taps the thing. Once refused, it stays away until he looks anew.
class WorldOffer : public Behaviour, public InteractableObjects {
public:
	int FIELD(requiredRVToUnlocked) = 1;
	int FIELD(totalRVWatched) = 0;
	Ref<Label> FIELD(totalAdsText); // how many are still to be watched

	void OnFirstFrame() override;
	void OnHoverItems() override;
	void OnInteract() override;
	void TurnOffOutline() override;
	void OnSuccessRV();

protected:
	virtual std::string Name() const = 0;
	virtual Ref<SceneObject> Panel() const = 0;
	virtual void FillPanel() = 0; // and shows it
	virtual void Give() = 0;      // the last ad is watched
	virtual bool IsThere() const { return true; }
	int AdsLeft() const { return std::max(0, requiredRVToUnlocked - totalRVWatched); }
	void ShowAdsLeft();

private:
	void Open();
	Routine StayOpen(); // until he refuses or walks on

	bool isOffered = false; // since the player looks at it
	bool isTapped = false;
};

bool IsPlayerIdle(); // a hint may be shown
bool IsPlayerBusy(); // with something in hand, on the way, behind a counter or at the computer
