#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

class CafeCustomer;
class CafeTray;

// One place on the delivery counter.
struct DelieveryCounterIndexData {
	Ref<SceneObject> placerPoint, customerPoint, dropPoint; // the tray, its guest, a waiter
	Ref<CafeCustomer> guest; // he comes for this tray
	int waiter = 0;          // he brings one

	Ref<CafeTray> Tray() const;
};

// Finished orders wait here for their guests. Whoever waits for such a burger comes and takes it.
class CafeDeliveryCounter : public Behaviour, public InteractableObjects {
public:
	int FIELD(xpPerDelivery) = 3;

	std::vector<DelieveryCounterIndexData> delieveryCounterIndexData;

	void OnCreated() override;
	int FindTray(int recipe) const; // -1: none is ready
	int IsMatchRecipe(int recipe, Ref<CafeCustomer> guest); // and keeps it for him
	int EmptyDeliveryCounterIndex() const; // -1: none
	int CountFree() const;
	int SlotOf(Ref<CafeTray> tray) const;  // -1: it is elsewhere
	bool IsPromised(Ref<CafeTray> tray) const;
	void PlaceTray(Ref<CafeTray> tray, int slot);
	void Reserve(int slot, int waiter);
	void ReleaseReservation(int waiter);
	void PutBack(Ref<CafeTray> tray, int slot); // where it stood, or anywhere

	void OnHoverItems() override;
	void OnInteract() override;
};
