/*
 * Leads a guest from the desk through changing room and machines to the way out. Admit reserves
 * the first place, takes the fee and starts Train, which runs the other routines one after
 * another. The field place links them: it names the machine and point that the guest holds, and an
 * empty one ends the training. Exercise waits for isExercising, which OnAnimationComplete clears
 * when the guest's last clip calls it. A machine can disappear during a wait, so the routines
 * check it again before they use it.
 */
#include "game/leisure/gym/GymCustomer.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "engine/render/Animator.h"
#include "engine/render/Model.h"
#include "game/leisure/gym/GymMachine.h"
#include "game/player/world/DoorOpen.h"
#include "game/progression/ChallengesManager.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(GymCustomer)

static constexpr std::size_t mostExercises = 2;
static constexpr float changingSeconds = 1, doorSeconds = 0.4f, lastStepSeconds = 0.3f, standingSeconds = 0.2f;

// ---- at the desk

void GymCustomer::Admit(const GymPlace& free, bool byPlayer) {
	// The point is reserved while the guest is still at the desk. Otherwise the next guest could
	// be given the same one while this guest walks and changes.
	ReservePlace(free);
	Pay(float(gymFees));
	GymManager::instance->OnAcceptCustomer();
	if (byPlayer)
		EarnXP(checkInXP, true);
	LeaveQueue();
	Train();
}

void GymCustomer::OnRejectGymRequest() {
	GymManager::instance->OnDeclineCustomer();
	LeaveQueue();
	Leave();
}

// ---- on the machines

bool GymCustomer::HasUsed(const GymMachine& machine) const {
	return std::ranges::any_of(usedMachines, [&](const Ref<GymMachine>& used) { return used.Get() == &machine; });
}

// An empty place is only stored, which stops the loop in Train. A machine counts as used from its
// reservation on, even if the guest only waits there, so GetFreeMachine won't offer it to him
// again.
void GymCustomer::ReservePlace(const GymPlace& newPlace) {
	place = newPlace;
	if (!place.machine)
		return;
	place.machine->ReservePoint(place.point, place.isWaiting, this);
	usedMachines.push_back(place.machine);
}

Routine GymCustomer::Train() {
	// The name is copied before the first change replaces the model, since the guest needs it to
	// get his own clothes back.
	const std::string ownClothes = Find<Model>()->model.name;
	Await(Change(customerGymCloth, sizeInGym));
	while (place.machine) {
		Await(WaitForTurn());
		// The machine may have gone while the guest waited. He then skips the exercise and looks
		// for another, but the lost one still counts as used.
		if (place.machine)
			Await(Exercise());
		// After the first machine usedMachines has one entry, so 1 < 2 and a second place is
		// sought. After the second, 2 < 2 fails and the empty GymPlace ends the loop.
		ReservePlace(usedMachines.size() < mostExercises ? GymManager::instance->GetFreeMachine(this) : GymPlace());
	}
	Await(Change(ModelName{ownClothes}, 1));
	if (isContestCustomer)
		IfThere(ChallengesManager::instance)->OnUpdateChallengeProgress("CT_6", 1);
	Leave();
}

// Returns a changing room to which no other guest goes, or else any.
Ref<SceneObject> GymCustomer::ChooseChangingRoom() const {
	const std::vector<Ref<GymCustomer>> guests = Scene()->FindAllBelow<GymCustomer>();
	for (const Ref<SceneObject>& room : GymManager::instance->changingRoomPoints)
		if (std::ranges::none_of(guests, [&](const Ref<GymCustomer>& guest) { return guest->changingRoom == room; }))
			return room;
	// Reached when each room is claimed: with two rooms and two guests changing, a third guest
	// shares one of them.
	return AnyOf(GymManager::instance->changingRoomPoints);
}

// Changes behind the closed door of a changing room.
Routine GymCustomer::Change(ModelName clothes, float size) {
	// Claimed before the walk, so that guests who choose meanwhile see the room as taken. The
	// claim lasts until the door has had its time to open again.
	changingRoom = ChooseChangingRoom();
	const Ref<DoorOpen> door = changingRoom->Parent()->FindBelow<DoorOpen>();
	Await(GoTo(changingRoom));
	IfThere(door)->OnCustomerCloseDoor();
	Await(Seconds(changingSeconds));
	Find<Model>()->Show(clothes.name);
	Object()->SetLocalScale(Vec3::All(size));
	IfThere(door)->OnCustomerOpenDoor();
	Await(Seconds(doorSeconds));
	changingRoom = none;
}

Routine GymCustomer::WaitForTurn() {
	if (!place.isWaiting)
		co_return;
	const Ref<SceneObject> point = place.machine->waitingPoints.at(std::size_t(place.point));
	Await(GoTo(point));
	if (point)
		SettleAt(point);
	// Asks the machine again and again, because a turn comes only when a point to train is free
	// and no guest stands ahead. It also ends if the machine disappears.
	Await(Until([this] { return !place.machine || place.machine->NextPointFor(this) >= 0; }));
	if (!place.machine)
		co_return;
	place = {place.machine, place.machine->NextPointFor(this), false};
	// Goes straight to the machine, which gives up the waiting point in the same call.
	// ReservePlace would enter the machine in usedMachines a second time, and the guest would
	// leave after a single machine.
	place.machine->ReservePoint(place.point, false, this);
}

Routine GymCustomer::Exercise() {
	// Kept apart from place for the whole exercise; it turns none if the machine disappears, and
	// each wait below is followed by a check.
	const Ref<GymMachine> machine = place.machine;
	const Ref<SceneObject> begin = machine->exercisePoints.at(std::size_t(place.point));
	Await(GoTo(begin));
	if (!machine)
		co_return;
	agent->Disable();
	anim->Set(walking, 1);
	SettleAt(begin); // the first clip begins exactly at the point
	Await(Seconds(lastStepSeconds));
	anim->Set(walking, 0);
	Await(Seconds(standingSeconds)); // the clips of the machines begin with a person who stands
	if (!machine)
		co_return;
	const Ref<SceneObject> at = machine->machinePos ? machine->machinePos : begin;
	Object()->SetPosition(at->Position());
	Object()->SetRotation(at->Rotation());
	// Set before the clip starts, so that the end of the clips can clear it and let the wait below
	// finish.
	isExercising = true;
	machine->StartExercise();
	anim->Set("ExcerciseType", float(AnyOf(machine->exerciseType)));

	Await(Seconds(RandomInt(shortestExercise, longestExercise + 1)));
	if (machine)
		machine->StopExercise();
	anim->Set("ExcerciceEnd", 1);
	Await(Until([this] { return !isExercising; }));
	// The point is released only after the closing clip, so the next guest isn't called while this
	// one is still getting up.
	if (machine)
		machine->Release(this);
}

// Ends the exercise, and puts the guest at the exercise point, where the last clip ends.
void GymCustomer::OnAnimationComplete() {
	if (place.machine)
		Object()->SetPosition(place.machine->exercisePoints.at(std::size_t(place.point))->Position());
	anim->Set("ExcerciseType", -1);
	anim->Set("ExcerciceEnd", -1);
	anim->ShowNow();
	isExercising = false;
}

// ---- what the guest holds

void GymCustomer::ShowBar(bool show) {
	// The bar in the hands and the one on the machine are switched together, so that the same bar
	// isn't seen twice.
	benchPressBar->Activate(show);
	if (place.machine)
		place.machine->ShowTaken(show);
}

void GymCustomer::ShowDumbbells(bool show) {
	for (const Ref<SceneObject>& dumbbell : dumbbells)
		dumbbell->Activate(show);
}

// ---- hints and taps

void GymCustomer::OnHoverItems() {
	Hint(customerName, HoverInstructionType::Unknown);
	OfferOutline(Object());
}
