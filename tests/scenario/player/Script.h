#pragma once
#include <stdexcept>
#include <string>
#include <vector>

// Thrown for a step that can't be read.
struct ScriptFault : std::runtime_error {
	using std::runtime_error::runtime_error;
};

// One line of a scenario. The functions read it word by word.
class Step {
public:
	Step() = default;
	Step(const std::string& line, int number);

	bool IsOver() const { return at == words.size(); }
	bool IsNext(const std::string& word) const;
	bool Take(const std::string& word); // skips this word if it comes next; returns whether it did
	std::string Text(const char* what); // reads a name or a text in quotes; if there is none, the error names `what`
	float Number(const char* what);
	float Number(const char* word, float otherwise); // reads the number after `word`, as in "within 5"; without the word, returns `otherwise`
	void End(); // throws if words are left

	std::string line;
	int number = 0;

private:
	struct Word {
		std::string text;
		bool isQuoted;
	};
	std::vector<Word> words;
	std::size_t at = 0;
};

std::vector<Step> ReadScript(const std::string& text);
