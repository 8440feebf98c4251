#pragma once
#include <functional>
#include <string>
#include <vector>

// Explains each change of the player's money by what happened in the same frame.
class Ledger {
public:
	struct Cause {
		std::string name;
		std::function<int()> count; // rises when it happens
		int last = 0, times = 0, least = 0, most = 0;
		long long money = 0;
	};
	int unexplained = 0; // money without a cause, and causes without money

	explicit Ledger(std::vector<Cause> causes = {});
	void Look(); // after each frame
	void Print() const;

private:
	std::vector<Cause> causes;
	int before;
	bool wasRobbed = false; // guards bring back what thieves took
};
