#pragma once
#include <string>
#include <vector>

// A text with places for numbers or names, such as "Level {0}". It knows the texts that came from it, and
// says them in another language.
class TextPattern {
public:
	explicit TextPattern(const std::string& pattern);

	bool HasPlaces() const { return !places.empty(); }
	std::size_t Length() const; // without the places
	// What stands in the places, by their digits; empty when the text has another form. It is compared in
	// small letters, if the pattern is written in them.
	std::vector<std::string> Match(const std::string& text, const std::string& inSmallLetters) const;
	std::string Fill(const std::vector<std::string>& inserts) const;

private:
	std::vector<std::string> fixed; // one more than there are places
	std::vector<std::size_t> places;
};
