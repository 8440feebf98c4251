#pragma once
#include "engine/core/Behaviour.h"

class Label;

// A card that covers the screen in place of an ad. If the player closes it before its time is up, there is no reward.
class AdCard : public Behaviour {
public:
	static inline Ref<AdCard> instance;

	int FIELD(seconds) = 5;
	Ref<SceneObject> FIELD(card); // shown and hidden; this object stays active
	Ref<Label> FIELD(countdown);
	Ref<Label> FIELD(text);
	Ref<Label> FIELD(closeText);

	void OnCreated() override;
	void Show(bool hasReward, Action<bool> whenClosed); // `whenClosed` gets true if the card was watched to its end
	bool IsShown() const;
	void OPERATION(OnClose)();

private:
	Routine CountDown();
	void End(bool isWatched);

	Routine counting;
	Action<bool> closed;
	float timeScale = 1;
};
