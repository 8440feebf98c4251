#pragma once
#include "engine/core/Behaviour.h"

#include <optional>

class KnowsNextPage;
struct ComputerPage;

// A button beside the progress line. It opens the computer at the page for what comes next in the business or pen around the player.
class StoreShortcut : public Behaviour {
public:
	Ref<SceneObject> FIELD(button);

	void OnFirstFrame() override;
	void OnEveryFrame() override;
	void OPERATION(Press)();

	std::optional<ComputerPage> NextPage() const; // none: the player needs none where he stands

private:
	std::vector<Ref<KnowsNextPage>> all; // inner places first, such as a room before its motel
};
