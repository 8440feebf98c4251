#pragma once
#include "engine/core/Behaviour.h"

class EmployeeRV;
class UnlockSign;

// The place of one worker of a department. Its children are the points for work, rest, arrival and leaving. EmployeeManager
// unlocks it, and while it is free shows a worker there who can be hired for an ad.
class Workplace : public Behaviour {
public:
	Ref<UnlockSign> FIELD(sign);     // the workplace opens once this is unlocked; none: it is always open
	int FIELD(requiredLevel) = -1;   // the player's level from which a worker for hire stands here; -1: the department's level
	std::string FIELD(lessonBefore); // an area of the tutorial that must be complete before a worker for hire stands here; "": none
	Ref<EmployeeRV> FIELD(stand);    // the worker for hire
	Ref<SceneObject> FIELD(place);   // the till, pump, desk or machine to work at

	int departmentId = -1, index = -1;

	bool IsOpen() const;
	bool IsOffered(int departmentLevel) const;
};
