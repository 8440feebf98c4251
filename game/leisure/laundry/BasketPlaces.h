#pragma once
#include "game/business/furniture/BusinessFurniture.h"
#include "game/business/furniture/Reservable.h"

class LaundaryBucket;

enum class BasketHolder { Floor, Counter, Machine, Rack }; // kind of furniture, as saved

// Furniture of the laundry that holds baskets, each in a place of its own. No list tells what stands where: each basket is a child of its place.
class BasketPlaces : public BusinessFurniture, public Reservable {
public:
	std::vector<Ref<SceneObject>> FIELD(places);
	std::vector<Ref<SceneObject>> FIELD(stands); // where people stand: one point before each place, or one for all
	std::string FIELD(reservedText); // "Rack Is Already Occupied By Employee!"

	Ref<LaundaryBucket> At(int place) const;
	int CountBaskets() const;
	virtual int FreePlace() const; // returns the index of a free place; -1: full
	int PlaceOf(const LaundaryBucket& basket) const;
	Ref<SceneObject> StandBefore(int place) const;
	int Number() const; // returns the furniture's number, unique among furniture of its class

	virtual BasketHolder Kind() const { return BasketHolder::Floor; }
	virtual std::string WhyNotPut(const LaundaryBucket& basket) const; // returns why the basket can't be put here; "": it can
	virtual void Put(Ref<LaundaryBucket> basket, int place, float seconds = 0);

	void OnHoverItems() override;
	void OnInteract() override;
	void OnPlaceItemDynamically() override;
	void ThrowPickedObjects() override;

protected:
	std::string FIELD(putText);
	std::string FIELD(moveText);
	std::string WhyBusy() const override;
	void TakeUp() override;
	bool IsInUse() const override { return isObjectInteracting; }

private:
	bool IsWorkerComing() const;
	void EnableTouchOnBaskets(bool may);
};
