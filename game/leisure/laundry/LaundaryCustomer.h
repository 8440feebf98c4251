#pragma once
#include "game/business/customers/Customers.h"
#include "game/player/interaction/InteractableObjects.h"

class DirtyClothCounter;
class Label;
class LaundaryBucket;

// A customer of the laundry. Brings clothes, waits outside while they are washed and dried, and fetches them when called.
class LaundaryCustomer : public Customers, public InteractableObjects {
public:
	bool FIELD(isContestCustomer) = false;
	int FIELD(handOverXP) = 10; // for the player who hands the customer his laundry
	Ref<SceneObject> FIELD(hands);
	Ref<SceneObject> FIELD(OrderCanvas); // shows the number at the counter
	Ref<Label> FIELD(orderNumberText);

	int customerOrderNumber = 0;

	Routine BringClothes(Ref<LaundaryBucket> basket, Ref<DirtyClothCounter> counter, int place);
	void WaitOutside(); // puts the customer there at once, after a restart
	bool CallCustomerToPickOrder(); // returns whether the customer comes; false: the queue is full
	void OnOrderCollected(Ref<LaundaryBucket> basket, bool byPlayer);

	void OnAtCounter() override;
	void OnArrived() override;
	void OnHoverItems() override;
	void OnInteract() override;

private:
	void Carry(Ref<LaundaryBucket> basket, float seconds = 0);
};
