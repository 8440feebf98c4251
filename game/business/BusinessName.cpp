/*
 * Shows a business's name on its signs and in the computer's field, and reads back what the player
 * types. Begin() must come first, since it takes the original name from the signs and has the name
 * shown again by the language callback.
 */
#include "game/business/BusinessName.h"

#include "engine/ui/Widgets.h"
#include "game/shell/language/LocalizationManager.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"

void BusinessName::Begin(Ref<Behaviour> owner, const std::vector<Ref<Label>>& onSigns) {
	signs = onSigns;
	// At least one sign is required, and its text must be read before Show() overwrites it.
	firstName = signs.at(0)->text;
	IfThere(LocalizationManager::instance)->RegisterCallback({owner, [this] { Show(name); }});
}

void BusinessName::Show(const std::string& newName) {
	name = newName;
	for (const Ref<Label>& sign : signs)
		ShowPlain(sign, TranslatedName());
	UIController::instance->gunShopNameField->Set(TranslatedName());
}

std::string BusinessName::TranslatedName() const {
	return name == firstName ? LocalizationManager::Translate(name) : name;
}

std::string BusinessName::Read(Ref<Input> field) const {
	// An unchanged field gives back the untranslated name, so a translation isn't mistaken for a
	// new name.
	if (field->value == TranslatedName())
		return name;
	const std::string written = field->value;
	if (written.empty()) {
		field->Set(TranslatedName());
		Say("Must Be Given A Name!");
	}
	return written;
}
