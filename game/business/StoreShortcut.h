#pragma once
#include "engine/core/Behaviour.h"

// A business that knows on which page of the store its owner finds what comes next.
class KnowsStorePage {
public:
	virtual ~KnowsStorePage() = default;
	virtual void OpenGameStore() const = 0; // the computer is on
	virtual bool NeedsStore() const { return true; } // now, and not a broom
};

// A button beside the progress line of such a business: it leads straight to that page.
class StoreShortcut : public Behaviour {
public:
	Ref<SceneObject> FIELD(button);

	void OnFirstFrame() override;
	void OnEveryFrame() override;
	void OPERATION(Press)();

private:
	Ref<KnowsStorePage> Around() const; // the player, with something left to do; none: nobody

	std::vector<Ref<KnowsStorePage>> all;
};
