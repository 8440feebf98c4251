/*
 * Keeps track of who trains and who waits at a machine, and runs the machine's clips and sound
 * along with the guest's exercise. Two lists hold the guests at the index of their point. A guest
 * reserves a point, asks NextPointFor while he waits, calls StartExercise and StopExercise, and
 * finally Release. A guest in either list makes the machine busy.
 */
#include "game/leisure/gym/GymMachine.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "game/leisure/gym/GymCustomer.h"

#include <algorithm>

REGISTER(GymMachine)

enum { rests, works, finishes }; // states in the machine's animator

// ---- guests at the machine

static int FirstFree(const std::vector<Ref<GymCustomer>>& guests, std::size_t points) {
	// The lists grow only when points are reserved, so an index beyond their end is free too. With
	// three points and one guest at index 0, the result is 1.
	for (std::size_t i = 0; i < points; i++)
		if (i >= guests.size() || !guests[i])
			return int(i);
	return -1;
}

bool GymMachine::IsFor(const GymCustomer& guest) const {
	return isJoined && !isObjectInteracting && gymMachineCategory == guest.gymCustomerMembership && !guest.HasUsed(*this);
}

// Returns a free point to wait or to train. As long as somebody waits, no point to train counts as free.
int GymMachine::FreePoint(bool isWaiting) const {
	if (isWaiting)
		return FirstFree(waitingGuests, waitingPoints.size());
	const bool doesSomebodyWait = std::ranges::any_of(waitingGuests, [](const Ref<GymCustomer>& guest) { return bool(guest); });
	// Without this, a newcomer could take a freed point ahead of those who wait; they get theirs
	// through NextPointFor.
	return doesSomebodyWait ? -1 : FirstFree(trainingGuests, exercisePoints.size());
}

// The turn goes to the guest at the lowest occupied waiting point, whatever the order of arrival.
// With guests at points 1 and 2, the one at 2 gets -1 even if two exercise points are free.
int GymMachine::NextPointFor(Ref<GymCustomer> waiting) const {
	const auto next = std::ranges::find_if(waitingGuests, [](const Ref<GymCustomer>& guest) { return bool(guest); });
	return next != waitingGuests.end() && *next == waiting ? FirstFree(trainingGuests, exercisePoints.size()) : -1;
}

void GymMachine::ReservePoint(int point, bool isWaiting, Ref<GymCustomer> guest) {
	// Frees what the guest held before, so he holds one point at a time and moves from waiting to
	// training in one call.
	Release(guest);
	std::vector<Ref<GymCustomer>>& guests = GuestsAt(isWaiting);
	// Grows the list if needed and never shrinks it: point 2 in an empty list makes three entries,
	// of which the first two stay free.
	guests.resize(std::max(guests.size(), std::size_t(point) + 1));
	guests[std::size_t(point)] = guest;
}

void GymMachine::Release(Ref<GymCustomer> guest) {
	std::ranges::replace(trainingGuests, guest, Ref<GymCustomer>());
	std::ranges::replace(waitingGuests, guest, Ref<GymCustomer>());
}

std::string GymMachine::WhyBusy() const {
	const auto isThere = [](const Ref<GymCustomer>& guest) { return bool(guest); };
	return std::ranges::any_of(trainingGuests, isThere) || std::ranges::any_of(waitingGuests, isThere) ? "Machine is currently in use" : "";
}

// ---- animation and sound, in step with the guest's exercise

void GymMachine::StartExercise() {
	IfThere(Find<Animator>())->Set("MachineState", works);
	// The sound and the working clip start together after this delay, while the animator changes
	// its state at once.
	CallAfter(workingAfter, &GymMachine::BeginWorking);
}

void GymMachine::BeginWorking() {
	IfThere(Find<SoundSource>())->Play();
	if (!workingClip.empty())
		Find<ClipPlayer>()->Play(workingClip);
}

void GymMachine::StopExercise() {
	IfThere(Find<Animator>())->Set("MachineState", finishes);
	// An exercise that ends before the delay is over would otherwise start the sound and clip
	// after the guest has stopped.
	CancelCalls(&GymMachine::BeginWorking);
	IfThere(Find<SoundSource>())->Stop();
	if (!workingClip.empty())
		Find<ClipPlayer>()->Stop();
}

void GymMachine::OnAnimationComplete() { Find<Animator>()->Set("MachineState", rests); }

void GymMachine::ShowTaken(bool taken) {
	if (takenClip.empty())
		return;
	if (taken)
		Find<ClipPlayer>()->Play(takenClip, 0);
	else
		Find<ClipPlayer>()->Stop();
}
