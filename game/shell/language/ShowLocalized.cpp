/*
 * Both functions hand their text to one helper, which sets the label's translation and markup
 * flags before it shows the text.
 */
#include "game/shell/language/ShowLocalized.h"

#include "engine/ui/Widgets.h"

static void Show(Ref<Label> label, const std::string& text, bool isTranslated) {
	if (!label)
		return;
	label->isTranslated = label->rich = isTranslated; // only the game's own texts have markup
	label->Show(text);
}

void ShowLocalized(Ref<Label> label, const std::string& text) {
	Show(label, text, true);
}

void ShowPlain(Ref<Label> label, const std::string& text) {
	Show(label, text, false);
}
