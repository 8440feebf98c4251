#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

// Something in the world that offers the player an ad, and gives something for it. Content tells under which names it
// is counted: each time it is tapped, without internet, when the ad begins, when it was watched and when there was none.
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
	virtual bool MayWatch() { return true; } // says itself why not
	virtual void OnWatched() = 0;            // and tells the successEvent

private:
	void OnNoAd(std::string message);
};
