#pragma once
#include "engine/core/Behaviour.h"

class EmployeeRV;
class UnlockSign;

// Where one worker of a department works. Its children are the points for work, rest, arrival and leaving. EmployeeManager
// opens it, and shows who would work here for an ad while nobody does.
class Workplace : public Behaviour {
public:
	Ref<UnlockSign> FIELD(sign);     // it opens once this is unlocked; none: it is always open
	int FIELD(requiredLevel) = -1;   // from which somebody offers himself; without this, the department's
	std::string FIELD(lessonBefore); // and an area of the tutorial that must be complete
	Ref<EmployeeRV> FIELD(stand);    // who does
	Ref<SceneObject> FIELD(place);   // the till, pump, desk or machine to work at

	int departmentId = -1, index = -1;

	bool IsOpen() const;
	bool IsOffered(int departmentLevel) const;
};
