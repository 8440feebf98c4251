#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

// Something in the world that gives a reward for an ad. Content names the events that are reported: when the player asks for the ad,
// without internet, when the ad begins, when it was watched, and when no ad could be shown.
class AdOffer : public Behaviour, public InteractableObjects {
public:
	std::string FIELD(prompt);
	std::string FIELD(tappedEvent);
	std::string FIELD(offlineEvent);
	std::string FIELD(watchingEvent);
	std::string FIELD(successEvent);
	std::string FIELD(failureEvent);

	void OnHoverItems() override;
	bool IsCostly() const override { return true; }
	void OnInteract() override;

protected:
	virtual std::string Prompt() const { return prompt; }
	virtual bool MayWatch() { return true; } // if false, tells the player why
	virtual void OnWatched() = 0;            // gives the reward and reports the successEvent

private:
	void OnNoAd(std::string message);
};
