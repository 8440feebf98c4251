#pragma once
#include "engine/core/Ref.h"

#include <string>
#include <vector>

class Behaviour;
class Input;
class Label;

// What the player calls his business: it stands on the signs and on the computer, where he writes it. Until he does, it is
// the name that the signs came with, a text of the game's, in his language.
class BusinessName {
public:
	void Begin(Ref<Behaviour> owner, const std::vector<Ref<Label>>& onSigns);
	void Show(const std::string& newName);
	std::string Read(Ref<Input> field) const; // what he wrote; empty: nothing, and the old name stands there again

private:
	std::string InHisLanguage() const;

	std::vector<Ref<Label>> signs;
	std::string firstName, name;
};
