#include "game/player/interaction/PlayerInteraction.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Effects.h"
#include "engine/ui/Fingers.h"
#include "game/player/interaction/EnvInteract.h"
#include "game/player/interaction/InteractableObjects.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/items/StockerInterfaces.h"
#include "game/player/tools/HeldTool.h"
#include "game/player/tools/ToolsManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/SceneMarks.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameController.h"
#include "game/ui/UIController.h"
#include "game/ui/effects/OpenWindow.h"

#include <algorithm>
#include <limits>
#include <utility>

REGISTER(PlayerInteraction)

static constexpr float placementReach = 7;
static constexpr float callDistance = 12; // metres beyond the look's reach, within which a tap is answered by "Come closer!"

static Vec2 Crosshair() { return ScreenSize() * 0.5f; }
static bool IsPlaceOffered() { return lookOffer.button == InteractType::Place; }

Ref<SceneObject> NearestToPlayer(const std::vector<Ref<SceneObject>>& things) {
	if (const Ref<SceneObject> held = GameController::instance->currentPicketItem; held && Contains(things, held))
		return held;
	const Vec3 eye = PlayerInteraction::instance->Object()->Position();
	const auto nearest = std::ranges::min_element(things, {}, [eye](const Ref<SceneObject>& thing) { return Distance(eye, thing->Position()); });
	return nearest == things.end() ? none : *nearest;
}

void PlayerInteraction::OnCreated() {
	BecomeInstance(instance);
}

// ---- what the player looks at

void PlayerInteraction::OnEveryFrame() {
	const bool isAtComputer = UIController::instance && UIController::instance->IsAtComputer(); // the computer covers the view
	const bool isTouching = looksAtTouched && EnvInteract::instance->IsFingerResting() && IsWithinReach(touched);
	LookAt(isAtComputer ? none : isTouching ? touched.object : FindAt(Crosshair(), Reach()).object);
}

// Returns the egg at which the player looks past an animal, or an empty hit. The animal's collider is a box, and covers more than its body.
static RayHit FindEggBeside(const RayHit& animal, Vec3 direction, int layers) {
	constexpr float depth = 0.6f, shell = 0.07f, body = 0.3f; // metres behind the box's front; metres around an egg; share of the animal's height
	const auto passes = [&](const Ref<Collider>& thing, float distance) {
		const Vec3 middle = thing->WorldBounds().Centre() - animal.point;
		return (middle - direction * Dot(middle, direction)).Length() > distance;
	};
	if (passes(animal.collider, body * animal.collider->WorldBounds().Size().y))
		for (const RayHit& hit : CastRayThrough(animal.point, direction, depth, layers))
			if (hit.object->tag == "Egg" && !passes(hit.object->FindAbove<ItemPickandPlace>()->Find<Collider>(), shell))
				return hit;
	return {};
}

// Returns the loose thing at which the player looks between the parts of this furniture, such as a crate under a table, or an empty hit. The
// furniture's own collider covers all of its outline; its parts are solid.
static RayHit FindLooseIn(const RayHit& furniture, Vec3 from, Vec3 direction, float reach, int layers) {
	if (!furniture.collider->isTrigger || !furniture.object->Find<ItemPickandPlace>())
		return {};
	const RayHit hit = CastRay(from, direction, reach, layers, Triggers::Ignore);
	const Ref<ItemPickandPlace> item = hit ? hit.object->FindAbove<ItemPickandPlace>() : none;
	return item && !item->IsPlacedRight() && !item->Object()->IsBelow(*furniture.object) ? hit : RayHit();
}

// Returns what can be used at this place of the screen. Looks through a shelf's collider at what stands on the shelf.
RayHit PlayerInteraction::FindAt(Vec2 place, float reach) const {
	constexpr float depth = 0.9f;
	Vec3 from, direction;
	playerCamera->ScreenRay(place, from, direction);
	RayHit hit = CastRay(from, direction, reach, interactingLayer);
	if (hit && hit.object->Find<IPickableDetectorHandler>())
		if (const RayHit behind = CastRay(hit.point + direction * 0.01f, direction, depth, interactingLayer); behind && behind.object != hit.object && behind.object->IsBelow(*hit.object))
			hit = behind;
	if (hit)
		if (const RayHit loose = FindLooseIn(hit, from, direction, reach, interactingLayer))
			hit = loose;
	if (hit && hit.object->tag == "Animal")
		if (const RayHit egg = FindEggBeside(hit, direction, interactingLayer))
			hit = egg;
	return hit && !IsBarrier(hit.object) && hit.object->FindAbove<InteractableObjects>() ? hit : RayHit();
}

// Returns how many usable things the object lies in: 1 for a rack, 2 for its shelf, 3 for a price tag on the shelf.
static int CountHolders(const Ref<SceneObject>& object) {
	const Ref<InteractableObjects> target = object ? object->FindAbove<InteractableObjects>() : none;
	return target ? 1 + CountHolders(target.As<Behaviour>()->Object()->Parent()) : 0;
}

// Returns whether a player with free hands rather means the small thing, such as a price tag or a tray, than the furniture that holds it.
static bool IsRatherMeant(const Ref<SceneObject>& small, const Ref<SceneObject>& large) {
	const Ref<ItemPickandPlace> furniture = GameController::instance->AreHandsFree() ? large->FindAbove<ItemPickandPlace>() : none;
	return furniture && small->IsBelow(*furniture->Object()) && CountHolders(small) > CountHolders(large);
}

// Returns what the finger touches, or else the nearest thing that it just misses. With free hands, a small thing on the touched
// furniture comes first. Costly things have to be touched. A key means only what is right under the crosshair.
RayHit PlayerInteraction::FindTouched(Vec2 finger, float beyond) const {
	constexpr Vec2 around[] = {{0, 0}, {0, -2}, {0, 2}, {-2, 0}, {2, 0}, {0, -4}, {0, 4}, {-4, 0}, {4, 0}}; // percent of the screen's height
	RayHit found;
	for (const Vec2 aside : around) {
		const RayHit hit = FindAt(finger + aside * (ScreenSize().y / 100), Reach() + beyond);
		const Ref<InteractableObjects> thing = hit ? hit.object->FindAbove<InteractableObjects>() : none;
		const bool isMeant = thing && !thing->NeedsAim() && (aside == Vec2() || !(thing->IsCostly() || finger == Crosshair()));
		if (isMeant && (!found || IsRatherMeant(hit.object, found.object)))
			found = hit;
	}
	return found;
}

// Returns whether what was found can still be touched. A worker may have taken it, or an egg may lie in the player's crate by now.
static bool IsThere(const RayHit& hit) { return hit && hit.collider->IsEnabled() && hit.object->IsActiveInScene(); }

bool PlayerInteraction::IsWithinReach(const RayHit& hit) const {
	return IsThere(hit) && Distance(playerCamera->Object()->Position(), hit.point) <= Reach();
}

// Makes the object's target the current one, and shows what it offers.
void PlayerInteraction::LookAt(Ref<SceneObject> object) {
	if (!UIController::instance)
		return;
	const Ref<InteractableObjects> target = object ? object->FindAbove<InteractableObjects>() : none;
	if (currentInteractingObj != target)
		IfThere(currentInteractingObj)->TurnOffOutline();
	currentInteractingObj = target;
	interactingObj = target ? target.As<Behaviour>()->Object() : none;
	aimedAt = object;

	for (const Ref<SceneObject>& thing : std::exchange(lookOffer, {}).outlined)
		Highlight(thing, false, Outline::Reason::LookedAt);
	IfThere(target)->OnHoverItems();
	if (IsBehindTrolley())
		lookOffer.hint.clear(); // removes "Tap to Pick", since a tap would refuse
	ShowOffer();
}

// Returns whether the player looks at something to pick up while both hands push the trolley. Things for motel rooms refuse taps themselves.
bool PlayerInteraction::IsBehindTrolley() const {
	if (!lookOffer.takesTap || !GameController::instance->IsMountedOnTrolley())
		return false;
	const Ref<ItemPickandPlace> item = interactingObj->Find<ItemPickandPlace>();
	return item && !item->isForRoom;
}

// Shows lookOffer on the screen. If the thing offers no button, the one for what the player holds stays, and so does one that is being pressed.
void PlayerInteraction::ShowOffer() const {
	const Ref<UIController> screen = UIController::instance;
	screen->DisplayHoverObjectName(lookOffer.hint, !lookOffer.hint.empty(), lookOffer.icon);
	screen->UpdateSellingPrice(lookOffer.price);
	for (const Ref<SceneObject>& thing : lookOffer.outlined)
		Highlight(thing, true, Outline::Reason::LookedAt);
	if (lookOffer.button)
		screen->OnChangeInteraction(*lookOffer.button, true);
	else if (IsToolHeld(paintBrushTool))
		screen->OnChangeInteraction(InteractType::Paint, true);
	else if (!GameController::instance->currentPicketItem && EnvInteract::instance->tapPointerId != EnvInteract::actionButton)
		screen->OnChangeInteraction(InteractType::Pick, false);
}

// ---- the interact action

// Does one step of the action. Logs an exception instead of passing it on, so that the next step still runs.
template<class Work>
static void Guard(const std::string& name, Work work) {
	try {
		work();
	} catch (...) {
		LogFailure("Exception in " + name);
	}
}

// Returns whether a tap would pay for the thing, or sell it.
static bool IsForMoney(const Ref<InteractableObjects>& thing) {
	return thing && (thing->IsCostly() || (IsToolHeld(sellTool) && thing.As<Behaviour>()->Object()->FindAbove<ItemPickandPlace>()));
}

void PlayerInteraction::OnInteract() {
	Guard("GameTutorialManager.OnActionBtnPressed", [] { IfThere(GameTutorialManager::instance)->OnActionBtnPressed("Interact_Btn"); });

	const Ref<ItemPickandPlace> item = interactingObj ? interactingObj->Find<ItemPickandPlace>() : none;
	const bool isAnswered = bool(currentInteractingObj);
	for (const Ref<SceneObject>& thing : lookOffer.outlined)
		Highlight(thing, false); // a tap removes the outline that a lesson gave the thing
	if (!currentInteractingObj)
		Guard("PerformAction", [] { IfThere(ItemPickandPlace::Held<IToolAction>())->PerformAction(); }); // such as a water gun
	else if (OpenWindow::HasJustCome() && IsForMoney(currentInteractingObj))
		return; // the tap was meant for the window that has just opened
	else if (IsDoubleTap() && hasTapped && IsForMoney(currentInteractingObj))
		return; // the second tap pays for nothing if the first has used something
	else if (IsBehindTrolley())
		Say("Cannot Pick Item While On Trolley!");
	else if (!item || !item->IsGliding()) {
		hasTapped = true;
		Guard(interactingObj->name + ".OnInteract()", [this] { currentInteractingObj->OnInteract(); });
	}

	Guard("ToolsManager.OnPressActionButton", [] { IfThere(ToolsManager::instance)->OnPressActionButton(); });
	if (isAnswered)
		IfThere(SoundController::instance)->PlayButtonSound();
}

// Finds what a press may mean when it begins, since the player or the thing may move on before the finger is lifted.
void PlayerInteraction::OnPress(Vec2 place) {
	if (!IsDoubleTap())
		hasTapped = hasUsedUp = false;
	looksAtTouched = false;
	aimed = FindAt(Crosshair(), Reach());
	touched = FindTouched(place);
	if (!touched)
		touched = FindTouched(place, callDistance); // the player may still be running up to it
}

// Makes the player look at what the finger landed on, or at what was under the crosshair then, if only that takes a tap. While he sets something
// down, only what offers a place for it takes a tap.
void PlayerInteraction::LookAtPressed() {
	const Ref<SceneObject> underFinger = IsWithinReach(touched) ? touched.object : none, underCrosshair = IsWithinReach(aimed) ? aimed.object : none;
	const Ref<ItemPickandPlace> held = ItemPickandPlace::Held();
	const auto takesTap = [&](const Ref<SceneObject>& thing) {
		LookAt(thing);
		return held && held->CanPlaceObject() ? IsPlaceOffered() : lookOffer.takesTap;
	};
	looksAtTouched = underFinger && (takesTap(underFinger) || !takesTap(underCrosshair));
	LookAt(looksAtTouched ? underFinger : underCrosshair);
}

bool PlayerInteraction::IsOnTouched(Vec2 finger) const {
	const Ref<ItemPickandPlace> item = IsThere(touched) ? touched.object->FindAbove<ItemPickandPlace>() : none;
	const RayHit hit = FindTouched(finger);
	return item && hit && hit.object->IsBelow(*item->Object());
}

// Tells the player to come closer, if the finger landed on something out of reach, and returns whether he was told. Says nothing at a counter,
// while he paints, or while he sets something down.
bool PlayerInteraction::AskToComeCloser() const {
	const Ref<ItemPickandPlace> held = ItemPickandPlace::Held();
	if (!IsThere(touched) || IsWithinReach(touched) || !playerCamera->IsEnabled() || IsToolHeld(paintBrushTool) || (held && held->isObjectInteracting))
		return false;
	UIController::instance->ShowInstruction("Come closer!");
	return true;
}

void PlayerInteraction::OnTap(bool isOnJoystick) {
	LookAtPressed();
	if (const Ref<ItemPickandPlace> held = ItemPickandPlace::Held(); held && held->CanPlaceObject() && !IsPlaceOffered()) {
		held->OnPlaceItemDynamically();
		return;
	}
	if (AskToComeCloser() && currentInteractingObj)
		return; // OnInteract() would use the thing under the crosshair, which wasn't tapped
	const bool isHit = touched.object == aimedAt;
	if (IsForMoney(currentInteractingObj) && (isHit ? isOnJoystick && IsJoystickTouched() : touched || isOnJoystick))
		return; // no payment or sale if the finger landed on another thing or on the joystick
	OnInteract();
}

void PlayerInteraction::OnButton() {
	LookAtPressed();
	if (currentInteractingObj || ItemPickandPlace::Held<IToolAction>())
		OnInteract();
	else
		OnTap(); // may tell the player to come closer
}

void PlayerInteraction::OnThrowItem() {
	const Ref<ItemPickandPlace> item = ItemPickandPlace::Held();
	if (item && !item->IsGliding())
		item->ThrowPickedObjects();
}

void PlayerInteraction::UpdateCurrentInteractingObj() {
	IfThere(std::exchange(currentInteractingObj, none))->TurnOffOutline();
	hasUsedUp = true;
}

bool PlayerInteraction::isAlreadyIntreact() const {
	return bool(currentInteractingObj);
}

Vec3 PlayerInteraction::GetInteractionPoint() const {
	if (currentInteractingObj)
		if (const RayHit hit = CastRay(Object()->Position(), Object()->Rotation().Forward(), Reach(), interactingLayer))
			return hit.point;
	return Vec3::All(std::numeric_limits<float>::infinity());
}

// Returns the point and the surface at which the player looks, or nothing if it is a ceiling or too far away.
std::vector<PlacementRayHitData> PlayerInteraction::GetItemPlacementColliders() const {
	constexpr float ceiling = -0.5f;
	const RayHit hit = CastRay(Object()->Position(), Object()->Rotation().Forward(), placementReach, placingLayer, Triggers::Ignore);
	if (hit && hit.normal.y > ceiling)
		return {{hit.point, hit.collider}};
	return {};
}

void PlayerInteraction::EnablePlayerCamera(bool enable) {
	playerCamera->Enable(enable);
}

bool PlayerInteraction::IsViewOwn() const { return Camera::Current() == playerCamera; }

Routine PlayerInteraction::UpdateInventoryOnItemInteract() {
	Await(Frames(4));
	isupdatingInventory = false;
}

// ---- effects at things

static void PlayAt(const Ref<Particles>& effect, const Ref<SceneObject>& object) {
	if (!effect)
		return;
	effect->Object()->SetPosition(object->Position());
	effect->Object()->SetRotation(object->Rotation() * Quat::FromAngles({-90, 0, 0})); // turns the effect upwards
	effect->Restart();
}

static void PlayOn(const Ref<Particles>& effect, const Ref<SceneObject>& object) {
	if (!effect)
		return;
	effect->Object()->PutUnder(object, KeepPose::UnderParent);
	effect->Object()->SetLocalPosition({});
	effect->Object()->SetLocalRotation({});
	effect->Object()->SetLocalScale({1, 1, 1});
	effect->Restart();
}

static void LetGo(const Ref<Particles>& effect) {
	if (!effect)
		return;
	effect->Object()->PutUnder(none);
	effect->Stop();
}

void PlayerInteraction::MoveDustParticle(Ref<SceneObject> object) { PlayAt(dustParticle, object); }
void PlayerInteraction::MoveSellParticle(Ref<SceneObject> object) { PlayAt(sellParticle, object); }
void PlayerInteraction::PlayWaterParticle(Ref<SceneObject> object) { PlayOn(waterParticle, object); }
void PlayerInteraction::StopWaterParticle() { LetGo(waterParticle); }
void PlayerInteraction::PlayFeedParticle(Ref<SceneObject> object) { PlayOn(feedParticle, object); }
void PlayerInteraction::StopFeedParticle() { LetGo(feedParticle); }

void PlayerInteraction::MovePlaceParticle(Ref<SceneObject> object, Vec3 scale, Vec3 distance, float angleVal) {
	if (!shineParticle)
		return;
	const Vec3 angles = object->Rotation().ToAngles();
	const Ref<SceneObject> shine = shineParticle->Object();
	shine->SetRotation(Quat::FromAngles({angleVal * 90, angles.y, angles.z}));
	shine->SetPosition(object->Position() + object->Rotation() * distance);
	shineParticle->area = scale;
	shineParticle->Restart();
}
