#pragma once
#include "game/business/furniture/BusinessFurniture.h"

class AssembleGun;

// The rack on which repaired guns wait for their owners. As soon as one lies there, its owner sets out to fetch it.
class CustomerPickableGunRack : public BusinessFurniture {
public:
	Ref<SceneObject> FIELD(placersContainer); // each child is a place
	Ref<SceneObject> FIELD(rackCustomerPoint);
	SoundName FIELD(placeItemSound){"gun_place"};

	std::vector<Ref<AssembleGun>> rackItemPlacers; // what lies at each place

	int Id() const;
	Ref<AssembleGun> GetGun(int place) const;
	int GetEmptyPlacerPointIndex() const; // -1: it is full
	bool CanPlaceGun() const;
	void PlaceGun(Ref<AssembleGun> gun);      // from a hand
	void SpawnSavedGun(Ref<AssembleGun> gun); // at once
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
