#pragma once
#include "game/business/furniture/Reservable.h"
#include "game/player/items/PlacableItem.h"

class BasketPlaces;
class Label;
class LaundaryCustomer;

enum class BucketStatus { Dirty, Wet, Ready, Dispatched }; // Dispatched: its owner has been called

// An order: a basket of clothes with the number of its owner, who brings it and carries it home again.
class LaundaryBucket : public PlacableItem, public Reservable {
public:
	std::vector<ModelName> FIELD(looks); // models of dirty, wet and clean clothes, in this order
	std::vector<Ref<SceneObject>> FIELD(Buckettag); // plates with the order's number, on both sides
	std::vector<Ref<Label>> FIELD(orderNumberText);
	Ref<SceneObject> FIELD(numberFromAfar); // hangs over the basket, or over the machine with the basket inside
	Ref<SceneObject> FIELD(dirtyParticle);

	int orderNumber = 0;
	Ref<LaundaryCustomer> laundaryCustomer;
	BucketStatus currentStatus = BucketStatus::Dirty;

	void BecomeOrderOf(Ref<LaundaryCustomer> customer);
	void ChangeBucketCurrentStatus(BucketStatus status);
	bool IsClean() const { return currentStatus >= BucketStatus::Ready; }

	Ref<BasketPlaces> Holder() const; // returns the furniture on which the basket stands; none: it is in a hand or on the floor
	bool IsInMachine() const;
	bool IsToBeCarriedOn() const;     // true while it waits to be carried to the next machine or to a rack
	Ref<SceneObject> PickPoint() const; // returns the place where a worker stands to take the basket
	void StandOn(Ref<SceneObject> place, float seconds = 0);
	void LieAt(Vec3 point);
	void EnableTouch(bool may) { EnableOwnColliders(may); }

	void OnCreated() override;
	void OnEveryFrame() override;
	void OnHoverItems() override;
	void OnInteract() override;

protected:
	bool IsInUse() const override { return IsOnTheMove(); }

private:
	void Settle();
	void ShowSigns();
	void StayUpright();
	float qeueSloptTimerDelay = 5; // seconds until the basket's owner is called
};
