#pragma once
#include "engine/core/Behaviour.h"

class Rect;

// Lists the open offers at the screen's lower edge, so that buttons there can move out of their way.
class OpenOffer : public Behaviour {
public:
	static inline std::vector<Ref<Rect>> all;
	void OnEnabled() override;
	void OnDisabled() override;
};
