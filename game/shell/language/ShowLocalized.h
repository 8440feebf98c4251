#pragma once
#include "engine/core/Ref.h"

#include <string>

class Label;

// Shows an English text in the player's language, also after the language changes. Does nothing if there is no label.
void ShowLocalized(Ref<Label> label, const std::string& text);
// Shows a text without translating it.
void ShowPlain(Ref<Label> label, const std::string& text);
