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
	float FIELD(requiredCleanPercentage) = 0.8f; // its square is the share of the mud that has to go
	Ref<SceneObject> FIELD(washCompleteBarCanvas);
	Ref<Image> FIELD(washCompleteBarImg);
	Ref<Particles> FIELD(sparkleEffect);

	CarWasherVehicleStatus vehicleStatus = CarWasherVehicleStatus::MoveToCarWasher;
	bool isOccupied = false; // a worker washes it, and says when it is done

	void OnFirstFrame() override;
	void OnHoverItems() override {}
	void OnInteract() override; // switches the water of the gun that the player points at it
	void UpdateEnqueueCustomerTarget(int place, Ref<SceneObject> point) override;

	void Wash(Vec3 nozzle, Quat before, Quat now); // all that the jet has crossed since the last frame
	bool IsRequiredWashingDone() const;
	void SetDirtMaskToBlack(bool canGiveXps); // removes the rest of the mud; the customer pays
	void HighlightTheDustPart();

protected:
	void OnStop() override;
	void OnRouteEnd() override;
	bool MayDriveOn() override;

private:
	float Washed() const; // 1: enough
	void OnReachAtWashPoint();
	void ReverseDelay(); // waits until the others have passed
	Routine DustHighlight();
	void ShowInLook(const char* number, float value);
	void ShowHighlight(float value) { ShowInLook("highlight", value); }
	void ShowFlash(float value) { ShowInLook("flash", value); }

	Ref<CarWashShed> shed;
	Ref<DirtMask> dirt;
	bool isWaiting = false; // true once it was counted among the waiting cars
	bool isHighlighted = false;
};
