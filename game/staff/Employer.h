#pragma once

// What a map's businesses know about hiring, for the rooms of all maps. A behaviour in the scene answers it.
class Employer {
public:
	virtual ~Employer() = default;

	// May somebody of this department begin? When not, it tells the player itself what is missing.
	virtual bool MayHire(int departmentId) = 0;
};
