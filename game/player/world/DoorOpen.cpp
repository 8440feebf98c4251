#include "game/player/world/DoorOpen.h"

#include "engine/core/Register.h"
#include "engine/core/ShareInFrame.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/player/items/FreeGround.h"
#include "game/shell/SceneMarks.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(DoorOpen)

void DoorOpen::OnFirstFrame() {
	const Ref<SceneObject> turning = isSlidingUp ? Object()->Child(0) : Object();
	initialDoorAngle = turning->LocalRotation().ToAngles();
	IfThere(GameController::instance)->changeGameStatus.Subscribe({this, [this](bool) {
		if (IsBlocked())
			OnCustomerOpenDoor(); // the trolley has stood there since the last game
	}});
}

// ---- hints and taps

void DoorOpen::OnHoverItems() {
	Hint(isLock && wasTried ? "Locked" : interactName, HoverInstructionType::Unknown);
	if (tapOpenOnly)
		OfferAction();
	lookOffer.takesTap = true; // so that a tap opens it also while the player carries something that can't stand there
	OfferOutline(Object());
}

void DoorOpen::OnInteract() {
	wasTried = true;
	if (!isLock)
		InteractWithDoor(!isOpen);
}

void DoorOpen::TurnOffOutline() { wasTried = false; }

// ---- people at the door

void DoorOpen::OnCustomerOpenDoor() {
	if (!isLock)
		InteractWithDoor(true);
}

void DoorOpen::OnCustomerCloseDoor() {
	InteractWithDoor(false);
}

void DoorOpen::OnPlayerEnterTrigger(bool open) {
	if (open && isLock)
		return;
	InteractWithDoor(open);
	PlayDoorSound(open);
}

void DoorOpen::PlayDoorSound(bool open) {
	if (!IsEnabled())
		return;
	const Ref<SoundController> sounds = SoundController::instance;
	if (!sounds)
		return;
	if (open)
		sounds->PlayInGameSound(doorOpenSound.IsEmpty() ? sounds->doorOpenSound : doorOpenSound);
	else
		sounds->PlayInGameSound(doorCloseSound.IsEmpty() ? sounds->doorCloseSound : doorCloseSound);
}

// ---- moving the leaves

// Starts the motion. A door that turns back half-way keeps its progress.
void DoorOpen::InteractWithDoor(bool open) {
	if (open == isOpen)
		return;
	isOpen = open;
	isInInteraction = true;

	const float angle = open ? doorOpenAngle : doorCloseAngle;
	if (isSlidingDoor) {
		targetPositions = open ? doorsOpenPositions : doorClosePositions;
		if (isSlidingUp)
			targetRotation = Quat::FromAngles({angle, initialDoorAngle.y, initialDoorAngle.z});
	} else if (isWindow) {
		targetScale = Object()->Child(0)->LocalScale();
		targetScale.y = angle;
	} else {
		targetRotation = Quat::FromAngles({initialDoorAngle.x, angle, initialDoorAngle.z});
	}
}

bool DoorOpen::IsBlocked() const {
	return std::ranges::any_of(Object()->FindAllBelow<BoxCollider>(), [](const Ref<BoxCollider>& leaf) {
		const Pose pose = leaf->Object()->WorldPose();
		const Vec3 core{leaf->size.x * pose.scale.x, leaf->size.y * pose.scale.y, 0}; // without its thickness: things may lean against a leaf
		return std::ranges::any_of(FindCollidersInBox(leaf->WorldBounds().Centre(), core, pose.rotation, LayerBit(movingLayer)), &IsLoose);
	});
}

// Moves the leaves by a growing share of the way that is left, so that they slow down at the end.
void DoorOpen::OnEveryFrame() {
	if (!isInInteraction)
		return;
	if (!isOpen && IsBlocked())
		InteractWithDoor(true);
	MoveLeaves(ShareInFrame(transition));
	transition += FrameTime() * smooth;
	if (transition >= 1) {
		MoveLeaves(1);
		isInInteraction = false;
		transition = 0;
	}
}

void DoorOpen::MoveLeaves(float t) {
	const Quat ownRotation = Object()->LocalRotation();
	if (isSlidingDoor) {
		for (int i = 0; i < Object()->ChildCount(); i++) {
			const Ref<SceneObject> leaf = Object()->Child(i);
			if (i >= int(targetPositions.size())) {
				LogInfo("Invalid Door Close Position");
				continue;
			}
			leaf->SetLocalPosition(Lerp(leaf->LocalPosition(), targetPositions[i], t));
			if (isSlidingUp)
				leaf->SetLocalRotation(Slerp(ownRotation, targetRotation, transition));
		}
	} else if (isWindow) {
		const Ref<SceneObject> pane = Object()->Child(0);
		pane->SetLocalScale(Lerp(pane->LocalScale(), targetScale, t));
	} else {
		Object()->SetLocalRotation(Slerp(ownRotation, targetRotation, t));
	}
}
