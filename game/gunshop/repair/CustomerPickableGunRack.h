#pragma once
#include "game/business/furniture/BusinessFurniture.h"

class AssembleGun;

// The rack on which repaired guns wait for their owners. When a gun is put there, its owner comes for it.
class CustomerPickableGunRack : public BusinessFurniture {
public:
	Ref<SceneObject> FIELD(placersContainer); // each child is a place
	Ref<SceneObject> FIELD(rackCustomerPoint);
	SoundName FIELD(placeItemSound){"gun_place"};

	std::vector<Ref<AssembleGun>> rackItemPlacers; // the gun at each place, or none

	int Id() const;
	Ref<AssembleGun> GetGun(int place) const;
	int GetEmptyPlacerPointIndex() const; // -1: it is full
	bool CanPlaceGun() const;
	void PlaceGun(Ref<AssembleGun> gun);      // the gun glides from a hand to its place
	void SpawnSavedGun(Ref<AssembleGun> gun); // the gun is in its place at once
	void OnGunPickedByCustomer(int place);

	void OnHoverItems() override;
	void OnInteract() override;

protected:
	void OnJoin() override;
	void OnSetDown() override;

private:
	int Reserve(Ref<AssembleGun> gun);
	void CallOwner(int place);
};
