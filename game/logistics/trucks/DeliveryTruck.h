#pragma once
#include "game/business/AdOffer.h"
#include "game/business/cars/RoadVehicle.h"

class Box;
class Label;
class TruckDriver;
struct PlacedDelivery;

// Brings one truckload: it turns into the yard, its driver opens the doors, the player takes the boxes out or has them put down,
// and when it is empty it drives off.
class DeliveryTruck : public RoadVehicle {
public:
	Ref<SceneObject> FIELD(boxSpawnPointsParent); // a place for each box, the first ones at the doors
	Ref<SceneObject> FIELD(itemSpwanPoint);       // on the ground behind them
	Ref<TruckDriver> FIELD(driver);
	Ref<SceneObject> FIELD(autoUnloadRVBtn);
	std::vector<Ref<Label>> FIELD(motelNameTexts); // painted on its sides

	std::vector<Ref<Box>> deliveryTruckBoxes; // still in it
	bool autoDeliveryOn = false; // the boxes are put down for the player

	void Deliver(Shared<PlacedDelivery> load, std::vector<Ref<SceneObject>> entry, std::vector<Ref<SceneObject>> exit);
	void Hurry();
	void SetGunShopName(const std::string& name); // or the motel's: for whom it drives
	void OnTake(Ref<Box> box); // the player does
	void AutoUnloadByRV();     // from now on
	void PlayDoorAnim(bool open);
	void OPERATION(ExitAnimState)();
	void OnEveryFrame() override;

protected:
	void OnPlayerInWay() override;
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

// The waiting driver puts the boxes down for an ad.
class AutoUnloadByRV : public AdOffer {
protected:
	void OnWatched() override;
};
