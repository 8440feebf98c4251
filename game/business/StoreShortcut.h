#pragma once
#include "engine/core/Behaviour.h"

class Business;
struct ComputerPage;

// A button beside the progress line of a business: it leads straight to the computer's page for what comes next there. Who
// opens the store without it finds himself on the same page.
class StoreShortcut : public Behaviour {
public:
	static inline Ref<StoreShortcut> instance;

	Ref<SceneObject> FIELD(button);

	void OnCreated() override { instance = this; }
	void OnFirstFrame() override;
	void OnEveryFrame() override;
	void OPERATION(Press)();

	Ref<Business> Around() const; // the player, with something left to do at the computer; none: nobody

private:
	std::vector<Ref<Business>> all; // a room before its motel
};
