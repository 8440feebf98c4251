#pragma once
#include "engine/core/Behaviour.h"

// Lists insults in several languages, to filter names that players type. Nothing uses the list yet.
class Badwordsfilter : public Behaviour {
public:
	std::vector<std::string> badWords;
	void OnCreated() override;
};
