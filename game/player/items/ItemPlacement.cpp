// The half of ItemPickandPlace that puts items down freely: coops, racks, machines, animals.

#include "game/player/items/ItemPickandPlace.h"

#include "engine/core/Lists.h"
#include "engine/core/ShareInFrame.h"
#include "engine/core/Tween.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/physics/CharacterMotor.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Model.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/items/FreeGround.h"
#include "game/player/items/TriggerArea.h"
#include "game/shell/SceneMarks.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameController.h"
#include "game/ui/UIController.h"

#include <algorithm>
#include <cmath>

static constexpr float turnStep = 45;
static constexpr float popSeconds = 0.8f;
static constexpr float glideShare = 0.5f; // of the remaining way, in 1/30 s
static constexpr float shoulders = 0.25f; // metres from the player's middle to what he can stand beside
static constexpr Vec3 knee{0, 0.5f, 0};   // metres above the floor, where rays look for walls

void ItemPickandPlace::OnStartItemPlacement() {
	isObjectInteracting = true;
	Object()->PutUnder(none);
	BecomePreview();
	invalidTriggeredColliders.clear();
	placableTriggerColliders.clear();

	const Ref<UIController> screen = UIController::instance;
	screen->OnChangeInteraction(InteractType::Place, true);
	Object()->layer = placingLayer;
	isTurnedByPlayer = false;
	UpdatePreviewObjectRotation();
	screen->EnableDynamicPlacingBtns(true);
	screen->EnableThrowBtn(true);
	screen->DisableSellBtn();
	PlaySoundOf(itemPickSound);
}

void ItemPickandPlace::BecomePreview() {
	for (const Ref<Collider>& collider : Object()->FindAll<Collider>()) {
		collider->Enable();
		collider->isTrigger = true;
	}
	if (const Ref<RigidBody> body = Find<RigidBody>()) {
		body->isKinematic = body->hasGravity = false;
		body->SetVelocity({});
		body->SetAngularVelocity({});
	}
	for (const Ref<Collider>& collider : Object()->FindAllOnChildren<Collider>())
		collider->Disable();
	IfThere(Find<NavObstacle>())->Disable(); // a preview mustn't push people aside
}

void ItemPickandPlace::OnEndPlacement() {
	isObjectInteracting = false;
	UIController::instance->EnableDynamicPlacingBtns(false);
	UIController::instance->EnableThrowBtn(false);
}

// Returns the wall at which the player looks, if it is within reach.
static RayHit FindWall() {
	constexpr float reach = 7, steep = 0.5f;
	const Ref<PlayerInteraction> player = PlayerInteraction::instance;
	const RayHit wall = CastRay(player->Object()->Position(), player->Object()->Rotation().Forward(), reach, player->placingLayer, Triggers::Ignore);
	return wall && std::abs(wall.normal.y) <= steep && !wall.object->FindAbove<ItemPickandPlace>() ? wall : RayHit();
}

// Returns how far the thing's place has to be from a wall behind it. `away` is the direction from the wall to the thing.
static float RoomNeeded(Ref<Model> thing, Quat rotation, Vec3 away) {
	constexpr float gap = 0.05f;
	const Vec3 low = thing->BoundsLow(), high = thing->BoundsHigh(), way = rotation.Inverse() * away;
	return gap - std::min(way.x * low.x, way.x * high.x) - std::min(way.z * low.z, way.z * high.z);
}

// Returns the floor in front of the wall, far enough from it for the thing.
static RayHit FindFootOf(const RayHit& wall, Ref<Model> thing, Quat rotation) {
	constexpr float highest = 5;
	const Vec3 away = Vec3{wall.normal.x, 0, wall.normal.z}.Normalized();
	return CastRay(wall.point + away * RoomNeeded(thing, rotation, away), {0, -1, 0}, highest, PlayerInteraction::instance->placingLayer, Triggers::Ignore);
}

// Returns whether the player would stand inside the thing, since there is too little room between him and a wall.
static bool WouldSurroundPlayer(Vec3 place, Ref<Model> thing, Quat rotation, float room = shoulders) {
	const Vec3 half = (thing->BoundsHigh() - thing->BoundsLow()) * 0.5f, player = rotation.Inverse() * (Controlsmanager::instance->Object()->Position() - place);
	return std::abs(player.x) < half.x + room && std::abs(player.z) < half.z + room;
}

// Moves the player out of the item's solid parts, to free ground in front of it: he couldn't walk out by himself.
void ItemPickandPlace::MovePlayerOut() const {
	constexpr Vec3 hips{0, 1, 0}, body{0.5f, 1.2f, 0.5f}; // metres; without the feet, which may stand on a rug
	const Ref<Controlsmanager> player = Controlsmanager::instance;
	const auto isInTheWay = [this](const Ref<Collider>& part) { return !part->isTrigger && part->Object()->IsBelow(*Object()); };
	if (std::ranges::any_of(FindCollidersInBox(player->Object()->Position() + hips, body, {}), isInTheWay))
		player->kinematicCharacterMotor->Teleport(FindGroundNear(*player->Object(), Object()->WorldPose()));
}

// Returns the nearest wall in this direction. A doorway counts as a wall, since it has to stay free.
static RayHit FindWallBeside(Vec3 place, Vec3 way, float reach) {
	constexpr float straight = -0.9f;
	for (const RayHit& hit : CastRayThrough(place + knee, way, reach, PlayerInteraction::instance->placingLayer | LayerBit(areaLayer)))
		if (Dot(hit.normal, way) < straight && (hit.object->layer == areaLayer ? IsDoorway(hit.object) : !hit.collider->isTrigger && !hit.object->FindAbove<ItemPickandPlace>()))
			return hit;
	return {};
}

// Returns the place, moved away from walls until the thing has room there, also when it stands aslant.
static Vec3 KeepOffWalls(Vec3 place, Ref<Model> thing, Quat rotation) {
	if (!thing)
		return place;
	const Vec3 half = (thing->BoundsHigh() - thing->BoundsLow()) * 0.5f;
	for (float turn = 0; turn < 360; turn += turnStep)
		if (const RayHit wall = FindWallBeside(place, rotation * Quat::FromAngles({0, turn, 0}).Forward(), half.x + half.z)) {
			const Vec3 away = Vec3{wall.normal.x, 0, wall.normal.z}.Normalized();
			place += away * std::max(0.f, RoomNeeded(thing, rotation, away) - Dot(place - wall.point, away));
		}
	return place;
}

// Returns the place, off the walls. If the player looks so far down that he would see a high thing from its inside, returns one in front of
// him, if there is room.
static std::optional<Vec3> FindRoomNear(Vec3 place, Ref<Model> thing, Quat rotation) {
	constexpr float high = 1.2f, closest = 0.1f; // metres
	const Vec3 beside = KeepOffWalls(place, thing, rotation);
	if (!thing || thing->BoundsHigh().y < high || !WouldSurroundPlayer(beside, thing, rotation))
		return beside;
	const Pose player = Controlsmanager::instance->Object()->WorldPose();
	const Vec3 ahead = player.rotation.Forward();
	const float away = RoomNeeded(thing, rotation, ahead) + shoulders;
	if (CastRay(player.position + knee, ahead, away, PlayerInteraction::instance->placingLayer, Triggers::Ignore))
		return std::nullopt;
	const Vec3 inFront = player.position + ahead * away, before = KeepOffWalls({inFront.x, place.y, inFront.z}, thing, rotation);
	return WouldSurroundPlayer(before, thing, rotation, closest) ? std::nullopt : std::optional(before);
}

// Returns the ground in front of the player, for when he looks at nothing within reach. If he looks up, there is none.
static RayHit FindGroundAhead(float distance) {
	constexpr float highest = 5, upwards = 0.4f;
	const Ref<PlayerInteraction> player = PlayerInteraction::instance;
	const Vec3 forward = player->Object()->Rotation().Forward(), ahead = Vec3{forward.x, 0, forward.z}.Normalized();
	if (forward.y > upwards)
		return {};
	return CastRay(player->Object()->Position() + ahead * distance, {0, -1, 0}, highest, player->placingLayer, Triggers::Ignore);
}

bool ItemPickandPlace::IsWallAhead() { return bool(FindWall()); }

std::vector<PlacementRayHitData> ItemPickandPlace::FindPlace() const {
	std::vector<PlacementRayHitData> hits = PlayerInteraction::instance->GetItemPlacementColliders();
	const Ref<Model> model = Find<Model>();
	if (const RayHit wall = hits.empty() || !model ? RayHit() : FindWall()) { // nothing can stand on it, so look for a place at its foot
		const Quat rotation = RotationAt(AngleToPlayer(*wall.object));
		const RayHit foot = FindFootOf(wall, model, rotation);
		if (!foot)
			return {};
		const Vec3 place = KeepOffWalls(foot.point, model, rotation); // the wall's panelling may stand out
		if (WouldSurroundPlayer(place, model, rotation))
			return {};
		return {{place, foot.collider}};
	}
	if (const RayHit ground = hits.empty() ? FindGroundAhead(NearestInView()) : RayHit())
		hits.push_back({ground.point, ground.collider});
	if (hits.empty() || !Contains(placableTags, hits[0].hitCollider->Object()->tag))
		return hits;
	const std::optional<Vec3> place = FindRoomNear(hits[0].hitPoint, model, RotationAt(AngleToPlayer(*hits[0].hitCollider->Object())));
	if (!place)
		return {};
	hits[0].hitPoint = *place;
	return hits;
}

void ItemPickandPlace::StepPlacement() {
	if (!canPlaceDynamically || !isObjectInteracting)
		return;
	if (!PlayerInteraction::instance->IsViewOwn()) { // the preview would cover a till, or stop the shots at the range
		StayInHands();
		return;
	}
	RepositionObject(FindPlace());
	if (!isRotatingSmoothly || !smoothMovement || IsInHands())
		return;
	Object()->SetRotation(Slerp(Object()->Rotation(), smoothTargetRotation, ShareInFrame(smoothRotVal)));
	smoothRotVal += 2 * FrameTime();
	if (smoothRotVal > 1) {
		Object()->SetRotation(smoothTargetRotation);
		isRotatingSmoothly = false;
		smoothRotVal = 0;
	}
}

bool ItemPickandPlace::IsInHands() const { return Object()->Parent() == GameController::instance->parentOFPickedObj; }

void ItemPickandPlace::StayInHands() {
	if (IsInHands())
		return;
	canPlaceObject = false;
	invalidTriggeredColliders.clear(); // contacts of colliders that are switched off don't end by themselves
	placableTriggerColliders.clear();
	areaTriggers.clear();
	TakeHandPose();
	UpdateItemVisibility(true);
}

void ItemPickandPlace::ComeOutOfHands() {
	if (!IsInHands())
		return;
	Object()->PutUnder(none);
	BecomePreview();
	Object()->SetLocalScale(Vec3::All(normalScale));
	UpdatePreviewObjectRotation();
}

void ItemPickandPlace::Settle() {
	Object()->SetPosition(previewTarget);
	Object()->SetLocalScale(Vec3::All(normalScale));
}

float ItemPickandPlace::NearestInView() const {
	const Ref<Model> model = Find<Model>();
	return initialplayerDistance + (model ? (model->BoundsHigh() - model->BoundsLow()).Length() / 2 : 0);
}

// Returns the target, moved away from the eye until all of the preview can be seen. Else the player would stand inside it near a wall.
Vec3 ItemPickandPlace::KeepInView(Vec3 eye, Vec3 target) const {
	const float nearest = NearestInView();
	const Vec3 way = target - eye;
	if (way.Length() >= nearest)
		return target;
	const Vec3 away = eye + way.Normalized() * nearest;
	return {away.x, std::max(away.y, Controlsmanager::instance->Object()->Position().y), away.z}; // not below the player's feet
}

// Returns whether the surface is the floor, or something that lies on the floor, such as a rug, and not on furniture.
static bool LiesOnFloor(const SceneObject& surface, Vec3 place, const std::vector<std::string>& floorTags) {
	constexpr float above = 0.1f, reach = 5; // metres
	if (!surface.FindAbove<ItemPickandPlace>())
		return true;
	for (const RayHit& below : CastRayThrough(place + Vec3{0, above, 0}, {0, -1, 0}, reach, PlayerInteraction::instance->placingLayer, Triggers::Ignore))
		if (!Contains(floorTags, below.object->tag))
			return false;
		else if (!below.object->FindAbove<ItemPickandPlace>())
			return true;
	return false;
}

// Moves the preview to where the player looks: into a holder such as a slot, or onto a surface on which it may stand. Where it can't be put
// down, it is red.
void ItemPickandPlace::RepositionObject(const std::vector<PlacementRayHitData>& hits) {
	ComeOutOfHands();
	const Ref<SceneObject> eye = PlayerInteraction::instance->Object();
	Vec3 target = eye->Position() + eye->Rotation().Forward() * initialplayerDistance;
	bool isFound = false, isOnPlacable = false;
	canPlaceObject = false;
	const bool isOnTrolley = !hits.empty() && hits[0].hitCollider->Object()->tag == "trolly", isInTrolley = !isOnTrolley && LastArea(AreaType::Trolley);
	// Removes contacts with hidden or destroyed things, which don't end by themselves. For a place on the trolley, also removes those with
	// doorways, since the player may load the trolley there.
	std::erase_if(invalidTriggeredColliders, [isOnTrolley](const Ref<Collider>& other) {
		return !other || !other->IsEnabled() || !other->Object()->IsActiveInScene() || (isOnTrolley && IsDoorway(other->Object()));
	});
	const std::optional<Pose> holder = FindHolder(hits);
	if (holder) {
		canPlaceObject = invalidTriggeredColliders.empty();
		isRotatingSmoothly = false;
		Object()->SetPosition(holder->position);
		Object()->SetRotation(holder->rotation);
		UpdateItemVisibility(canPlaceObject);
		return;
	}
	for (const PlacementRayHitData& hit : hits) {
		const std::string& tag = hit.hitCollider->Object()->tag;
		const bool isPlacable = Contains(placableTags, tag) && LiesOnFloor(*hit.hitCollider->Object(), hit.hitPoint, placableTags);
		if (isPlacable || (!isFound && Contains(validTags, tag))) {
			target = hit.hitPoint;
			isFound = true;
			isOnPlacable |= isPlacable;
		}
		if (isPlacable && invalidTriggeredColliders.empty() && !isInTrolley) {
			canPlaceObject = true;
			break;
		}
	}
	if (!isOnPlacable)
		target = KeepInView(eye->Position(), target);
	else if (const float angle = AngleToPlayer(*hits[0].hitCollider->Object()); std::exchange(currentRotation, angle) != angle)
		UpdatePreviewObjectRotation();
	canPlaceObject = canPlaceObject && !NeedsHolder();
	previewTarget = target;
	Vec3 next = smoothMovement ? Lerp(Object()->Position(), target, ShareInFrame(glideShare)) : target;
	if (canPlaceObject)
		next.y = target.y; // glides over the floor only, since the player may set it down at any moment
	Object()->SetPosition(next);
	UpdateItemVisibility(canPlaceObject);
}

// Returns the angle at which the preview has its back to the wall at which the player looks. Without a wall, it faces the player, in steps of
// 45 degrees from the floor's edges; on a trolley, it lies lengthwise. Once the player has turned it, it keeps its angle.
float ItemPickandPlace::AngleToPlayer(const SceneObject& floor) const {
	if (isTurnedByPlayer || rotationAxis != ObjectRotationAxis::Y)
		return currentRotation;
	const RayHit wall = FindWall();
	const float toPlayer = wall ? Quat::Facing(wall.normal).ToAngles().y : PlayerInteraction::instance->Object()->Rotation().ToAngles().y + 180;
	const float alongWalls = wall ? toPlayer : floor.Rotation().ToAngles().y, step = floor.tag == "trolly" ? 180 : turnStep;
	if (std::abs(std::remainder(toPlayer - currentRotation, 360.f)) < step * 0.7f && std::abs(std::remainder(alongWalls - currentRotation, step)) < 1)
		return currentRotation;
	return alongWalls + std::round((toPlayer - alongWalls) / step) * step;
}

// Shows the item in its own colours, or in red where it can't stand. The red one can also be seen through walls.
void ItemPickandPlace::UpdateItemVisibility(bool canBePlaced) {
	const Ref<Model> model = Find<Model>();
	if (!model)
		return;
	model->SetMaterials(canBePlaced ? defaultMaterials : invalidPlacerMaterials);
	model->isInHands = !canBePlaced;
}

void ItemPickandPlace::UpdateItemRotation(int direction) {
	if (!isObjectInteracting)
		return;
	isTurnedByPlayer = true;
	currentRotation += float(direction) * turnStep;
	UpdatePreviewObjectRotation();
}

Quat ItemPickandPlace::RotationAt(float angle) const {
	Vec3 angles;
	(rotationAxis == ObjectRotationAxis::X ? angles.x : rotationAxis == ObjectRotationAxis::Y ? angles.y : angles.z) = angle;
	return Quat::FromAngles(angles);
}

void ItemPickandPlace::UpdatePreviewObjectRotation() {
	smoothTargetRotation = RotationAt(currentRotation);
	smoothRotVal = 0;
	isRotatingSmoothly = smoothMovement;
	if (!smoothMovement)
		Object()->SetRotation(smoothTargetRotation);
}

void ItemPickandPlace::OnPlaceItemDynamically() {
	if (!isObjectInteracting || !canPlaceDynamically)
		return;
	if (!canPlaceObject) {
		RefusePlace();
		return;
	}
	if (std::exchange(isRotatingSmoothly, false)) // the player may turn it and set it down at once
		Object()->SetRotation(smoothTargetRotation);
	ResetDynamicItemColliders(true, true);
	Object()->layer = defaultLayer;
	GameController::instance->currentPicketItem = none;
	if (const Ref<SoundController> sounds = SoundController::instance)
		sounds->PlayInGameSound(sounds->itemPlaceSound);
	UpdateItemSavingPosAndRotation();
}

void ItemPickandPlace::RefusePlace() const {
	Say(invalidTriggeredColliders.empty() ? "Cannot Place Here" : "Selected Place Is Occupied");
}

void ItemPickandPlace::PutOnto(Ref<SceneObject> thing, Vec3 place) {
	invalidTriggeredColliders.clear(); // the preview touched them at an earlier place
	RepositionObject({{place, thing->Find<Collider>()}});
	OnPlaceItemDynamically();
}

void ItemPickandPlace::ResetDynamicItemColliders(bool isPlacedRight, bool enableChildColliders) {
	for (const Ref<Collider>& collider : Object()->FindAll<Collider>()) {
		collider->Enable();
		collider->isTrigger = false;
	}
	if (const Ref<RigidBody> body = Find<RigidBody>()) {
		body->isKinematic = isPlacedRight;
		body->hasGravity = true;
	}
	if (enableChildColliders)
		for (const Ref<Collider>& collider : Object()->FindAllOnChildren<Collider>())
			collider->Enable();
	UpdateItemVisibility(true);
}

// ---- the animation after the item was put down

void ItemPickandPlace::AnimatePlacement() {
	UpdateCollidersDuringPlacement(false);
	Object()->SetLocalScale(Vec3::All(animateStartScale));
	ScaleTo(Object(), Vec3::All(normalScale), popSeconds).With(Ease::OutElastic).Then({this, &ItemPickandPlace::OnPlacementAnimComplete});
	PlayerInteraction::instance->MovePlaceParticle(Object(), placeParticleScale, particleDelta, particleAngleVal);
}

void ItemPickandPlace::UpdateCollidersDuringPlacement(bool enable) {
	EnableOwnColliders(enable);
	for (const Ref<Collider>& collider : Object()->FindAllOnChildren<Collider>())
		collider->Enable(enable);
}

void ItemPickandPlace::OnPlacementAnimComplete() {
	if (objectDestroyed || isObjectInteracting) // the player may have taken it up again
		return;
	UpdateCollidersDuringPlacement(true);
	MovePlayerOut(); // he may have walked into it meanwhile
}

// ---- contacts of the preview

Ref<TriggerArea> ItemPickandPlace::LastArea(AreaType type) const {
	if (areaTriggers.empty() || !areaTriggers.back())
		return none;
	const Ref<TriggerArea> area = areaTriggers.back()->Find<TriggerArea>();
	return area && area->triggerAreaType == type ? area : none;
}

void ItemPickandPlace::OnTriggerBegin(Ref<Collider> other) {
	if (!canPlaceDynamically && !isObjectInteracting)
		return;
	if (other->Object()->tag != "AreaTrigger")
		AddContact(other);
	else if (!Contains(areaTriggers, other))
		areaTriggers.push_back(other);
}

void ItemPickandPlace::OnTriggerStay(Ref<Collider> other) {
	if (canPlaceDynamically || isObjectInteracting)
		AddContact(other);
}

void ItemPickandPlace::AddContact(Ref<Collider> other) {
	const std::string& tag = other->Object()->tag;
	if (Contains(ignoredTags, tag) || other->Object()->IsBelow(*Object())) // things that stand on the item move with it
		return;
	std::vector<Ref<Collider>>& touched = Contains(placableTags, tag) ? placableTriggerColliders : invalidTriggeredColliders;
	if (!Contains(touched, other))
		touched.push_back(other);
}

// Forgets all obstacles when the item stops touching one; the next physics step reports those that it still touches.
void ItemPickandPlace::OnTriggerEnd(Ref<Collider> other) {
	if (!canPlaceDynamically)
		return;
	if (other->Object()->tag == "AreaTrigger")
		std::erase(areaTriggers, other);
	else if (Contains(ignoredTags, other->Object()->tag))
		return;
	else if (Contains(invalidTriggeredColliders, other))
		invalidTriggeredColliders.clear();
	else
		std::erase(placableTriggerColliders, other);
}
