#pragma once
#include <stdexcept>
#include <string>
#include <vector>

// A step that can't be read.
struct ScriptFault : std::runtime_error {
	using std::runtime_error::runtime_error;
};

// One line of a scenario, read word by word.
class Step {
public:
	Step() = default;
	Step(const std::string& line, int number);

	bool IsOver() const { return at == words.size(); }
	bool IsNext(const std::string& word) const;
	bool Take(const std::string& word); // when it comes next
	std::string Text(const char* what); // a name, or a text in quotes; `what` is told when there is none
	float Number(const char* what);
	float Number(const char* word, float otherwise); // after such a word: "within 5"
	void End(); // nothing may be left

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
