#pragma once
#include "game/business/AdOffer.h"
#include "game/business/cars/RoadVehicle.h"

class Box;
class Label;
class TruckDriver;
struct PlacedDelivery;

// Brings one truckload. In the yard, its driver opens the doors, and the player takes the boxes out or has the driver put them down.
// The empty truck drives off.
class DeliveryTruck : public RoadVehicle {
public:
	Ref<SceneObject> FIELD(boxSpawnPointsParent); // a place for each box, the first ones at the doors
	Ref<SceneObject> FIELD(itemSpwanPoint);       // behind the doors; each box is first carried there
	Ref<TruckDriver> FIELD(driver);
	Ref<SceneObject> FIELD(autoUnloadRVBtn);
	std::vector<Ref<Label>> FIELD(motelNameTexts); // painted on its sides

	std::vector<Ref<Box>> deliveryTruckBoxes; // those that are still in the truck
	bool autoDeliveryOn = false; // the driver puts the boxes down

	void Deliver(Shared<PlacedDelivery> load, std::vector<Ref<SceneObject>> entry, std::vector<Ref<SceneObject>> exit);
	void Hurry();
	void SetGunShopName(const std::string& name); // shows on its sides for which shop or motel it drives
	void OnTake(Ref<Box> box); // call when the player takes a box out
	void AutoUnloadByRV();     // from now on the driver puts the boxes down
	void PlayDoorAnim(bool open);
	void OPERATION(ExitAnimState)();
	void OnEveryFrame() override;

protected:
	void OnRouteEnd() override;

private:
	Routine Unload();
	Routine PutDown(Ref<Box> box);
	void LoadBoxes();

	Shared<PlacedDelivery> load;
	std::vector<Ref<SceneObject>> exitRoute;
	float usualSpeed = 0;
	bool hasBraked = false, isLeaving = false;
};

// An offer at the waiting truck: for an ad, its driver puts the boxes down.
class AutoUnloadByRV : public AdOffer {
protected:
	void OnWatched() override;
};
