#pragma once
#include "engine/core/Behaviour.h"

class Label;

// Covers the screen in an ad's place and says so. Whoever closes it before its time is up gets no reward.
class AdCard : public Behaviour {
public:
	static inline Ref<AdCard> instance;

	int FIELD(seconds) = 5;
	Ref<SceneObject> FIELD(card); // what is shown and hidden
	Ref<Label> FIELD(countdown);
	Ref<Label> FIELD(text);
	Ref<Label> FIELD(closeText);

	void OnCreated() override;
	void Show(bool hasReward, Action<bool> whenClosed); // true: watched to its end
	bool IsShown() const;
	void OPERATION(OnClose)();

private:
	Routine CountDown();
	void End(bool isWatched);

	Routine counting;
	Action<bool> closed;
	float timeScale = 1;
};
