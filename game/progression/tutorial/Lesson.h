#pragma once
#include <string>

// A task of the lessons, or all of an area, for those who ask and report: Lesson{"RepairGun", "GunPlaceOnTable"}.
// A map without lessons has taught everything.
struct Lesson {
	std::string area, task = {};

	bool IsDone(const std::string& step = "") const;
	bool IsShown() const; // the player is at it
	void Teach(const std::string& step) const; // the player did what this step asks for
	void BeginAnew() const;                    // he gave it up halfway
	void Complete() const;                     // all of it at once, in whatever way it came about: that brings no presents
};
