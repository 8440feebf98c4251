#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Record.h"
#include "game/staff/EmployeeType.h"

class SceneObject;

enum class CostType { Cash, Vavod, RV }; // RV: an ad for one day

struct HiringCost {
	CostType FIELD(type) = CostType::Cash;
	float FIELD(price) = 0; // for each day
};

// A kind of worker that can be hired.
struct EmployeeData : Record {
	int FIELD(employeeId) = 0; // index in the department's avlEmployees
	std::string FIELD(employeeName);
	EmployeeType FIELD(employeeType) = EmployeeType::DairyCowCaretaker;
	std::vector<HiringCost> FIELD(hiringCosts); // the first one counts
	int FIELD(unlockLevel) = 0;
	std::string FIELD(employeeTag);
	SpriteName FIELD(tagSprite);
	SpriteName FIELD(displayImg);
	float FIELD(servingTime) = 0; // seconds for one piece of work; for a guard, the damage in %
	float FIELD(managerCommunicationDelay) = 0; // seconds between two looks for work
	std::string FIELD(empDescription);
	Ref<SceneObject> FIELD(emplyeePrefab);

	std::string Name() const { return employeeName.empty() ? ToText(employeeType) : employeeName; }
	bool IsHiredByAd() const { return !hiringCosts.empty() && hiringCosts.front().type == CostType::RV; }
	float PricePerDay() const { return hiringCosts.empty() ? 0 : hiringCosts.front().price; }
};
