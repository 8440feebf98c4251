#include "engine/ui/Typing.h"

#include "engine/input/Desk.h"

#include <algorithm>

namespace {

Ref<Input> focused;
std::size_t caret = 0;     // byte in the focused field's text at which the next letter is inserted
Ref<Input> offered;        // the window's only field, which gets the focus without a tap
bool isOfferTaken = false; // the player has typed since `offered` changed

std::size_t LetterBefore(const std::string& text, std::size_t place) {
	while (place > 0 && (text[--place] & 0xC0) == 0x80) {}
	return place;
}
std::size_t LetterAfter(const std::string& text, std::size_t place) {
	while (place < text.size() && (text[++place] & 0xC0) == 0x80) {}
	return std::min(place, text.size());
}

int CountLetters(const std::string& text) {
	return int(std::count_if(text.begin(), text.end(), [](char byte) { return (byte & 0xC0) != 0x80; }));
}

} // namespace

Ref<Input> FocusedField() { return focused; }
bool Input::HasFocus() const { return focused.Get() == this; }
std::size_t Caret() { return caret; }

void Focus(Input& field) {
	focused = &field;
	caret = field.value.size();
	StartWriting();
}

void SubmitField() {
	if (const Ref<Input> field = std::exchange(focused, none)) {
		EndWriting();
		field->Submit();
	}
}

// At a keyboard, gives a window's only field the focus if it is empty, until the player has typed. Otherwise letters would press buttons.
void OfferField() {
	const auto isOpen = [](const Input* field) { return field && field->isUsable && (field->value.empty() || (field == offered.Get() && !isOfferTaken)); };
	Input* only = nullptr;
	int count = 0;
	for (const Shown& shown : AllShown())
		if (shown.rect && isOpen(shown.widget->input) && IsInReach(shown)) {
			only = shown.widget->input;
			count++;
		}
	if (count != 1)
		only = nullptr;
	if (only != offered.Get())
		isOfferTaken = false;
	if (only && !isOfferTaken && !focused && UsesKeys())
		Focus(*only);
	if (!only || UsesKeys())
		offered = only;
}

void TypeLetters() {
	const std::string written = WrittenText();
	if (focused && !isOfferTaken) {
		isOfferTaken = written.find_first_not_of('\n') != written.npos;
		if (isOfferTaken && focused == offered)
			focused->Set(""); // typing replaces an old name that other code may have put back meanwhile
		caret = focused->value.size();
	}
	for (std::size_t i = 0, end = 0; focused && i < written.size(); i = end) {
		end = LetterAfter(written, i);
		std::string value = focused->value;
		caret = std::min(caret, value.size()); // other code may have changed the value
		const std::size_t before = LetterBefore(value, caret);
		if (written[i] == '\n') {
			SubmitField();
		} else if (written[i] == caretLeft) {
			caret = before;
		} else if (written[i] == caretRight) {
			caret = LetterAfter(value, caret);
		} else if (written[i] == '\b') {
			focused->Set(value.erase(before, caret - before));
			caret = before;
		} else if (CountLetters(value) < focused->most) {
			focused->Set(value.insert(caret, written, i, end - i));
			caret += end - i;
		}
	}
	if (focused && !focused->Object()->IsActiveInScene())
		SubmitField();
}

void ForgetFields() { focused = offered = none; }
