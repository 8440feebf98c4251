#pragma once
#include "engine/core/Ref.h"

#include <string>

class Label;

// Shows an English text in the player's language, and again when that changes. Harmless on none.
void ShowLocalized(Ref<Label> label, const std::string& text);
// Shows a text as it is.
void ShowPlain(Ref<Label> label, const std::string& text);
