#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "game/player/world/VehicleType.h"

class SoundSource;
class TrolleyCollision;

// The player's side of riding: getting on and off, speed, and how long a borrowed ride lasts.
class PlayervehicleInteraction : public Behaviour {
public:
	Ref<SceneObject> FIELD(hoverBoard);   // under the player's feet
	Ref<SceneObject> FIELD(trollyParent); // holds the trolley while it is pushed
	SoundName FIELD(hoverbaordSound);
	SoundName FIELD(trollySound);
	Ref<SoundSource> FIELD(audioSource);
	Ref<SceneObject> FIELD(exitButton); // shown while the player rides

	Ref<SceneObject> ridingVehicle;
	SoundName currentClip;
	::VehicleType VehicleType = ::VehicleType::Walk;
	float acquireTime = 0; // seconds left of a timed ride
	bool startTimer = false, isPurchasedVehicle = false, isTimeBasedVehicle = false;
	Ref<TrolleyCollision> trolleyCollision;
	int recentAcquiredVehicleId = -1; // the lent hoverboard that the player rode last; -1: it was his own
	Event<bool> onBoardTaken; // raised when the player gets a hoverboard, or mounts a lent one again; true: he has just watched the ads for it
	Event<> onBoardLeft;

	void OnEveryFrame() override;

	void EnterVechicle(float speed, ::VehicleType vechicleType, float time, int spawnedIndex, Ref<SceneObject> vehicle, bool isPurchased, int vehicleId);
	void EnterVechicleAgain(float speed, ::VehicleType vechicleType, int spawnedIndex, Ref<SceneObject> vehicle, int vehicleId);
	void ExitVehicle();
	void OPERATION(OnExitVehicle)();
	bool IsRiding() const { return VehicleType != ::VehicleType::Walk; }
	static bool WasUsed(::VehicleType type); // returns whether the player has ever used such a vehicle, and needs no hint
	Ref<SceneObject> GetRidingVehicle() const { return ridingVehicle; }
	Vec3 PlaceForBoard() const; // returns where to put a hoverboard down: in front of the player, or below him if a wall is there
	void SetAndStartVehicleAcquiringTime(float days);
	void MountHoverBoard();
	void StopJumpForHoverBoard();

private:
	void Mount(float speed, ::VehicleType vechicleType, Ref<SceneObject> vehicle, int vehicleId, bool showsTimer);
	void MountTrolley(float speed);
	void MountBoard(float speed, bool showsTimer);
	Routine GetGoing(float speed);
	void UseSound(const SoundName& sound);
	void EndTimedRide();
	void LeaveTrolley();
	void LeaveBoard();
};
