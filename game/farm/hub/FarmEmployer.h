#pragma once
#include "engine/core/Behaviour.h"
#include "game/staff/Employer.h"

// What must stand on the farm before somebody can work there.
class FarmEmployer : public Behaviour, public Employer {
public:
	bool MayHire(int departmentId) override;
};
