#pragma once
#include "game/farm/pens/AnimalPoint.h"
#include "game/farm/pens/PenFurniture.h"

class AnimalTank;
class TankBottle;

// Where one animal stands to eat or drink.
struct TankPoint : AnimalPoint {
	Ref<SceneObject> FIELD(point);
	Ref<AnimalTank> FIELD(tank);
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

	void OnHoverItems() override;
	void OnInteract() override;
	using PenFurniture::OnSpawnSavedItem;
	void OnSpawnSavedItem(Ref<AnimalPen> pen, Shared<ContainerSlotSaveData> record, Ref<PenPlacementSlot> slot) override;

	// ---- animals

	bool IsEmpty() const { return currentAmount < 1; }
	bool CanAssignToAnimal(int portion) const;
	Shared<TankPoint> RequestPoint(Ref<AnimalAI> animal); // none: all are taken
	void ReleasePoint(Shared<TankPoint> point);
	bool Consume(int portion); // false: there was too little, and nothing is taken
	int GetOccupiedPointsCount() const;
	int GetAvailablePointsCount() const { return int(points.size()) - GetOccupiedPointsCount(); }
	bool IsInUse() const { return GetOccupiedPointsCount() > 0; }

	// ---- filling

	bool CanFill() const;                        // in a pen, and as empty as it must be
	void StartFilling(Ref<TankBottle> bottle);   // it is full at once; the bottle's pouring only shows it
	void SetFillValue(int amount);               // what shows meanwhile
	void OnFilled();
	int GetCurrentAmount() const { return currentAmount; }
	int GetMaxCapacity() const { return maxCapacity; }
	int GetRemainingCapacity() const { return maxCapacity - currentAmount; }
	bool IsFull() const { return currentAmount >= maxCapacity; }

protected:
	virtual const char* Kind() const = 0;  // "Feed", as the player reads it
	virtual int RefillLevel() const = 0;   // it takes a bottle when it holds no more than this
	virtual Ref<TankBottle> FindBottle(Ref<SceneObject> object) const = 0; // the one that fills it
	virtual bool MayTouch() { return true; } // tells the player why not
	virtual void ShowContent() {}            // what it was filled with
	bool MayPickUp() override;

private:
	bool IsBusy();
	void OfferToFill(Ref<SceneObject> held);
	void TapWith(Ref<SceneObject> held);
	void ShowLevel(int amount);
};
