#pragma once
#include <string>
#include <vector>

// A text with places for numbers or names, such as "Level {0}". Finds the numbers and names in a text of this form,
// and puts them into the same form in another language.
class TextPattern {
public:
	explicit TextPattern(const std::string& pattern);

	bool HasPlaces() const { return !places.empty(); }
	std::size_t Length() const; // without the places
	// Returns the numbers and names that the text has in the places; that of {0} has index 0. The list is empty if the text
	// has another form. The pattern has to be in small letters, since it is compared with `inSmallLetters`.
	std::vector<std::string> Match(const std::string& text, const std::string& inSmallLetters) const;
	std::string Fill(const std::vector<std::string>& inserts) const;

private:
	std::vector<std::string> fixed; // the texts before, between and after the places
	std::vector<std::size_t> places;
};
