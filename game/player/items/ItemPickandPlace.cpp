/*
 * Carries an item through its life in the player's hands: into the hand, onto an indicator, thrown
 * to the ground, or sold. SetTarget() and itemCondition describe a short motion that StepMotion()
 * advances each frame, while GlideTo() runs a separate tween that replaces such a motion. Throwing
 * ends in LeaveHand(), which keeps the item on the player's side of walls and hands it over to
 * physics. The saved record, itemsSavingProps, is shared by the code for selling, rewards and
 * positions, and several methods need it to be set first.
 */
#include "game/player/items/ItemPickandPlace.h"

#include "engine/core/Register.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Effects.h"
#include "engine/render/Model.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/player/controls/PlayerController.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/items/FreeGround.h"
#include "game/player/items/ItemPlace.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/player/tools/HeldTool.h"
#include "game/shell/Permissions.h"
#include "game/shell/SceneMarks.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/UIController.h"

#include <algorithm>
#include <cmath>
#include <numbers>

REGISTER(ItemPickandPlace)

static constexpr float sellPriceShare = 0.15f;
static constexpr float throwForce = 100;
static constexpr float handRate = 20, throwRate = 50; // a motion takes 1 / rate seconds

void ItemPickandPlace::PlaySoundOf(const SoundName& sound) {
	if (!sound.IsEmpty())
		IfThere(SoundController::instance)->OnPlayInteractionSound(sound);
}

void ItemPickandPlace::OnFirstFrame() {
	if (saveInitialParent)
		defaultParent = Object()->Parent();
}

void ItemPickandPlace::OnEveryFrame() {
	StepPlacement();
	StepMotion();
	SlideOffEdge();
}

// ---- moving into the hand, onto an indicator and out of the hand

void ItemPickandPlace::SetTarget(Vec3 position, Quat rotation, Vec3 scale, ItemState condition) {
	// While picking, position and rotation are relative to the hand; while placing, they are in
	// the world. StepMotion() tells the two apart by the condition.
	targetPosition = position;
	targetRotation = rotation;
	targetScale = scale;
	itemCondition = condition;
}

// Moves the item from where it is now, not from where it began, by a share that grows each frame.
// At 50 frames a second in the hand's rate, the share is 0, then 0.4, then 0.8; the counter then
// reaches 1.2, and the motion ends in that third frame.
void ItemPickandPlace::StepMotion() {
	if (itemCondition == ItemState::ready)
		return;
	const Ref<SceneObject> object = Object();
	const bool isThrown = itemCondition == ItemState::throwing;
	const auto moveBy = [&](float t) {
		if (itemCondition == ItemState::picking) {
			object->SetLocalPosition(Lerp(object->LocalPosition(), targetPosition, t));
			object->SetLocalRotation(Slerp(object->LocalRotation(), targetRotation, t));
		} else if (itemCondition == ItemState::placing) {
			object->SetPosition(Lerp(object->Position(), targetPosition, t));
			object->SetRotation(Slerp(object->Rotation(), targetRotation, t));
		}
		// A thrown item gets only its scale from here; its position and rotation belong to
		// physics.
		object->SetLocalScale(Lerp(object->LocalScale(), targetScale, t));
	};

	moveBy(lerpTransition);
	lerpTransition += FrameTime() * (isThrown ? throwRate : handRate);
	if (lerpTransition <= 1)
		return;

	// Lands exactly on the target, whatever the length of the last frame was.
	moveBy(1);
	lerpTransition = 0;
	itemCondition = ItemState::ready;
	// The record is written only after a throw here; the other motions leave that to their
	// callers.
	if (isThrown) {
		object->layer = defaultLayer;
		UpdateItemSavingPosAndRotation();
	}
	std::exchange(onCompleteLerpAction, none)(); // emptied before the call, since the action may begin the next motion
}

Tween ItemPickandPlace::GlideTo(Ref<SceneObject> place, float seconds, float arcHeight) {
	const Ref<GameController> game = GameController::instance;
	// An item that leaves the hand this way has to be reported, or the game would go on treating
	// it as held.
	if (game->currentPicketItem == Object()) {
		game->OnItemPutAway();
		UIController::instance->EnableThrowBtn(false);
	}
	// Physics would otherwise pull at the item while the tween sets its pose.
	if (const Ref<RigidBody> body = Find<RigidBody>()) {
		body->isKinematic = true;
		body->hasGravity = false;
	}
	itemCondition = ItemState::ready; // ends a motion into the hand that was still going on
	lerpTransition = 0;
	Object()->PutUnder(place);
	glideStart = Object()->WorldPose();
	// Read after PutUnder(), since a local scale depends on the parent, and StepGlide() sets it
	// under the new one.
	glideStart.scale = Object()->LocalScale();
	glidePlace = place;
	glideArc = arcHeight;
	// Two glides at once would both set the pose.
	glide.Stop();
	glide = Change(Object(), 0, 1, seconds, {this, &ItemPickandPlace::StepGlide});
	return glide;
}

// Starts and ends slowly. A quarter of the way gives 3 * 0.0625 - 2 * 0.0156 = 0.156 of the
// distance and 47% of the arc's height; half of the way gives 0.5 and the full height. The place
// is read anew at each step, so the item follows a place that moves.
void ItemPickandPlace::StepGlide(float way) {
	const float eased = way * way * (3 - 2 * way);
	const Vec3 above = {0, std::sin(eased * std::numbers::pi_v<float>) * glideArc, 0};
	Object()->SetPosition(Lerp(glideStart.position, glidePlace->Position(), eased) + above);
	Object()->SetRotation(Slerp(glideStart.rotation, glidePlace->Rotation(), eased));
	Object()->SetLocalScale(Lerp(glideStart.scale, {1, 1, 1}, eased));
}

bool ItemPickandPlace::IsOnTheMove() const { return IsGliding() || GameController::instance->IsCarried(*Object()); }

Ref<ItemPickandPlace> ItemPickandPlace::Held() {
	const Ref<SceneObject> held = GameController::instance->currentPicketItem;
	// None if the hand is empty, and also if the held object has no ItemPickandPlace.
	return held ? held->Find<ItemPickandPlace>() : none;
}

bool ItemPickandPlace::IsPlacedRight() const { return itemsSavingProps && itemsSavingProps->isPlacedRight; }

bool ItemPickandPlace::IsTappedAgain() {
	// Further taps don't schedule another ReleaseClick(), so repeated tapping can't prolong the
	// wait.
	if (isClicked)
		return true;
	isClicked = true;
	CallAfter(1, &ItemPickandPlace::ReleaseClick);
	return false;
}

// Begins the motion into the hand. The parent has to change before the motion runs, since its
// target is relative to the hand. The colliders go off so that the item doesn't bump into things
// on its way. currentPicketItem isn't set here.
void ItemPickandPlace::SetObjectToCam() {
	Object()->Activate();
	Object()->PutUnder(GameController::instance->parentOFPickedObj);
	EnableChildBoxes(false);
	EnableOwnColliders(false);
	IfThere(Find<RigidBody>())->isKinematic = true;
	SetTarget(pickedPosition, Quat::FromAngles(pickedAngle), Vec3::All(camChildScale), ItemState::picking);

	UIController::instance->OnChangeInteraction(InteractType::Pick, true);
	UIController::instance->EnableThrowBtn(true);
	UIController::instance->DisableSellBtn();
	PlaySoundOf(itemPickSound);
}

void ItemPickandPlace::OnItemRightPlaced(Ref<SceneObject> placingIndicaterRef) {
	// Read once: unlike GlideTo(), this motion doesn't follow an indicator that moves later.
	const Pose place = placingIndicaterRef->WorldPose();
	SetTarget(place.position, place.rotation, place.scale, ItemState::placing);
}

void ItemPickandPlace::PlaceItem() {
	const Ref<GameController> game = GameController::instance;
	EnableOwnColliders(true);
	IfThere(Find<RigidBody>())->isKinematic = true;

	// The player's position decides which room gets the item, not the indicator's.
	const Ref<ItemPlace> room = ItemPlaceAt(PlayerController::instance->Object()->Position(), {});
	game->currentPicketItem->PutUnder(room ? room->ParentOfItems() : game->furnitureParent);
	// The indicator comes from this item, but the motion goes to the held one. This has to happen
	// before currentPicketItem is emptied.
	game->currentPicketItem->Find<ItemPickandPlace>()->OnItemRightPlaced(indicator.at(currentIndicator));
	game->currentPicketItem = none;
	EnableChildBoxes(true);
}

// ---- throwing

void ItemPickandPlace::ThrowPickedObjects() {
	Object()->PutUnder(defaultParent);
	// Has to come before LeaveHand(): with a kinematic body, LooseBody() returns none, and
	// ReturnFromOutOfReach() would give up at once.
	BecomeLoose();
	if (canPlaceDynamically)
		IfThere(Find<Model>())->SetMaterials(defaultMaterials);
	else
		EnableChildBoxes(true);

	LeaveHand();
	IfThere(UIController::instance->boxOpenBtn)->Deactivate();
	UIController::instance->EnableThrowBtn(false);
	if (!indicator.empty() && indicator[0])
		IfThere(indicator.at(currentIndicator))->Deactivate();
}

Routine ItemPickandPlace::StartThrowRoutine(bool enableChildColliders) {
	// The item stays in the hand for these two frames, since LeaveHand() comes last.
	Await(Frames(2));
	Object()->PutUnder(none);
	ResetDynamicItemColliders(false, enableChildColliders);
	LeaveHand();
}

// Moves the item to the player's side of a wall through which his hands reach. If it doesn't fit between him and the wall, puts it on free
// ground before him, or else beside him, and returns false: it can't be thrown there.
bool ItemPickandPlace::KeepBeforeWalls() {
	constexpr float shoulders = 0.4f; // metres
	const auto findWall = [this](Vec3 from, Vec3 way) -> std::optional<Vec3> {
		// The item's own colliders lie on this ray too, so they are skipped.
		for (const RayHit& hit : CastRayThrough(from, way.Normalized(), way.Length(), allLayers & ~(LayerBit(placingLayer) | LayerBit(areaLayer)), Triggers::Ignore))
			if (!hit.object->IsBelow(*Object()))
				return hit.point;
		return std::nullopt;
	};
	const Ref<Model> model = Find<Model>();
	// The item may have another scale in the hand, so the size is worked out for the scale that it
	// will have on the ground.
	const Vec3 size = model ? (model->BoundsHigh() - model->BoundsLow()) * normalScale : Vec3();
	// The longer side counts, however the item is turned.
	const float length = std::max(size.x, size.z);
	const Vec3 eye = PlayerInteraction::instance->Object()->Position(), way = Object()->Position() - eye, ahead = way.Normalized();
	const std::optional<Vec3> wall = findWall(eye, way + ahead * (length / 2));
	if (!wall)
		return true;
	// An item 0.6 m long needs a wall more than 0.6 + 0.4 = 1 m away, measured level. Its middle
	// then goes 0.3 m before the wall.
	if (std::hypot(wall->x - eye.x, wall->z - eye.z) > length + shoulders) {
		Object()->SetPosition(*wall - ahead * (length / 2));
		return true;
	}
	const Pose player = PlayerController::instance->Object()->WorldPose();
	// The search begins half a length plus 0.4 m before the player, such as 0.7 m for an item of
	// 0.6 m, or at his feet if a wall is in between.
	const Vec3 knees = player.position + Vec3{0, 0.5f, 0}, before = player.rotation.Forward() * (length / 2 + shoulders);
	Object()->SetPosition(FindGroundNear(*Object(), {findWall(knees, before) ? player.position : player.position + before, Object()->Rotation()}));
	return false;
}

void ItemPickandPlace::LeaveHand() {
	Object()->SetRotation(Quat::FromAngles({0, Object()->Rotation().ToAngles().y, 0})); // tilted, it would find no room on the ground
	// If the item was set on the ground instead, it gets no push and needs no watching.
	if (KeepBeforeWalls()) {
		IfThere(Find<RigidBody>())->AddForce(PlayerController::instance->Object()->Rotation().Forward() * (throwForce * throwForceMul));
		ReturnFromOutOfReach(PlayerController::instance->Object()->WorldPose());
	}
	// Position and rotation have no target in a throw, so SetTarget() isn't used. StepMotion()
	// brings the item to this scale and then restores its layer.
	targetScale = Vec3::All(normalScale);
	itemCondition = ItemState::throwing;
	GameController::instance->currentPicketItem = none;
	PlaySoundOf(itemThrowSound);
}

// Waits until the thrown item lies still, which it may never do on a thin edge. If the player can't get it there, such as on a roof, puts
// it back to where he stood.
Routine ItemPickandPlace::ReturnFromOutOfReach(Pose thrower) {
	constexpr double longestFall = 5; // seconds
	const double end = GameTime() + longestFall;
	// Also ends when the item is no longer loose, such as when the player picks it up again.
	Await(Until([this, end] { return !LooseBody() || LooseBody()->IsAsleep() || GameTime() > end; }));
	// Asks for the loose body again, since an item that is back in the hand must not be moved. The
	// pose is the one from the moment of the throw; the player may have walked on.
	if (LooseBody() && !ItemsSavingManager::instance->IsWithinReach(Object()->Position()))
		Object()->SetPosition(FindGroundNear(*Object(), thrower));
}

// Returns the body only while physics moves it: none if it is kinematic, as in the hand, or while
// the player sets the item down.
Ref<RigidBody> ItemPickandPlace::LooseBody() const {
	const Ref<RigidBody> body = Find<RigidBody>();
	return body && !body->isKinematic && !isObjectInteracting ? body : none;
}

// Pushes an upright item off an edge when nothing is below its middle, since it can't tip over. Between two pallets, it stays.
void ItemPickandPlace::SlideOffEdge() {
	constexpr float pace = 1, still = 0.01f, gap = 0.1f; // pace and still: metres a second; gap: metres
	const Ref<RigidBody> body = LooseBody();
	// The ray runs from 0.1 m above the item's underside to 0.1 m below it, so small gaps still
	// count as support.
	const auto isHeldAt = [&](Vec3 aside) { return bool(CastRay(Object()->Position() + aside + Vec3{0, gap, 0}, {0, -1, 0}, 2 * gap, allLayers & ~LayerBit(areaLayer), Triggers::Ignore)); };
	if (!body || !body->keepsUpright || body->IsAsleep() || isHeldAt({}))
		return;
	const Ref<Model> model = Find<Model>();
	// A little less than half, so that the outermost points lie just inside the outline and don't
	// meet a neighbour that merely touches it.
	const Vec3 half = (model->BoundsHigh() - model->BoundsLow()) * 0.48f;
	Vec3 away;
	bool isHeld = false;
	for (const float x : {-1.f, -0.5f, 0.f, 0.5f, 1.f})
		for (const float z : {-1.f, -0.5f, 0.f, 0.5f, 1.f})
			if (const Vec3 aside = Object()->Rotation() * Vec3{half.x * x, 0, half.z * z}; isHeldAt(aside)) {
				// Each supported point pushes the other way. With support only at x = -1 and -0.5,
				// the sum points to +x; with equal support on both sides, it is zero, and the item
				// stays.
				away = away - aside;
				isHeld = true;
			}
	const Vec3 velocity = body->Velocity(), slide = away.Length() > gap ? away.Normalized() * pace : Vec3();
	// An item with no support at all is falling and is left alone. The vertical speed is kept, so
	// that gravity goes on working, and a speed that already fits isn't set again.
	if (isHeld && Distance(slide, {velocity.x, 0, velocity.z}) > still)
		body->SetVelocity(slide + Vec3{0, velocity.y, 0});
}

// ---- selling

std::string ItemPickandPlace::CheckForSellItem() const {
	// An empty text means that the sale may go ahead. TakeToolAndSell() shows any other text to
	// the player.
	if (!May(Permission::Sell))
		return "Follow Tutorial Steps!";
	return GameController::instance->HoldsNothing() ? "" : "Item Already In Hand";
}

void ItemPickandPlace::TakeToolAndSell() {
	if (const std::string reason = CheckForSellItem(); !reason.empty()) {
		Say(reason);
		return;
	}
	UIController::instance->OnClickToolsButton(sellTool);
	OnSellItem();
}

// ---- the room or shop in which the item stands

Ref<ItemPlace> ItemPickandPlace::PlaceHere() const {
	// Without a collider, the item counts as a point at its position.
	const Ref<Collider> shape = Find<Collider>();
	const Collider::Bounds bounds = shape ? shape->WorldBounds() : Collider::Bounds{Object()->Position(), Object()->Position()};
	return ItemPlaceAt(bounds.Centre(), bounds.Size());
}

void ItemPickandPlace::JoinPlace() {
	const Ref<ItemPlace> here = PlaceHere();
	// Moving the item within the same room or shop reports neither a departure nor an arrival.
	if (here == place)
		return;
	// Comes first because it also resets the record's placedAreaId, which would wipe out an id set
	// on arrival.
	LeavePlace();
	place = here;
	IfThere(here)->OnPlaceItem(this);
}

void ItemPickandPlace::LeavePlace() {
	// `place` is emptied before the call, so a second LeavePlace() reports nothing.
	IfThere(std::exchange(place, none))->OnRemoveItem(this);
	IfThere(itemsSavingProps)->placedAreaId = -1;
}

void ItemPickandPlace::OnSellItem() {
	LeavePlace();
	Earn(itemSellPrice);
	RemoveItemFromSavingList();
	// The item is deactivated but not destroyed, so the effect below can still take its position.
	Object()->Deactivate();
	// Ends the look at the item and marks the tap as one that used something up, which HasUsedUp()
	// reports.
	PlayerInteraction::instance->UpdateCurrentInteractingObj();
	PlayerInteraction::instance->MoveSellParticle(Object());
	UIController::instance->DisableSellBtn();
}

void ItemPickandPlace::OnAutoSellItem(float percent) {
	// Needs a record. An item without a catalogue entry still goes away, but earns nothing.
	const Ref<ItemDatabase> entry = GameManager::instance->GetItem(itemsSavingProps->Key());
	LeavePlace();
	RemoveItemFromSavingList();
	Object()->Deactivate();
	UIController::instance->DisableSellBtn();
	if (entry)
		Earn(int(float(entry->buyPrice) * percent));
}

void ItemPickandPlace::UpdateSellPrice(int itemPrice) {
	// Fractions are dropped: 250 gives 37, and a price below 7 gives 0.
	itemSellPrice = int(float(itemPrice) * sellPriceShare);
}

void ItemPickandPlace::BecomeItem(const ItemDatabase& entry) {
	mainCat = entry.mainCatID;
	SubCatId = entry.subCatId;
	itemId = entry.itemID;
	itemName = entry.itemName;
	UpdateSellPrice(entry.buyPrice);
}

// Rewards the player for placing the item, once in its life: the record remembers it.
void ItemPickandPlace::RewardXps(int) {
	if (itemsSavingProps->isXpGiven)
		return;
	if (const Ref<ItemDatabase> entry = GameManager::instance->GetItem(mainCat, SubCatId, itemId)) {
		// Set only when an entry was found, so an item without one can still be rewarded later. A
		// price of 200 gives 100 XP.
		itemsSavingProps->isXpGiven = true;
		EarnXP(entry->buyPrice / 2);
	}
}

// ---- the saved record

void ItemPickandPlace::UpdateItemSavingData(Shared<ItemSavingProps> record) {
	// Keeps the shared record, not a copy, so later changes to the position or the rewards reach
	// its other holders too.
	itemsSavingProps = record;
}

void ItemPickandPlace::AddItemToSavingList() {
	ItemsSavingManager::instance->AddPurchasedItem(itemsSavingProps, true);
}

void ItemPickandPlace::RemoveItemFromSavingList() {
	ItemsSavingManager::instance->OnRemoveItem(itemsSavingProps);
}

void ItemPickandPlace::UpdateItemSavingPosition() {
	IfThere(itemsSavingProps)->itemPosition = Object()->Position();
}

void ItemPickandPlace::UpdateItemSavingPosAndRotation() {
	UpdateItemSavingPosition();
	IfThere(itemsSavingProps)->itemRotation = Object()->Rotation();
}

void ItemPickandPlace::SetSpawnedItemProp(Ref<ItemDatabase> data, Ref<SceneObject> spawnedItem) {
	// The new record goes to the spawned item; this one keeps its own.
	spawnedItem->Find<ItemPickandPlace>()->UpdateItemSavingData(NewItemRecord(*data, false));
}

void ItemPickandPlace::SetIndexes(int roomIndex, int indicaterIndex) {
	placedRoomIndex = roomIndex;
	indexInRoomList = indicaterIndex;
}

void ItemPickandPlace::SetOutSideRoomIndex(int indicaterIndex) {
	indexInRoomList = indicaterIndex;
}

// ---- colliders and parts

void ItemPickandPlace::SetDefaultValues() {
	// Takes the present state as the default, so it has to run while the item still has its normal
	// layer and materials. ResetObject() and throwing bring these back.
	defaultLayer = Object()->layer;
	objectRotation = Object()->Rotation();
	defaultMaterials.clear();
	if (const Ref<Model> model = Find<Model>())
		defaultMaterials = model->Materials();
	// One entry for each of the model's materials, so that the whole model can change its look at
	// once.
	invalidPlacerMaterials.assign(defaultMaterials.size(), Material::Named(GameController::instance->invalidPlacerMaterial.name));
	invalidTriggeredColliders.clear();
	placableTriggerColliders.clear();
	areaTriggers.clear();
	EnableChildBoxes(false);
}

void ItemPickandPlace::ResetObject() {
	objectDestroyed = false;
	Object()->layer = defaultLayer;
	// The list is empty without a model or before SetDefaultValues(); setting it would take the
	// model's materials away.
	if (!defaultMaterials.empty())
		IfThere(Find<Model>())->SetMaterials(defaultMaterials);
	EnableChildBoxes(false);
	BecomeLoose();
	Highlight(Object(), false);
}

// Undoes what holding and placing do to physics: the colliders become solid again, and the body
// falls. Child boxes are switched separately with EnableChildBoxes().
void ItemPickandPlace::BecomeLoose() {
	for (const Ref<Collider>& collider : Object()->FindAll<Collider>()) {
		collider->Enable();
		collider->isTrigger = false;
	}
	if (const Ref<RigidBody> body = Find<RigidBody>()) {
		body->isKinematic = false;
		body->hasGravity = true;
	}
}

// Puts the item at once where SetObjectToCam() would move it, without sound, buttons or motion.
void ItemPickandPlace::TakeHandPose() {
	Object()->PutUnder(GameController::instance->parentOFPickedObj);
	EnableOwnColliders(false);
	EnableChildBoxes(false);
	IfThere(Find<RigidBody>())->isKinematic = true;
	Object()->SetLocalPosition(pickedPosition);
	Object()->SetLocalRotation(Quat::FromAngles(pickedAngle));
	Object()->SetLocalScale(Vec3::All(camChildScale));
}

void ItemPickandPlace::EnableOwnColliders(bool enable) {
	for (const Ref<Collider>& collider : Object()->FindAll<Collider>())
		collider->Enable(enable);
}

void ItemPickandPlace::EnableChildBoxes(bool enable) {
	// Colliders of other shapes on the children stay as they are.
	for (const Ref<BoxCollider>& box : Object()->FindAllOnChildren<BoxCollider>())
		box->Enable(enable);
}
