#include "game/shell/save/DamagedSave.h"

#include "engine/core/Record.h"

#include <algorithm>
#include <string_view>
#include <vector>

namespace {

// Finds members of the form "key":{...} without damage in a damaged JSON text. Of members within each other, it
// keeps the outermost that is whole.
class MemberFinder {
public:
	struct Member {
		std::size_t begin, end;
	};
	std::vector<Member> members;

	explicit MemberFinder(std::string_view text) {
		for (std::size_t i = 0; i < text.size(); i++) {
			const char letter = text[i];
			if (isInText && static_cast<unsigned char>(letter) < ' ') { // such a byte can't be part of a text
				isInText = false;
				damage = i;
			} else if (isInText && letter == '\\') {
				i++;
			} else if (letter == '"') {
				const bool isEnd = isInText && (!isGuess || std::string_view(",:}]").find(text.substr(i + 1, 1)) != nowhere);
				if (!isEnd)
					lastText = i;
				isInText = !isEnd;
				isGuess = false;
			} else if (!isInText) {
				ReadSign(letter, i);
			}
		}
	}

private:
	struct Open {
		char sign;
		std::size_t key; // where its key begins in the text
	};

	static constexpr std::size_t nowhere = std::string_view::npos;
	std::vector<Open> open;
	bool isInText = false, isGuess = false;
	std::size_t lastText = nowhere, key = nowhere;
	std::size_t damage = 0; // where the last damage was found

	void ReadSign(char sign, std::size_t at) {
		if (sign == ':') {
			key = lastText;
		} else if (sign == '{' || sign == '[') {
			open.push_back({sign, key});
			key = nowhere;
		} else if (sign == '}' || sign == ']') {
			Close(sign, at);
		} else if (sign == ',') {
			key = lastText = nowhere;
		} else if (std::string_view("0123456789+-.eEtrufalsn \t\r\n").find(sign) == nowhere) {
			isInText = isGuess = true; // a text whose first quote is missing, or a damaged byte
			lastText = nowhere;
			damage = at;
		}
	}

	void Close(char sign, std::size_t at) {
		while (!open.empty() && open.back().sign != (sign == '}' ? '{' : '[')) {
			open.pop_back();
			damage = at;
		}
		if (open.empty())
			return;
		const Open closed = open.back();
		open.pop_back();
		if (sign == ']' || closed.key == nowhere || closed.key < damage)
			return;
		while (!members.empty() && members.back().begin > closed.key)
			members.pop_back();
		members.push_back({closed.key, at + 1});
	}
};

bool IsReadable(const std::string& json) {
	try {
		RecordTable().Read(json);
		return true;
	} catch (const std::exception&) {
		return false;
	}
}

}

std::string RescueRecords(const std::string& bytes) {
	const std::size_t begin = std::min(bytes.find("{\""), bytes.size());
	const std::string_view text = std::string_view(bytes).substr(begin);
	std::string rescued;
	for (const MemberFinder::Member& found : MemberFinder(text).members) {
		std::string member(text.substr(found.begin, found.end - found.begin));
		if (!IsReadable("{" + member + "}")) // a letter outside of ASCII may be damaged
			std::replace_if(member.begin(), member.end(), [](unsigned char letter) { return letter > 0x7f; }, '?');
		if (IsReadable("{" + member + "}"))
			rescued += (rescued.empty() ? "{" : ",") + member;
	}
	return rescued.empty() ? "" : rescued + "}";
}
