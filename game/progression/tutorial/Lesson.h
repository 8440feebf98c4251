#pragma once
#include <string>

// A task of the lessons, or a whole area, for code that asks or reports: Lesson{"RepairGun", "GunPlaceOnTable"}.
// On a map without lessons, all count as done.
struct Lesson {
	std::string area, task = {};

	bool IsDone(const std::string& step = "") const;
	bool IsShown() const; // it is the current task
	void Teach(const std::string& step) const; // the player did what this step asks for
	void BeginAnew() const;                    // the player gave it up halfway
	void Complete() const;                     // completes all of it, in whatever way the player did it; brings no rewards
};
