#pragma once

// Decides whether a business of this map can have workers yet. A behaviour in the scene implements it, such as FarmEmployer.
class Employer {
public:
	virtual ~Employer() = default;

	// Returns whether the department can have a worker. If not, tells the player what is missing.
	virtual bool MayHire(int departmentId) = 0;
};
