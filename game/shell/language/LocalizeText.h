#pragma once
#include "engine/core/Behaviour.h"

#include <cstdint>

class Label;

// A label that speaks the player's language. Whoever changes its text does it here, in English.
class LocalizeText : public Behaviour {
public:
	Ref<Label> text;
	std::string textToDisplay;
	std::int64_t callbackCounter = 0;
	bool isInitialized = false; // its text was set by code, and the designed one doesn't count any more

	void OnFirstFrame() override;
	void OnDestroyed() override;

	void UpdateText(std::string newText);
	void OnUpdateLanguage();
};
