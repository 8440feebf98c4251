/*
 * Puts the player on a vehicle and takes him off again. Both ways of entering lead to Mount, which
 * sets ridingVehicle and VehicleType and hands over to the part for a trolley or a hoverboard;
 * ExitVehicle undoes this and returns to Walk. In between, OnEveryFrame counts down the time of a
 * lent board and the pushing time until the trolley offer. What is left of acquireTime outlasts
 * the ride, so a lent board can be mounted again for the rest.
 */
#include "game/player/world/PlayervehicleInteraction.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/data/Preferences.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/physics/CharacterMotor.h"
#include "engine/physics/Physics.h"
#include "engine/render/Animator.h"
#include "engine/render/Effects.h"
#include "game/player/controls/Charactercontroller.h"
#include "game/player/controls/Controllerinputmanager.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/world/PlayerVechicle.h"
#include "game/player/world/Playervehiclemanager.h"
#include "game/player/world/TrolleyCollision.h"
#include "game/shell/SceneMarks.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"

REGISTER(PlayervehicleInteraction)

static constexpr float pushingView = 2.2f, standingView = 1.8f; // metres: the height of the eyes behind a trolley, and on foot
// In metres too: how high a board lies above the player's position, how far ahead must be free for
// it, and the height at which this is probed.
static constexpr float boardLift = 0.26f, boardRoom = 1.3f, kneeHeight = 0.5f;
static constexpr int ridesUntilOffer = 10;

// A boost replaces the usual speed and isn't added to it: with 6 as usual and a boost of 9 the
// result is 9. ExitVehicle uses this for walking as well, so a boost outlasts the ride.
static float RidingSpeed(float usual) {
	const float boosted = Controlsmanager::instance->boostedSpeed;
	return boosted > 0 ? boosted : usual;
}

// Mount writes this key and WasUsed reads it. It contains the text of the type, so if that text
// changes, marks already stored are no longer found.
static std::string UsedKey(VehicleType type) {
	return Format("Is{0}Used", type);
}

static void SetColliders(const Ref<SceneObject>& object, bool enable) {
	for (const Ref<Collider>& collider : object->FindAllBelow<Collider>())
		collider->Enable(enable);
}

// ---- getting on

void PlayervehicleInteraction::EnterVechicle(float speed, ::VehicleType vechicleType, float time, int, Ref<SceneObject> vehicle, bool isPurchased, int vehicleId) {
	isPurchasedVehicle = isPurchased;
	// Only a hoverboard is timed; for a trolley the time left of a lent board stays untouched.
	if (vechicleType == ::VehicleType::HoverBoard)
		acquireTime = GameController::instance->SecondsOf(time);
	Mount(speed, vechicleType, vehicle, vehicleId, !isPurchased);
}

// Mounts a vehicle that is lent already. The time left of the ride goes on.
void PlayervehicleInteraction::EnterVechicleAgain(float speed, ::VehicleType vechicleType, int, Ref<SceneObject> vehicle, int vehicleId) {
	Mount(speed, vechicleType, vehicle, vehicleId, true);
}

void PlayervehicleInteraction::Mount(float speed, ::VehicleType vechicleType, Ref<SceneObject> vehicle, int vehicleId, bool showsTimer) {
	// Both are set before the parts below run, because these work on ridingVehicle. MountTrolley
	// takes them back when it refuses, which is how IsRiding shows the failure further down.
	ridingVehicle = vehicle;
	VehicleType = vechicleType;
	if (vechicleType == ::VehicleType::Trolly) {
		MountTrolley(speed);
	} else if (vechicleType == ::VehicleType::HoverBoard) {
		recentAcquiredVehicleId = vehicleId;
		MountBoard(speed, showsTimer);
	}
	if (!IsRiding())
		return; // the player's hands were full
	IfThere(exitButton)->Activate();
	UIController::instance->ShowVehicleRVPanel(false); // its ad would put the player on a second vehicle
	SetPreference(UsedKey(VehicleType), 1);
}

bool PlayervehicleInteraction::WasUsed(::VehicleType type) {
	return GetPreference(UsedKey(type), 0) == 1;
}

void PlayervehicleInteraction::UseSound(const SoundName& sound) {
	currentClip = sound;
	if (audioSource)
		audioSource->sound = sound;
}

void PlayervehicleInteraction::MountTrolley(float speed) {
	const Ref<GameController> game = GameController::instance;
	const Ref<Controlsmanager> controls = Controlsmanager::instance;
	// Checked before anything else changes, so only the three values that EnterVechicle and Mount
	// have just set need to be taken back.
	if (game->currentPicketItem) {
		Say("Already picked item!");
		ridingVehicle = none;
		VehicleType = ::VehicleType::Walk;
		isPurchasedVehicle = false;
		return;
	}
	Report("usingtrolley");
	UseSound(trollySound);
	// Found by number and not by name, so the order of the trolley's children matters.
	trolleyCollision = ridingVehicle->Child(1)->Find<TrolleyCollision>();
	// Asking uses up an offer, so this isn't a harmless question. If one is left, usingTrolley
	// starts the countdown in OnEveryFrame.
	if (const Ref<Playervehiclemanager> vehicles = Playervehiclemanager::instance; vehicles && vehicles->CanDisplayPromoPanel(::VehicleType::Trolly))
		vehicles->usingTrolley = true;

	controls->charactercontroller->SetFollwTargetPos(pushingView);
	ridingVehicle->Activate();
	// The parent comes first, since the position and rotation set next are relative to it.
	ridingVehicle->PutUnder(trollyParent);
	ridingVehicle->SetLocalPosition({});
	ridingVehicle->SetLocalRotation({});
	Highlight(ridingVehicle, false);
	SetColliders(ridingVehicle, false);
	IfThere(ridingVehicle->Find<NavObstacle>())->Disable();
	ridingVehicle->Child("pushed")->Activate(); // people walk around it, as they do around the player
	// This collider is below the trolley too, so SetColliders has just turned it off; it must be
	// enabled after that call.
	const Ref<Collider> guard = trolleyCollision->Find<Collider>();
	IfThere(guard)->Enable(); // this collider notices what is in the trolley's way
	IfThere(Find<CharacterMotor>())->Push(guard);
	controls->UpdateCharacterSpeed(RidingSpeed(speed));
	game->SetTrolleyMounting(true);
	ridingVehicle->Find<PlayerVechicle>()->EnableContainerItemColliders(false);
}

// The board in the world is hidden and the one under the player's feet is shown instead. He stands
// still at first, jumps after 0.8 seconds, and at about 1 second the jump ends and GetGoing gives
// him his speed.
void PlayervehicleInteraction::MountBoard(float speed, bool showsTimer) {
	const Ref<UIController> screen = UIController::instance;
	ridingVehicle->Deactivate();
	Report("usinghoverboard");
	UseSound(hoverbaordSound);
	// Nothing here sets this back after the ride; it is startTimer, cleared by ExitVehicle, that
	// stops the clock.
	isTimeBasedVehicle = true;
	Controlsmanager::instance->UpdateCharacterSpeed(0);
	if (const Ref<Playervehiclemanager> vehicles = Playervehiclemanager::instance)
		vehicles->usingHoverBoard = true;
	hoverBoard->Activate();
	if (const Ref<Animator> board = hoverBoard->Find<Animator>()) {
		board->SetFlag("mount", true);
		board->SetFlag("unmount", false);
	}
	GetGoing(speed);
	CallAfter(0.8, &PlayervehicleInteraction::MountHoverBoard);
	startTimer = true;
	if (showsTimer) {
		screen->playerVehicleTimerContainer->Activate();
		screen->EnableTimerContainerBtn();
	}
}

Routine PlayervehicleInteraction::GetGoing(float speed) {
	Await(Seconds(1));
	// If the player has got off within this second, ridingVehicle is empty and the walking speed
	// set by ExitVehicle must stay.
	if (ridingVehicle)
		Controlsmanager::instance->UpdateCharacterSpeed(RidingSpeed(speed));
}

void PlayervehicleInteraction::MountHoverBoard() {
	IfThere(Find<Controllerinputmanager>())->MakePlayerJump();
	CallAfter(0.2, &PlayervehicleInteraction::StopJumpForHoverBoard);
}

void PlayervehicleInteraction::StopJumpForHoverBoard() {
	IfThere(Find<Controllerinputmanager>())->StopJump();
}

void PlayervehicleInteraction::SetAndStartVehicleAcquiringTime(float days) {
	// Replaces the time left and doesn't add to it.
	acquireTime = GameController::instance->SecondsOf(days);
	startTimer = true;
}

// ---- riding

void PlayervehicleInteraction::OnEveryFrame() {
	// On a vehicle of his own the player has neither a time limit nor a countdown to the trolley
	// offer, although MountBoard sets startTimer for a bought board too.
	if (isPurchasedVehicle)
		return;
	const Ref<Playervehiclemanager> vehicles = Playervehiclemanager::instance;
	if (startTimer && isTimeBasedVehicle) {
		acquireTime -= FrameTime();
		if (acquireTime <= 0) {
			EndTimedRide();
			return;
		}
		// Each second left is shown as a minute: 125.7 becomes 125 and reads 2H : 5M.
		const int left = int(acquireTime);
		ShowPlain(UIController::instance->playerVechicleTimerText, Format("{0}H : {1}M", left / 60, left % 60));
	}
	if (vehicles && vehicles->usingTrolley) {
		// The timer isn't refilled between rides, so three rides of 40 seconds use up 120.
		// Clearing usingTrolley below keeps the offer from being raised again in the next frame.
		vehicles->trollyTimer -= FrameTime();
		if (vehicles->trollyTimer <= 0) {
			vehicles->usingTrolley = false;
			vehicles->onWorthOffering.Raise(VehicleType, false);
		}
	}
}

void PlayervehicleInteraction::EndTimedRide() {
	const Ref<Playervehiclemanager> vehicles = Playervehiclemanager::instance;
	// Copied because ExitVehicle sets VehicleType to Walk. As acquireTime has run out, LeaveBoard
	// gives the board back to its lender.
	const ::VehicleType type = VehicleType;
	ExitVehicle();
	if (vehicles && vehicles->CanDisplayPromoPanel(type))
		vehicles->onWorthOffering.Raise(type, false);
	startTimer = false;
}

// ---- getting off

void PlayervehicleInteraction::OnExitVehicle() {
	// This check stands only here, where the player himself asks to get off; ExitVehicle doesn't
	// repeat it.
	const bool isPushing = VehicleType == ::VehicleType::Trolly;
	if (isPushing && trolleyCollision && !trolleyCollision->CanBeLeft()) {
		Say("Move the Trolley to a proper spot first!");
		return;
	}
	Report(isPushing ? "unmounttrolley" : "unmounthoverboard");
	ExitVehicle();
}

void PlayervehicleInteraction::ExitVehicle() {
	const Ref<Playervehiclemanager> vehicles = Playervehiclemanager::instance;
	const Ref<Controlsmanager> controls = Controlsmanager::instance;
	// Kept for the offer at the end, when VehicleType is already Walk.
	const ::VehicleType type = VehicleType;
	startTimer = false;
	if (type == ::VehicleType::Trolly) {
		if (vehicles)
			vehicles->usingTrolley = false;
		controls->charactercontroller->SetFollwTargetPos(standingView);
		if (!ridingVehicle)
			return;
		LeaveTrolley();
	} else if (type == ::VehicleType::HoverBoard) {
		IfThere(hoverBoard->Find<Animator>())->SetFlag("unmount", true);
		hoverBoard->Deactivate();
		if (vehicles)
			vehicles->usingHoverBoard = false;
		if (!ridingVehicle)
			return;
		LeaveBoard();
	}

	// Cleared only now, since LeaveTrolley and LeaveBoard still need it.
	ridingVehicle = none;
	VehicleType = ::VehicleType::Walk;
	IfThere(exitButton)->Deactivate();
	UIController::instance->playerVehicleTimerContainer->Deactivate();
	UIController::instance->CheckToDisableTimerContainer();
	controls->UpdateCharacterSpeed(RidingSpeed(controls->characterMoveSpeed));
	isPurchasedVehicle = false;
	// The first offer can come after the tenth ride; the count then restarts at -1, so the next
	// needs eleven. CanDisplayPromoPanel is asked last, because asking uses up an offer. If it
	// refuses, the count goes on and it is asked again after each ride.
	if (vehicles && ++vehicles->totalVehicleUsedCount >= ridesUntilOffer && vehicles->CanDisplayPromoPanel(type)) {
		vehicles->onWorthOffering.Raise(type, true);
		vehicles->totalVehicleUsedCount = -1;
	}
}

void PlayervehicleInteraction::LeaveTrolley() {
	if (const Ref<CharacterMotor> motor = Find<CharacterMotor>()) {
		motor->Push(none);
		motor->Ignore(ridingVehicle->Child("handle")->Find<Collider>()); // it is solid where the player stands: with his back to a wall, he couldn't move
	}
	ridingVehicle->PutUnder(none);
	Highlight(ridingVehicle, false);
	SetColliders(ridingVehicle, true);
	IfThere(trolleyCollision->Find<Collider>())->Disable(); // this collider is higher than the trolley's bed, and boxes would lie on it
	ridingVehicle->Child("pushed")->Deactivate();
	IfThere(ridingVehicle->Find<NavObstacle>())->Enable();
	GameController::instance->SetTrolleyMounting(false);
	// Comes after the trolley has been detached, as it also saves the places of the things in the
	// basket.
	ridingVehicle->Find<PlayerVechicle>()->EnableContainerItemColliders(true);
}

Vec3 PlayervehicleInteraction::PlaceForBoard() const {
	const Ref<SceneObject> player = Controlsmanager::instance->Object();
	const Vec3 ahead = player->Rotation().Forward();
	// A ray at knee height looks 1.3 metres ahead, ignoring areas. With a free way, a player at
	// the origin who faces z gets the board at (0, 0.26, 1); with a wall there, at (0, 0.26, 0).
	const bool isBlocked = bool(CastRay(player->Position() + Vec3{0, kneeHeight, 0}, ahead, boardRoom, allLayers & ~LayerBit(areaLayer), Triggers::Ignore));
	return player->Position() + (isBlocked ? Vec3() : ahead) + Vec3{0, boardLift, 0};
}

// Puts the board down: with time left, where the player gets off; else back to where it is lent. No board is lent to a player who has bought one.
void PlayervehicleInteraction::LeaveBoard() {
	const Ref<PlayerVechicle> board = ridingVehicle->Find<PlayerVechicle>();
	const Ref<Playervehiclemanager> vehicles = Playervehiclemanager::instance;
	// The time of a bought board never runs down, so it is put down here too.
	if (acquireTime > 0) {
		ridingVehicle->SetPosition(PlaceForBoard());
		Highlight(ridingVehicle, false);
		IfThere(ridingVehicle->Find<Animator>())->Disable();
	} else {
		board->ReturnToLender();
	}
	// The board has been hidden since MountBoard. Without a manager, none counts as bought, and a
	// lent board shows again.
	ridingVehicle->Activate(board->purchasedVehicle || !vehicles || !vehicles->IsVehiclePurchased(::VehicleType::HoverBoard));
	onBoardLeft.Raise();
}
