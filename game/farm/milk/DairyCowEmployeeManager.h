#pragma once
#include "engine/core/Behaviour.h"
#include "game/catalogue/ItemTypes.h"
#include "game/staff/EmployeeType.h"

class DairyCowEmployee;
class MilkingStationData;
class MilkPen;

// Gives the dairy workers their work. Each one milks at his own station, and also at those without a worker. All carry the bottles of their pen.
class DairyCowEmployeeManager : public Behaviour {
public:
	static inline Ref<DairyCowEmployeeManager> instance;

	std::vector<Ref<DairyCowEmployee>> employees; // in the order in which they were hired

	void OnCreated() override { BecomeInstance(instance); }

	void AddEmployee(Ref<DairyCowEmployee> worker);
	void RemoveEmployee(Ref<DairyCowEmployee> worker);
	Ref<DairyCowEmployee> GetFreeEmployee(AnimalType type) const;
	void AssignWorkToEmployee(Ref<DairyCowEmployee> worker);
	void RequestEmployeeForStation(Ref<MilkingStationData> station); // sends a free worker there at once

	Ref<MilkPen> GetPenFor(AnimalType type) const;
	Ref<MilkingStationData> GetStationByIndex(int index, Ref<DairyCowEmployee> worker) const; // none: the worker's pen has no such station
	EmployeeType GetEmployeeTypeForAnimal(AnimalType type) const;
};
