/*
 * Carries an egg from laying to its place in a crate, coop or incubator, and brings it back there
 * after loading. The save record's location says where the egg is: a pen number while it lies in a
 * pen, or a holder and slot after MoveInto(). A falling egg lands either through the pen floor's
 * report or through DetectLanding(), and MakeKinematicWithDelay() then fixes it in place. Picking
 * it up clears hasLanded, so that the next landing is handled anew.
 */
#include "game/farm/eggs/Egg.h"

#include "engine/core/Register.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "game/business/furniture/Places.h"
#include "game/catalogue/AnimalItemData.h"
#include "game/farm/animals/Coop.h"
#include "game/farm/eggs/EggCrate.h"
#include "game/farm/eggs/EggLessons.h"
#include "game/farm/eggs/EggManager.h"
#include "game/farm/eggs/EggPen.h"
#include "game/farm/eggs/Incubator.h"
#include "game/farm/hub/FarmManager.h"
#include "game/farm/pens/PensManager.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

#include <algorithm>
#include <cmath>

REGISTER(Egg)

static constexpr float secondsUntilStill = 1;
static constexpr float farthestRoll = 3; // metres

static Ref<EggPen> PenOf(const Egg& egg) { return PensManager::instance->GetEggPen(egg.eggSaveData->eggLocation.penId); }

// ---- falling to the ground after it is laid

void Egg::InitializeData(Shared<EggSaveData> saveData) {
	eggSaveData = saveData;
	IfThere(PenOf(*this))->RegisterEggInPen(saveData->eggUniqueId);
	EggManager::instance->AddEggInSaveable(Object(), saveData);
	// Eggs in a holder or outside the pens stop here. One that lay in a pen returns to its saved
	// spot, and counts as landed so that touching the floor doesn't start the landing again.
	if (saveData->eggLocation.penId == -1 || !saveData->IsIn(EggState::OnGround))
		return;
	Object()->SetPosition(saveData->position);
	Object()->SetRotation(saveData->rotation);
	IfThere(rb)->isKinematic = true;
	hasLanded = true;
}

// Gives the egg its normal size and lets it fall with a random spin of up to maxRandomTorque
// either way on each axis.
void Egg::SpawnAsNewEgg() {
	Object()->SetLocalScale(Vec3::All(normalScale));
	if (!rb)
		return;
	rb->isKinematic = false;
	rb->hasGravity = true;
	const auto twist = [this] { return RandomFloat(-maxRandomTorque, maxRandomTorque); };
	const float x = twist(), y = twist(), z = twist();
	rb->AddTorque({x, y, z});
}

void Egg::OnCollisionWithPenGround(int penId) {
	if (objectDestroyed)
		return;
	if (!hasLanded)
		OnEggLanded();
	// The old pen must be left before the number changes, because LeavePen() finds the pen by the
	// stored number. An egg moving from pen 2 to pen 5 is removed from 2, has -1 for a moment, and
	// is then entered in 5.
	if (eggSaveData->eggLocation.penId != penId)
		LeavePen();
	eggSaveData->eggLocation.penId = penId;
	IfThere(PenOf(*this))->RegisterEggInPen(eggSaveData->eggUniqueId);
}

void Egg::OnEggLanded() {
	hasLanded = true;
	// Must be set before the routine below starts, which goes on just as long as the egg is in
	// this state.
	eggSaveData->eggLocation.state = int(EggState::OnGround);
	SaveEggPosition();
	MakeKinematicWithDelay();
}

bool Egg::IsInTheAir() const {
	constexpr float above = 0.1f, reach = 0.25f;
	// The ray starts 0.1 above the egg's position and is 0.25 long, so it reaches 0.15 below it.
	// Hits on the egg itself don't count; if there are no others, or no hits at all, the egg is in
	// the air.
	const std::vector<RayHit> below = CastRayThrough(Object()->Position() + Vec3{0, above, 0}, {0, -1, 0}, reach, allLayers, Triggers::Ignore);
	return std::ranges::all_of(below, [this](const RayHit& hit) { return hit.object == Object(); });
}

// Fixes the egg in place when it has come to rest. If it was pushed farther away than farthestRoll, it is put back where it landed.
Routine Egg::MakeKinematicWithDelay() {
	const Vec3 landing = Object()->Position();
	const auto isFarOff = [this, landing] { return std::hypot(Object()->Position().x - landing.x, Object()->Position().z - landing.z) > farthestRoll; };
	// Looks once a second. An egg that landed at x = 0 and has rolled to x = 3.5 is put back to 0,
	// stopped, and given another second. The loop ends when the egg is near its landing place with
	// something below it.
	do {
		if (isFarOff()) {
			Object()->SetPosition(landing);
			rb->SetVelocity({});
		}
		Await(Seconds(secondsUntilStill));
	} while (eggSaveData->IsIn(EggState::OnGround) && (isFarOff() || IsInTheAir()));
	// The egg may have been destroyed or moved into a holder during the wait; its new place must
	// not be overwritten.
	if (objectDestroyed || !eggSaveData->IsIn(EggState::OnGround))
		co_return;
	IfThere(rb)->isKinematic = true;
	SaveEggPosition();
}

void Egg::SaveEggPosition() {
	eggSaveData->position = Object()->Position();
	eggSaveData->rotation = Object()->Rotation();
}

// Waits until an egg has come to rest outside the pens. The floor of a pen reports the eggs that land on it.
Routine Egg::DetectLanding() {
	Await(Until([this] { return hasLanded || rb->IsAsleep(); }));
	// If a pen's floor has reported the egg meanwhile, it is already entered there and must not be
	// taken out again. A kinematic egg is held in place by something else.
	if (hasLanded || objectDestroyed || rb->isKinematic)
		co_return;
	LeavePen();
	OnEggLanded();
}

// ---- hints and taps

void Egg::OnHoverItems() {
	const Ref<EggCrate> crate = Held<EggCrate>();
	if (IsReserved() || IsGliding())
		return;
	if (!crate) {
		if (GameController::instance->HoldsNothing())
			OfferTap(Object(), "Tap To Pick " + itemName);
	} else if (crate->IsFull()) {
		Warn("Crate Is Full");
	} else if (!IsCompatibleWithCrate(crate)) {
		Warn("Crate Only Accepts " + crate->AcceptedEggs("/") + " Eggs");
	} else {
		OfferTap(Object(), Format("Tap To Place In Crate ({0}/{1})", crate->GetEggCount(), crate->maxEggCapacity));
		OfferAction(InteractType::Place);
	}
}

void Egg::OnInteract() {
	const Ref<EggCrate> crate = Held<EggCrate>();
	if ((crate && crate->isProcessingEgg) || IsTappedAgain()) // another egg is still flying into the crate
		return;
	if (IsReserved())
		Say("Worker is using this crate");
	else if (!EggLessons::MayTakeEgg())
		return;
	else if (GameController::instance->HoldsNothing())
		PickUpEgg();
	else if (!crate)
		return;
	else if (!IsCompatibleWithCrate(crate))
		Say("Crate Only Accepts " + crate->AcceptedEggs("/") + " Eggs!");
	else if (crate->IsFull())
		Say("Crate Is Full!");
	else
		crate->TryPlaceEgg(this);
}

void Egg::PickUpEgg() {
	StopRoutines(); // ends MakeKinematicWithDelay(), which would put the egg back where it landed
	hasLanded = false;
	IfThere(rb)->hasGravity = false;
	SetObjectToCam();
	GameController::instance->currentPicketItem = Object();
	EggLessons::OnEggPicked();
}

// The flag is set before the throw, so that even an immediate contact with the ground counts.
// DetectLanding() covers a throw that ends outside the pens.
void Egg::ThrowPickedObjects() {
	isThrow = true;
	ItemPickandPlace::ThrowPickedObjects();
	DetectLanding();
}

// Breaks an egg that was thrown onto the ground, but not before the egg lessons are done.
void Egg::OnCollisionBegin(Ref<Collider> ground, Vec3, float) {
	const std::string& tag = ground->Object()->tag;
	if (!isThrow || (tag != "PenGround" && tag != "Ground"))
		return;
	// Cleared at the first touch of the ground, so an egg spared during the lessons doesn't break
	// when it bumps the ground later.
	isThrow = false;
	if (!objectDestroyed && GameTutorialManager::instance->IsAreaTutorialComplete("Farm_PlaceEggInCoop"))
		BreakApart();
}

void Egg::BreakApart() {
	objectDestroyed = true;
	// Kept for the progress bar, since LeavePen() clears the number by which the pen is found.
	const Ref<EggPen> pen = PenOf(*this);
	LeavePen();
	IfThere(pen)->UpdateGameProgressBar(true);
	EggManager::instance->RemoveEgg(eggSaveData->eggUniqueId);
	PlaySoundOf(breakSound);
	FarmManager::instance->EnableBrokenEgg(Object()->Position(), Object());
	Destroy(Object());
}

// ---- moving into a crate, coop or incubator

Shared<EggData> Egg::GetEggData() const {
	// Gives none when the source animal is unknown or produces something other than eggs.
	const Shared<EggProductionData> eggs = sourceAnimalData ? sourceAnimalData->productions.As<EggProductionData>() : none;
	return eggs ? eggs->eggData : none;
}

bool Egg::IsCompatibleWithCrate(Ref<EggCrate> crate) const {
	return sourceAnimalData && crate && crate->Accepts(sourceAnimalData->animalType);
}

void Egg::LeavePen() {
	IfThere(PenOf(*this))->RemoveEggFromPen(eggSaveData->eggUniqueId);
	eggSaveData->eggLocation.penId = -1;
}

void Egg::MoveInto(EggState state, int holder, const ItemKey& holderKind, int slot) {
	// Comes first, because the new location overwrites the pen number with -1.
	LeavePen();
	eggSaveData->eggLocation = {-1, int(state), holder, int(holderKind.category), holderKind.subCategory, holderKind.item, slot};
}

void Egg::LieStill() { KeepStill(Object()); }

// ---- loading

// Puts a saved egg back into its crate, coop or incubator. If that no longer exists, the egg lies outside.
void Egg::OnSpawnSavedEgg(Shared<EggSaveData> saveData) {
	const Ref<FarmManager> farm = FarmManager::instance;
	eggSaveData = saveData;
	const EggLocationData& place = saveData->eggLocation;
	const int holder = place.onPlaceItemUniqueId;
	Object()->SetLocalScale(Vec3::All(normalScale)); // a crate, coop or incubator sets its own size
	if (saveData->IsIn(EggState::InCrate)) {
		if (const Ref<EggCrate> crate = farm->FindContainer<EggCrate>(FarmContainerType::EggCrate, holder))
			crate->PlaceEggInSlot(this);
		else
			SpawnAtOutside();
	} else if (saveData->IsIn(EggState::InNest)) {
		if (const Ref<Coop> coop = farm->FindContainer<Coop>(FarmContainerType::Coop, holder)) {
			LieStill();
			coop->PlaceEggInSlotOnLoad(this);
		} else {
			SpawnAtOutside();
		}
	} else if (saveData->IsIn(EggState::Incubating)) {
		const Ref<Incubator> incubator = farm->FindContainer<Incubator>(FarmContainerType::Incubator, holder);
		// The incubator gets the saved slot and the elapsed time, so hatching goes on from there.
		// If it refuses the egg, the egg goes outside like one whose incubator is gone.
		if (!incubator || !incubator->PlaceEggInSlot(this, place.slotIndex, saveData->incubationElapsedTime))
			SpawnAtOutside();
	} else {
		if (rb) {
			// An egg that was on the ground is allowed to fall again, and DetectLanding() waits
			// until it rests.
			rb->isKinematic = false;
			rb->hasGravity = true;
		}
		IfThere(PenOf(*this))->RegisterEggInPen(saveData->eggUniqueId);
		DetectLanding();
	}
}

void Egg::SpawnAtOutside() {
	// Clears the holder, so that the next load doesn't search for it again. The state stays None
	// until the egg lands, when OnEggLanded() sets it to OnGround.
	ResetDataInSaving();
	eggSaveData->eggLocation.state = int(EggState::None);
	if (rb) {
		rb->isKinematic = false;
		rb->hasGravity = true;
	}
	ItemsSavingManager::instance->DropSomewhere(Object());
	DetectLanding();
}

void Egg::ResetDataInSaving() {
	EggLocationData& place = eggSaveData->eggLocation;
	place.onPlaceItemUniqueId = place.containerMainCatId = place.containerSubCatId = place.containerItemId = place.slotIndex = -1;
}
