#pragma once
#include "engine/core/Behaviour.h"

#include <optional>

class KnowsNextPage;
struct ComputerPage;

// A button beside the progress line of a business or a pen: it leads straight to the computer's page for what comes next there.
class StoreShortcut : public Behaviour {
public:
	Ref<SceneObject> FIELD(button);

	void OnFirstFrame() override;
	void OnEveryFrame() override;
	void OPERATION(Press)();

	std::optional<ComputerPage> NextPage() const; // where the player stands; none: he needs none there

private:
	std::vector<Ref<KnowsNextPage>> all; // a room before its motel
};
