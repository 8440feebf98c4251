#pragma once
#include <functional>
#include <string>
#include <vector>

// Finds for each change of the player's money what caused it in the same frame, and counts changes without a cause.
class Ledger {
public:
	struct Cause {
		std::string name;
		std::function<int()> count; // returns a number that rises when it happens
		int last = 0, times = 0, least = 0, most = 0;
		long long money = 0;
	};
	int unexplained = 0; // frames in which money changed without a cause, or didn't change though there was one

	explicit Ledger(std::vector<Cause> causes = {});
	void Look(); // call it after each frame
	void Print() const;

private:
	std::vector<Cause> causes;
	int before;
	bool wasRobbed = false; // when a robbery ends, guards bring back the stolen money
};
