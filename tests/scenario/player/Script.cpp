/*
 * Splits a scenario's text into steps, one for each line that isn't blank or a comment, and each
 * step into words. The reader then takes the words from left to right; `at` marks the next one,
 * and End makes sure that none is left over.
 */
#include "Script.h"

#include "engine/core/Text.h"

#include <sstream>

// The line must hold more than blanks, or substr throws; ReadScript skips such lines before.
Step::Step(const std::string& line, int number) : line(line.substr(line.find_first_not_of(" \t"))), number(number) {
	for (std::size_t i = 0; i < line.size(); i++) {
		if (line[i] == '#')
			break;
		if (std::isspace(static_cast<unsigned char>(line[i])))
			continue;
		const bool isQuoted = line[i] == '"';
		const std::size_t end = isQuoted ? line.find('"', i + 1) : line.find_first_of(" \t\r", i);
		if (isQuoted && end == line.npos)
			throw ScriptFault("a text without its closing quote");
		// In `tap "red box"` the quote is at 4 and its end at 12, so 7 letters from 5 on are
		// taken. A # inside quotes or within a word starts no comment.
		words.push_back({line.substr(i + isQuoted, end == line.npos ? end : end - i - isQuoted), isQuoted});
		if (end == line.npos)
			break;
		i = end;
	}
}

bool Step::IsNext(const std::string& word) const {
	// A quoted word never counts as a keyword, so a thing may be named "within".
	return !IsOver() && !words[at].isQuoted && words[at].text == word;
}

bool Step::Take(const std::string& word) {
	const bool isNext = IsNext(word);
	at += isNext;
	return isNext;
}

std::string Step::Text(const char* what) {
	if (IsOver())
		throw ScriptFault(std::string("here belongs ") + what);
	return words[at++].text;
}

float Step::Number(const char* what) {
	const std::string text = Text(what);
	float number;
	if (!ReadText(text, number))
		throw ScriptFault(text + " is no number; here belongs " + what);
	return number;
}

float Step::Number(const char* word, float otherwise) {
	return Take(word) ? Number((std::string("a number after \"") + word + '"').c_str()) : otherwise;
}

void Step::End() {
	if (!IsOver())
		throw ScriptFault("what does \"" + words[at].text + "\" mean here?");
}

std::vector<Step> ReadScript(const std::string& text) {
	std::vector<Step> steps;
	std::istringstream lines(text);
	int number = 0;
	for (std::string line; std::getline(lines, line);) {
		number++;
		const std::size_t begin = line.find_first_not_of(" \t\r");
		if (begin == line.npos || line[begin] == '#')
			continue;
		try {
			steps.emplace_back(line, number);
		} catch (const ScriptFault& fault) {
			throw ScriptFault("line " + std::to_string(number) + ": " + fault.what());
		}
	}
	return steps;
}
