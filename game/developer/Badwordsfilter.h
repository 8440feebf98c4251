#pragma once
#include "engine/core/Behaviour.h"

// Words that nobody should have to read, in several languages. Nothing looks them up yet.
class Badwordsfilter : public Behaviour {
public:
	std::vector<std::string> badWords;
	void OnCreated() override;
};
