#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

class CafeCustomer;
class CafeTray;

// One place on the delivery counter.
struct DelieveryCounterIndexData {
	Ref<SceneObject> placerPoint, customerPoint, dropPoint; // where the tray, its guest and a waiter stand
	Ref<CafeCustomer> guest; // the guest who comes for this tray
	int waiter = 0;          // the number of the waiter who brings a tray; 0: none

	Ref<CafeTray> Tray() const;
};

// The counter on which finished orders stand. A guest who waits for such a burger comes and takes it.
class CafeDeliveryCounter : public Behaviour, public InteractableObjects {
public:
	int FIELD(xpPerDelivery) = 3;

	std::vector<DelieveryCounterIndexData> delieveryCounterIndexData;

	void OnCreated() override;
	int FindTray(int recipe) const; // the place of a free tray with this recipe; -1: there is none
	int IsMatchRecipe(int recipe, Ref<CafeCustomer> guest); // promises a free tray with this recipe to the guest; returns its place, or -1
	int EmptyDeliveryCounterIndex() const; // -1: all places are taken
	int CountFree() const;
	int SlotOf(Ref<CafeTray> tray) const;  // -1: it is elsewhere
	bool IsPromised(Ref<CafeTray> tray) const;
	void PlaceTray(Ref<CafeTray> tray, int slot);
	void Reserve(int slot, int waiter);
	void ReleaseReservation(int waiter);
	void PutBack(Ref<CafeTray> tray, int slot); // puts the tray at this place, else at a free one, else on the floor

	void OnHoverItems() override;
	void OnInteract() override;
};
