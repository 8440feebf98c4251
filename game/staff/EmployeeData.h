#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "game/staff/EmployeeType.h"

// Still to come: a kind of worker that can be hired.
class EmployeeData : public Behaviour {
public:
	std::string employeeName;
	EmployeeType employeeType{};
	SpriteName displayImg;
};
