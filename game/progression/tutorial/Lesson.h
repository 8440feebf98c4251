#pragma once
#include <string>

// A task of the lessons, such as Lesson{"RepairGun", "GunPlaceOnTable"}, or a whole area. Other code asks here whether it is done, or reports it.
// On a map without lessons, all count as done.
struct Lesson {
	std::string area, task = {};

	bool IsDone(const std::string& step = "") const;
	bool IsShown() const; // returns whether it is the current task
	void Teach(const std::string& step) const; // call it when the player did what this step asks for
	void BeginAnew() const;                    // call it when the player gave up the task halfway
	void Complete() const;                     // completes all its steps, without rewards
};
