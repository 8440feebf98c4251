#pragma once
#include "engine/core/Behaviour.h"
#include "game/catalogue/CategoryName.h"
#include "game/staff/Departments.h"

// Adds up what the player has spent on the beach, as read from the files of older versions. Deletes the files whose data the save has by
// now. Nothing calls it yet.
class TotalSpendingCalculator : public Behaviour {
public:
	struct RequiredID {
		CategoryName FIELD(mainCat) = CategoryName::Furniture;
		int FIELD(subCatId) = 0;
	};
	struct RoomIndicaters {
		std::vector<RequiredID> FIELD(indicatorIds); // the kind of furniture for each place of the room
	};
	static inline Ref<TotalSpendingCalculator> instance;

	std::vector<RoomIndicaters> FIELD(rooms);
	RequiredID FIELD(ceilingId);
	RequiredID FIELD(floorId);
	RequiredID FIELD(wallId);
	std::vector<int> FIELD(fillingPointsPrices);
	std::vector<Departments> FIELD(departments);

	int totalSpent = 0;

	void OnCreated() override;
	Routine CalculateTotalSpendings();
	Routine CalculateRoomsSpendings();
	Routine CalculateGasStationSpending();
	Routine CalculateSuperStoreSpendings();
	Routine CalculateUnplacedItemsSpending();
	Routine CalculateEmployeesSpendings();
};
