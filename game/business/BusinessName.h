#pragma once
#include "engine/core/Ref.h"

#include <string>
#include <vector>

class Behaviour;
class Input;
class Label;

// The name of a business, which the player can change on the computer. Until then it is the text that its signs have in content,
// translated.
class BusinessName {
public:
	void Begin(Ref<Behaviour> owner, const std::vector<Ref<Label>>& onSigns);
	void Show(const std::string& newName);
	std::string Read(Ref<Input> field) const; // what the player wrote; "": nothing, and the field shows the old name again

private:
	std::string TranslatedName() const;

	std::vector<Ref<Label>> signs;
	std::string firstName, name;
};
