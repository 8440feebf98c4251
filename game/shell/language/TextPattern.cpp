/*
 * Cuts a pattern into fixed texts and the numbered places between them, so `fixed` has one element
 * more than `places`. Match finds the fixed texts in turn and takes out what lies between, and
 * Fill joins such a list with the fixed texts of another pattern.
 */
#include "game/shell/language/TextPattern.h"

// Splits the pattern at its places, which are written as {0} or, for a number with a form, {0:F2}.
TextPattern::TextPattern(const std::string& pattern) : fixed(1) {
	for (std::size_t i = 0; i < pattern.size(); i++) {
		const std::size_t end = pattern.find('}', i);
		if (pattern[i] == '{' && end != pattern.npos && end > i + 1 && pattern[i + 1] >= '0' && pattern[i + 1] <= '9') {
			places.push_back(std::size_t(pattern[i + 1] - '0'));
			fixed.emplace_back();
			i = end;
		} else {
			fixed.back() += pattern[i];
		}
	}
}

std::size_t TextPattern::Length() const {
	std::size_t length = 0;
	for (const std::string& part : fixed)
		length += part.size();
	return length;
}

std::vector<std::string> TextPattern::Match(const std::string& text, const std::string& inSmallLetters) const {
	if (!inSmallLetters.starts_with(fixed[0]) || !inSmallLetters.ends_with(fixed.back()))
		return {};
	std::vector<std::string> inserts(10);
	std::size_t at = fixed[0].size();
	for (std::size_t i = 0; i < places.size(); i++) {
		const std::string& next = fixed[i + 1];
		// The last place reaches up to the closing text, the others to the next fixed text: "level
		// {0} of {1}" takes "3" and "10" from "Level 3 of 10". Positions in the small letters are
		// used in `text`, so both need the same length in bytes.
		const std::size_t end = i + 1 < places.size() ? inSmallLetters.find(next, at) : text.size() - next.size();
		if (end == text.npos || end <= at || text.size() < next.size())
			return {};
		inserts[places[i]] = text.substr(at, end - at);
		at = end + next.size();
	}
	return inserts;
}

std::string TextPattern::Fill(const std::vector<std::string>& inserts) const {
	std::string text = fixed[0];
	for (std::size_t i = 0; i < places.size(); i++)
		text += inserts[places[i]] + fixed[i + 1];
	return text;
}
