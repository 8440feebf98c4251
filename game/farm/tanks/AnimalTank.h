#pragma once
#include "game/farm/pens/PenFurniture.h"

class AnimalAI;
class AnimalTank;

// Where one animal stands to eat or drink.
struct TankPoint : Record {
	Ref<SceneObject> FIELD(point);
	Ref<AnimalTank> FIELD(tank);
	bool isOccupied = false;
	Ref<AnimalAI> occupyingAnimal;
};

// What the feed tank and the water tank have in common. The pen's animals reserve a point at it and take their portions;
// the player fills it from a bottle.
class AnimalTank : public PenFurniture {
public:
	int FIELD(maxCapacity) = 100;
	float FIELD(visualMinY) = 0.04f; // the height of its content, empty and full
	float FIELD(visualMaxY) = 0.22f;
	Ref<SceneObject> FIELD(visual);
	std::vector<Shared<TankPoint>> FIELD(points);

	int currentAmount = 0;
	int tempCounterForRefill = 0; // the level that shows while it is being filled
	int usageCounter = 0;
	bool isFilling = false;

	bool IsEmpty() const { return currentAmount < 1; }
	bool CanAssignToAnimal(int portion) const;
	Shared<TankPoint> RequestPoint(Ref<AnimalAI> animal); // none: all are taken
	void ReleasePoint(Shared<TankPoint> point);
	bool Consume(int portion); // false: there was too little, and nothing is taken
	int GetOccupiedPointsCount() const;
	int GetAvailablePointsCount() const { return int(points.size()) - GetOccupiedPointsCount(); }
	bool IsInUse() const { return GetOccupiedPointsCount() > 0; }
};
