#pragma once
#include "game/business/cars/RoadVehicle.h"
#include "game/player/interaction/InteractableObjects.h"

class CarWashShed;
class DirtMask;
class Image;
class Particles;

enum class CarWasherVehicleStatus { MoveToCarWasher, InQueue, MoveToWashPos, Washing, LeavingWasherShed, Exiting };

// A dirty car. It waits at its shed until the one before it is clean, is washed, pays, backs out and drives away.
class CarWasherVehicle : public RoadVehicle, public InteractableObjects {
public:
	float FIELD(requiredCleanPercentage) = 0.8f; // the square of this number is the share of the mud that has to be washed off
	Ref<SceneObject> FIELD(washCompleteBarCanvas);
	Ref<Image> FIELD(washCompleteBarImg);
	Ref<Particles> FIELD(sparkleEffect);

	CarWasherVehicleStatus vehicleStatus = CarWasherVehicleStatus::MoveToCarWasher;
	bool isOccupied = false; // a worker or the machine washes the car, and decides when it is clean

	void OnFirstFrame() override;
	void OnHoverItems() override {}
	void OnInteract() override; // switches the water of the gun that the player points at it
	void UpdateEnqueueCustomerTarget(int place, Ref<SceneObject> point) override;

	void Wash(Vec3 nozzle, Quat before, Quat now); // removes the mud that the jet has crossed since the last frame
	bool IsRequiredWashingDone() const;
	void SetDirtMaskToBlack(bool canGiveXps); // removes the rest of the mud; the customer pays
	void HighlightTheDustPart();

protected:
	void OnStop() override;
	void OnRouteEnd() override;
	bool MayDriveOn() override;

private:
	float Washed() const; // returns the progress from 0 to 1; 1: clean enough
	void OnReachAtWashPoint();
	void ReverseDelay(); // backs out as soon as no other car is in the way
	Routine DustHighlight();
	void ShowInLook(const char* number, float value);
	void ShowHighlight(float value) { ShowInLook("highlight", value); }
	void ShowFlash(float value) { ShowInLook("flash", value); }

	Ref<CarWashShed> shed;
	Ref<DirtMask> dirt;
	bool isWaiting = false; // true once it was counted among the waiting cars
	bool isHighlighted = false;
};
