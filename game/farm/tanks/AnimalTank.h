#pragma once
#include "game/farm/pens/AnimalPoint.h"
#include "game/farm/pens/PenFurniture.h"

class AnimalTank;
class TankBottle;

// A point at which one animal stands to eat or drink.
struct TankPoint : AnimalPoint {
	Ref<SceneObject> FIELD(point);
	Ref<AnimalTank> FIELD(tank);
};

// The base of the feed tank and the water tank. The pen's animals reserve a point at it and take their portions;
// the player fills it from a bottle.
class AnimalTank : public PenFurniture {
public:
	int FIELD(maxCapacity) = 100;
	float FIELD(visualMinY) = 0.04f; // metres; height of the content in an empty tank
	float FIELD(visualMaxY) = 0.22f; // metres; height of the content in a full tank
	Ref<SceneObject> FIELD(visual);
	std::vector<Shared<TankPoint>> FIELD(points);

	int currentAmount = 0;
	int tempCounterForRefill = 0; // the level that the tank shows while it is being filled
	int usageCounter = 0;
	bool isFilling = false;

	void OnHoverItems() override;
	void OnInteract() override;
	using PenFurniture::OnSpawnSavedItem;
	void OnSpawnSavedItem(Ref<AnimalPen> pen, Shared<ContainerSlotSaveData> record, Ref<PenPlacementSlot> slot) override;

	// ---- animals

	bool IsEmpty() const { return currentAmount < 1; }
	bool CanAssignToAnimal(int portion) const;
	Shared<TankPoint> RequestPoint(Ref<AnimalAI> animal); // returns none if all points are taken
	void ReleasePoint(Shared<TankPoint> point);
	bool Consume(int portion); // takes a portion; false: there was too little, and nothing is taken
	int GetOccupiedPointsCount() const;
	int GetAvailablePointsCount() const { return int(points.size()) - GetOccupiedPointsCount(); }
	bool IsInUse() const { return GetOccupiedPointsCount() > 0; }

	// ---- filling

	bool CanFill() const;                        // returns whether the tank stands in a pen, and holds no more than RefillLevel()
	void StartFilling(Ref<TankBottle> bottle);   // the tank is full at once; the bottle's pouring only shows it
	void SetFillValue(int amount);               // shows this level while the tank is being filled
	void OnFilled();
	int GetCurrentAmount() const { return currentAmount; }
	int GetMaxCapacity() const { return maxCapacity; }
	int GetRemainingCapacity() const { return maxCapacity - currentAmount; }
	bool IsFull() const { return currentAmount >= maxCapacity; }

protected:
	virtual const char* Kind() const = 0;  // returns the content's name for texts, such as "Feed"
	virtual int RefillLevel() const = 0;   // returns the amount above which the tank can't be refilled yet
	virtual Ref<TankBottle> FindBottle(Ref<SceneObject> object) const = 0; // returns the object as a bottle that fills this tank, or none
	virtual bool MayTouch() { return true; } // returns whether the player may use the tank; if not, tells him why
	virtual void ShowContent() {}            // gives the visible content the look of its kind
	bool MayPickUp() override;

private:
	bool IsBusy();
	void OfferToFill(Ref<SceneObject> held);
	void TapWith(Ref<SceneObject> held);
	void ShowLevel(int amount);
};
