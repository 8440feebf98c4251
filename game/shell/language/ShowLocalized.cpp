#include "game/shell/language/ShowLocalized.h"

#include "engine/ui/Widgets.h"
#include "game/shell/language/LocalizeText.h"

void ShowLocalized(Ref<Label> label, const std::string& text) {
	if (!label)
		return;
	Ref<LocalizeText> localized = label->Find<LocalizeText>();
	if (!localized)
		localized = label->Object()->Add<LocalizeText>();
	localized->UpdateText(text);
}

void ShowPlain(Ref<Label> label, const std::string& text) {
	IfThere(label)->Show(text);
}
