/*
 * Lets a coop in a pen take eggs and a hen, and turns the eggs into chicks. A tapped egg passes
 * RefusalReason and flies into a free slot; a hen comes by herself or is called, and while she
 * sits, one routine for each egg counts the time to hatching. When the last egg has hatched, she
 * climbs out and goes back to her pen. The parts share sittingAnimal and isAnimalSitting, which
 * together tell whether the coop is open to another hen.
 */
#include "game/farm/animals/Coop.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Animator.h"
#include "game/business/furniture/Places.h"
#include "game/catalogue/AnimalItemData.h"
#include "game/catalogue/GoodsItemData.h"
#include "game/farm/animals/AnimalAI.h"
#include "game/farm/animals/AnimalBase.h"
#include "game/farm/animals/AnimalManager.h"
#include "game/farm/eggs/Egg.h"
#include "game/farm/eggs/EggManager.h"
#include "game/farm/hub/FarmRecords.h"
#include "game/farm/pens/AnimalPen.h"
#include "game/farm/pens/PensManager.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/progression/tutorial/TutorialManager.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(CoopEggSlot)
REGISTER(Coop)

static constexpr float eggFlightTime = 0.5f;
static constexpr float hatchingTime = 0.3f;
static constexpr float incubationSpread = 5; // seconds by which an egg may hatch sooner or later

// Until this lesson is done, the pen's limits do not count, so that a full pen cannot block the
// player's first egg.
static bool IsFirstEggLesson() {
	return !GameTutorialManager::instance->IsAreaTutorialComplete("Farm_PlaceEggInCoop");
}

PenSlotType Coop::GetSlotType() const { return PenSlotType::Coop; }
bool Coop::Suits(const AnimalPen& pen) const { return std::ranges::any_of(birds, [&](AnimalType bird) { return pen.IsAnimalRelevantToPen(bird); }); }
bool Coop::IsInPen() const { return itemsSavingProps->isPlacedRight && owningPen && slotData; }

// ---- hints and taps

void Coop::OnHoverItems() {
	const Ref<Egg> egg = Held<Egg>();
	if (!egg) {
		if (GameController::instance->currentPickedTool)
			OfferToTool();
		else if (!GameController::instance->currentPicketItem)
			OfferToPick();
		return;
	}
	const int eggs = GetOccupiedCount(), places = int(eggSlots.size());
	if (CanAcceptEgg(egg)) {
		OfferTap(Object(), Format("Tap To Place Egg ({0}/{1})", eggs, places));
		OfferAction(InteractType::Place);
		return;
	}
	// The reasons are tried in order, and the last one is what remains when the coop stands in its
	// pen, has a free slot and suits the egg's kind.
	const std::string refusal = !IsInPen() ? "Place Coop First In The Pen" : eggs == places ? Format("Coop Full ({0}/{1})", eggs, places)
		: egg->sourceAnimalData && !owningPen->IsAnimalRelevantToPen(egg->sourceAnimalData->animalType) ? "Coop Only Accepts " + AllowedAnimals() + " Eggs"
		: "Pen At Max Capacity For Animals";
	Warn(refusal);
}

// The cases exclude one another from the top down: the lesson comes before an egg in hand, an egg
// before a tool, and only empty hands can pick up a coop that is not yet in place.
void Coop::OnInteract() {
	if (IsTappedAgain())
		return;
	const Ref<GameController> game = GameController::instance;
	if (!GameTutorialManager::instance->IsAreaTutorialComplete("Farm_SellEgg"))
		Say(followTutorial);
	else if (const Ref<Egg> egg = Held<Egg>())
		TryPlaceEgg(egg);
	else if (game->currentPickedTool)
		TapWithTool();
	else if (!game->currentPicketItem && !game->IsMountedOnTrolley() && !itemsSavingProps->isPlacedRight)
		OnPickItem();
}

bool Coop::MayPickUp() {
	const char* const refusal = !GameTutorialManager::instance->IsAreaTutorialComplete("Farm_SellEgg") ? followTutorial
		: isAnimalSitting ? "Animal Is Sitting Inside!"
		: GetOccupiedCount() > 0 ? "Remove All Eggs First!" : nullptr;
	if (refusal)
		Say(refusal);
	return !refusal;
}

std::string Coop::AllowedAnimals() const {
	std::string names;
	// The separator goes before each name but the first, so two kinds read "A/B" and a single one
	// just "A".
	for (const AnimalType type : owningPen->allowedAnimals)
		names += (names.empty() ? "" : "/") + ToText(type);
	return names;
}

// ---- eggs

int Coop::GetOccupiedCount() const {
	return int(std::ranges::count_if(eggSlots, [](const Shared<CoopEggSlot>& slot) { return slot->isOccupied; }));
}

Shared<CoopEggSlot> Coop::GetAvailableSlot() const {
	const auto slot = std::ranges::find_if(eggSlots, [](const Shared<CoopEggSlot>& one) { return !one->isOccupied; });
	return slot == eggSlots.end() ? none : *slot;
}

// The pen answers with a reason for its refusal, so an empty text means that there is room.
bool Coop::CanAcceptEgg(Ref<Egg> egg) const {
	return IsInPen() && GetAvailableSlot() && egg->sourceAnimalData &&
		(IsFirstEggLesson() || owningPen->CanAnimalPlaceInPen(egg->sourceAnimalData->animalType).empty());
}

// Returns an empty text when the egg may go in. A full coop is named last, only when the pen has
// nothing against the egg.
std::string Coop::RefusalReason(Ref<Egg> egg) const {
	if (isProcessingEgg)
		return "Please Wait...";
	if (!IsInPen())
		return "Place Coop First In The Pen!";
	if (isAnimalSitting)
		return "Cannot Place Currently";
	if (!egg->sourceAnimalData || !owningPen->IsAnimalRelevantToPen(egg->sourceAnimalData->animalType))
		return "This Coop Only Accepts " + AllowedAnimals() + " Eggs!";
	const std::string refusal = IsFirstEggLesson() ? "" : owningPen->CanEggPlaceInCoop(egg->sourceAnimalData->animalType);
	return refusal.empty() && !GetAvailableSlot() ? "Coop Is Full!" : refusal;
}

void Coop::TryPlaceEgg(Ref<Egg> egg) {
	if (const std::string refusal = RefusalReason(egg); !refusal.empty())
		Say(refusal);
	else
		PlaceEggRoutine(egg, GetAvailableSlot());
}

Routine Coop::PlaceEggRoutine(Ref<Egg> egg, Shared<CoopEggSlot> slot) {
	// While this is set, RefusalReason turns further eggs away, so one egg at a time flies to its
	// slot.
	isProcessingEgg = true;
	egg->MoveInto(EggState::InNest, itemsSavingProps->itemUniqueId, itemsSavingProps->Key(), slot->slotIndex);
	slotData->filledValue++;
	// The slot is taken before the flight starts, so the egg counts as lying in the coop from now
	// on.
	PutIntoSlot(egg, slot);
	egg->GlideTo(slot->slotPos, eggFlightTime);
	ReportFirstEgg();
	EarnXP(1);
	Await(Seconds(eggFlightTime));
	PlaySoundOf(eggPlaceSound);
	isProcessingEgg = false;
	// A hen may have been seated during the flight. If her arrival has already started this egg,
	// StartEggIncubation leaves the running routine alone.
	if (isAnimalSitting)
		StartEggIncubation(egg);
}

void Coop::ReportFirstEgg() {
	const Ref<GameTutorialManager> tutorial = GameTutorialManager::instance;
	if (tutorial->IsAreaTutorialComplete("Farm_PlaceEggInCoop", "F_PlaceEggInCoop", "FPlaceEggInCoop"))
		return;
	tutorial->OnSubTaskComplete("F_PlaceEggInCoop", "FPlaceEggInCoop", "Farm_PlaceEggInCoop");
	IfThere(TutorialManager::instance)->PlayCustomerServeTutorial();
}

// Marks the slot as taken by the egg, which the player can no longer look at or take.
void Coop::PutIntoSlot(Ref<Egg> egg, Shared<CoopEggSlot> slot) {
	slot->isOccupied = true;
	slot->placedEgg = egg;
	egg->LieStill();
}

void Coop::FreeEggSlot(Ref<Egg> egg) {
	for (const Shared<CoopEggSlot>& slot : eggSlots)
		if (slot->placedEgg == egg) {
			slot->isOccupied = false;
			slot->placedEgg = none;
		}
}

// ---- incubation

void Coop::StartAllEggIncubations() {
	for (const Shared<CoopEggSlot>& slot : eggSlots)
		if (slot->isOccupied)
			StartEggIncubation(slot->placedEgg);
}

// The time so far stays in each egg's record, so a later start carries on from there instead of
// from zero.
void Coop::StopAllEggIncubations() {
	for (auto& [id, incubation] : eggIncubationCoroutines)
		incubation.Stop();
	eggIncubationCoroutines.clear();
}

void Coop::StartEggIncubation(Ref<Egg> egg) {
	const Shared<EggProductionData> production = egg && egg->sourceAnimalData ? egg->sourceAnimalData->productions.As<EggProductionData>() : none;
	if (!production || !production->eggData)
		return;
	// The first access creates an empty entry for the egg. Because a running routine is kept, this
	// may be called repeatedly without an egg counting its time twice.
	Routine& incubation = eggIncubationCoroutines[egg->eggSaveData->eggUniqueId];
	if (!incubation.IsRunning())
		incubation = IncubateEggRoutine(egg, production->eggData->incubationTimeInCoop + RandomFloat(-incubationSpread, incubationSpread));
}

// Hatches the egg when a hen has sat on it long enough. The time so far is saved with the egg.
Routine Coop::IncubateEggRoutine(Ref<Egg> egg, float duration) {
	const Shared<EggSaveData> record = egg->eggSaveData;
	// The loop goes on without a hen, but adds time only while one sits, so an egg may be started
	// before she is there.
	while (record->incubationElapsedTime < duration) {
		Await(NextFrame());
		if (isAnimalSitting && sittingAnimal)
			record->incubationElapsedTime += FrameTime();
	}
	Await(HatchSingleEgg(egg));
	// While other eggs remain, the hen stays. The routine of the last egg sends her out, after a
	// short pause.
	if (GetOccupiedCount() > 0 || !isAnimalSitting)
		co_return;
	Await(Seconds(0.5));
	// This is not awaited, since it stops all incubations, the one that calls it among them.
	OnAnimalLeftCoop();
}

Routine Coop::HatchSingleEgg(Ref<Egg> egg) {
	const Ref<AnimalItemData> kind = egg->sourceAnimalData;
	PlaySoundAt(hatchSound.name, Object()->Position());
	const Ref<SceneObject> prefab = AnimalManager::GetCurrentStagePrefab(*kind, AnimalGrowthStage::Baby);
	if (!prefab) {
		LogError("No baby prefab found!");
		FreeEggSlot(egg);
		co_return;
	}
	Await(Seconds(hatchingTime));

	// From here to the end nothing waits, so the chick appears and the egg goes within the same
	// frame.
	const bool hasRoom = owningPen->CanAnimalPlaceInPen(kind->animalType).empty();
	const Ref<SceneObject> chick = Spawn(prefab, GetBabySpawnPosition());
	if (!hasRoom) {
		ItemsSavingManager::instance->DropSomewhere(chick);
		Say("Pen Full, The Chick Waits At The Road");
	}
	AnimalManager::instance->RegisterAnimal(chick, kind);
	EggManager::instance->RemoveEgg(egg->eggSaveData->eggUniqueId);
	// Takes back the one that PlaceEggRoutine added, and never lets the count fall below 0.
	slotData->filledValue = std::max(0, slotData->filledValue - 1);
	FreeEggSlot(egg);
	egg->objectDestroyed = true;
	Destroy(egg->Object());
}

Vec3 Coop::GetBabySpawnPosition() const {
	constexpr float room = 0.1f;
	const auto isAnimal = [](const Ref<Collider>& collider) { return bool(collider->Find<AnimalBase>()); };
	// Takes the first point with no animal within 0.1 of it. When each is taken, the chick appears
	// beside the approach point, shifted by up to 0.1 along x and z.
	for (const Ref<SceneObject>& point : babySpawnPoints)
		if (std::ranges::none_of(FindColliders(point->Position(), room), isAnimal))
			return point->Position();
	return animalApproachPoint->Position() + Vec3{RandomFloat(-room, room), 0, RandomFloat(-room, room)};
}

// ---- the hen

bool Coop::HasEggsToSitOn() const {
	// The coop is free only when both fields are clear. A hen on her way has set sittingAnimal
	// alone, a seated one has both set, and while she climbs out only isAnimalSitting is left.
	return GetOccupiedCount() > 0 && !isAnimalSitting && !sittingAnimal;
}

void Coop::TryAssignAnimalToSit(Ref<AnimalBase> hen) {
	if (!owningPen || isAnimalSitting)
		return;
	// With no eggs left there is nothing to sit on, so a reservation that the caller has made is
	// dropped.
	if (GetOccupiedCount() == 0)
		sittingAnimal = none;
	else if (const Ref<AnimalBase> found = hen ? hen : FindIdleAnimal())
		SendAnimalToCoopRoutine(found);
}

Ref<AnimalBase> Coop::FindIdleAnimal() const {
	for (const Ref<SceneObject>& object : owningPen->GetAnimalsInPen()) {
		const Ref<AnimalBase> animal = object->Find<AnimalBase>();
		const Ref<AnimalAI> brain = animal ? animal->animalAI : none;
		// Only birds that idle or wander are called, so none is torn away from eating, drinking or
		// another task.
		const bool hasNothingToDo = brain && (brain->currentState == AnimalState::Idle || brain->IsWandering());
		if (hasNothingToDo && owningPen->IsAnimalRelevantToPen(animal->animalItemData->animalType))
			return animal;
	}
	return none;
}

Routine Coop::SendAnimalToCoopRoutine(Ref<AnimalBase> hen) {
	constexpr float longestWalk = 15, seatingDistance = 1;
	if (!hen->animalAI)
		co_return;
	hen->animalAI->MoveToCoopEntrance(animalApproachPoint, this);
	// The hen's brain watches the same walk, and whichever side first finds her at the coop seats
	// her. The test of the reference ends the loop if she is gone.
	for (float timer = 0; hen; timer += FrameTime()) {
		const bool isHere = Distance(hen->Object()->Position(), animalApproachPoint->Position()) < seatingDistance;
		if (isAnimalSitting) // the hen's own brain has seated her already
			co_return;
		// She has turned to something else, or could not set out at all, as when her brain has no
		// agent. Either way the coop becomes free for others.
		if (hen->animalAI->currentState != AnimalState::MovingToCoop) {
			sittingAnimal = none;
			co_return;
		}
		// After 15 seconds she is seated from wherever she stands, and the climb covers the rest
		// of the way.
		if (isHere || timer >= longestWalk) {
			PlaceAnimalInCoop(hen);
			co_return;
		}
		Await(NextFrame());
	}
}

void Coop::PlaceAnimalInCoop(Ref<AnimalBase> hen) {
	if (!hen)
		return;
	const Vec3 before = hen->Object()->Position();
	Seat(hen);
	// Seat has put her on the nest at once, so she is set back to where she stood, and ClimbIn can
	// show her walking up.
	hen->Object()->SetPosition(before);
	ClimbIn(hen);
	// The record says InCoop before she has climbed in, so a game saved on the ramp brings her
	// back on the nest.
	hen->saveData->location.locationType = AnimalLocationType::InCoop;
	hen->saveData->location.containerId = itemsSavingProps->itemUniqueId;
	StartAllEggIncubations();
}

void Coop::Seat(Ref<AnimalBase> hen) {
	sittingAnimal = hen;
	isAnimalSitting = true;
	// Navigation, physics and collisions are switched off, because from here on the coop moves her
	// itself, along a ramp and onto a nest where they would interfere.
	IfThere(hen->agent)->Disable();
	IfThere(hen->rb)->isKinematic = true;
	IfThere(hen->animalCollider)->Disable();
	hen->Object()->SetPosition(animalSittingPoint->Position());
	hen->Object()->SetRotation(animalSittingPoint->Rotation());
	IfThere(hen->animalAI)->StartSittingOnEgg();
}

// Sends the hen out. The coop stays occupied until she stands on the ground.
Routine Coop::OnAnimalLeftCoop() {
	if (!sittingAnimal)
		co_return;
	StopAllEggIncubations();
	// With sittingAnimal cleared first, a second call during the climb returns at once, and
	// isAnimalSitting still keeps other hens and eggs out.
	const Ref<AnimalBase> hen = std::exchange(sittingAnimal, none);
	Await(Climb(hen, animalApproachPoint));
	isAnimalSitting = false;
	// The hen may have been removed during the climb, so the coop is freed before this test.
	if (!hen)
		co_return;
	IfThere(hen->animalAI)->OnStopSittingOnEgg();
	hen->SettleIn(owningPen);
}

// Walks the hen in a straight line, up or down the ramp.
Routine Coop::Climb(Ref<AnimalBase> hen, Ref<SceneObject> to) {
	constexpr float speed = 1.2f, turnTime = 0.2f, here = 0.05f;
	const Ref<SceneObject> object = hen->Object();
	const Vec3 way = to->Position() - object->Position();
	// A way this short gives no useful direction to face, so she stays as she is.
	if (way.Length() < here)
		co_return;
	IfThere(hen->animator)->SetFlag("IsSleeping", false);
	IfThere(hen->animator)->Set("Speed", 1);
	TurnTo(object, Quat::Facing({way.x, 0, way.z}), turnTime);
	MoveTo(object, to->Position(), way.Length() / speed);
	// Waits for the longer of turn and walk: a way of 2.4 takes 2 seconds, while one of 0.12 would
	// take 0.1 and still waits 0.2 for the turn.
	Await(Seconds(std::max(turnTime, way.Length() / speed)));
	if (hen)
		IfThere(hen->animator)->Set("Speed", 0);
}

Routine Coop::ClimbIn(Ref<AnimalBase> hen) {
	constexpr float turnTime = 0.4f;
	Await(Climb(hen, animalApproachPoint));
	Await(Climb(hen, animalSittingPoint));
	TurnTo(hen->Object(), animalSittingPoint->Rotation(), turnTime);
	IfThere(hen->animator)->SetFlag("IsSleeping", true);
}

// ---- loading

// Seats a saved hen in the coop. Her eggs are restored after her.
void Coop::PlaceAnimalInCoopOnLoad(Ref<AnimalBase> hen) {
	if (!hen)
		return;
	owningPen->AddAnimalToPen(hen->saveData->animalUniqueId);
	Seat(hen);
	LeaveWithoutEggs();
}

// Sends the hen out when no eggs came back from the save.
Routine Coop::LeaveWithoutEggs() {
	// Waits for the game to start before it counts, since the eggs are put into their slots after
	// the hen.
	Await(Until([] { return GameController::instance->gameStarted; }));
	if (GetOccupiedCount() == 0)
		OnAnimalLeftCoop();
}

void Coop::PlaceEggInSlotOnLoad(Ref<Egg> egg) {
	if (!egg || !egg->eggSaveData)
		return;
	const int index = egg->eggSaveData->eggLocation.slotIndex;
	// The index comes from the save, and may not fit the slots that this coop has.
	if (index < 0 || index >= int(eggSlots.size())) {
		LogError("Invalid slot index {0} for egg {1}", index, egg->eggSaveData->eggUniqueId);
		return;
	}
	const Shared<CoopEggSlot> slot = eggSlots[std::size_t(index)];
	PutIntoSlot(egg, slot);
	PutInto(egg->Object(), slot->slotPos);
	// Eggs that load after the hen start here; those that load before her are started by
	// LoadSavedEggsRoutine.
	if (sittingAnimal)
		StartEggIncubation(egg);
}

Routine Coop::LoadSavedEggsRoutine() {
	Await(Seconds(0.3));
	if (GetOccupiedCount() == 0)
		co_return;
	Await(Seconds(0.5));
	// Without a hen these routines only wait, so they may start before RestoreSittingAnimal looks
	// for her.
	StartAllEggIncubations();
	Await(Seconds(0.5));
	RestoreSittingAnimal();
}

void Coop::RestoreSittingAnimal() {
	if (!owningPen || GetOccupiedCount() == 0)
		return;
	for (const Ref<SceneObject>& object : owningPen->GetAnimalsInPen()) {
		const Ref<AnimalBase> hen = object->Find<AnimalBase>();
		const AnimalLocationData& location = hen->saveData->location;
		// The hen whose record names this very coop comes first. Only if there is none is an idle
		// bird of the pen called.
		if (location.locationType == AnimalLocationType::InCoop && location.containerId == itemsSavingProps->itemUniqueId) {
			PlaceAnimalInCoopOnLoad(hen);
			return;
		}
	}
	TryAssignAnimalToSit(none);
}
