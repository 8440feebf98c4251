#pragma once
#include "engine/core/Behaviour.h"
#include "game/staff/Employer.h"

// Checks what the player has to buy before a worker can be hired.
class FarmEmployer : public Behaviour, public Employer {
public:
	bool MayHire(int departmentId) override;
};
