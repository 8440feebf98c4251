#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

// A door, a window or a shutter. It opens when it is tapped, when somebody enters the zone in front of it, and when the business that owns
// it says so. It doesn't close through a thing that stands in its way.
class DoorOpen : public Behaviour, public InteractableObjects {
public:
	bool FIELD(isWindow) = false; // true: the first child grows and shrinks instead of turning
	bool FIELD(isOpen) = false;
	bool FIELD(isLock) = false;   // true: the door can't be opened; an open one can still close
	bool FIELD(tapOpenOnly) = false;
	int FIELD(doorRoomId) = -1;
	float FIELD(doorOpenAngle) = 0; // degrees about y, or about x for a rolling door; for a window, its height as a scale
	float FIELD(doorCloseAngle) = 0;
	float FIELD(smooth) = 1;        // a motion takes 1 / smooth seconds
	std::string FIELD(interactName);
	bool FIELD(isSlidingDoor) = false; // true: the children are leaves that slide
	std::vector<Vec3> FIELD(doorClosePositions);
	std::vector<Vec3> FIELD(doorsOpenPositions);
	bool FIELD(isSlidingUp) = false; // true: the leaves roll as they slide
	SoundName FIELD(doorOpenSound);
	SoundName FIELD(doorCloseSound);

	void OnFirstFrame() override;
	void OnEveryFrame() override;

	void OnHoverItems() override;
	void OnInteract() override;
	void TurnOffOutline() override;

	void InteractWithDoor(bool open);
	void OnCustomerOpenDoor();
	void OnCustomerCloseDoor();
	void OnPlayerEnterTrigger(bool open);
	void PlayDoorSound(bool open);

private:
	bool IsBlocked() const; // returns whether the door is touching a thing, such as the trolley
	void MoveLeaves(float t);

	Vec3 initialDoorAngle;
	std::vector<Vec3> targetPositions;
	Vec3 targetScale;
	Quat targetRotation;
	float transition = 0;
	bool isInInteraction = false;
	bool wasTried = false; // the player has tapped the door since he began to look at it
};
