/*
 * Lets the player mount a vehicle that stands in the world, or put things into its basket. A tap
 * first tries the basket if he holds something that it takes; otherwise it mounts the vehicle, or
 * goes on to WorldOffer while ads are still to be watched. The basket keeps no list of its own:
 * its contents are the children of itemsContainer, and HeightAbove measures them anew whenever
 * something is put in or taken out.
 */
#include "game/player/world/PlayerVechicle.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/physics/Collider.h"
#include "engine/render/Animator.h"
#include "engine/render/Effects.h"
#include "engine/render/Model.h"
#include "engine/ui/Widgets.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/items/FreeGround.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/world/PlayervehicleInteraction.h"
#include "game/progression/GameObjectiveManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/UIController.h"

#include <algorithm>
#include <cmath>

REGISTER(PlayerVechicle)

static constexpr float gap = 0.02f; // metres between things in the basket

static Ref<PlayervehicleInteraction> Rider() {
	return Controlsmanager::instance->playervehicleInteraction;
}

// The outline waits half a second, so that a vehicle which Deliver marks as bought just after
// spawning it gets none.
void PlayerVechicle::OnCreated() {
	initialPosition = Object()->LocalPosition();
	CallAfter(0.5, &PlayerVechicle::EnableOutline);
}

// Outlines a vehicle that is lent for ads.
void PlayerVechicle::EnableOutline() {
	if (!purchasedVehicle)
		Highlight(Object(), true);
}

// ---- hints and taps

void PlayerVechicle::OnHoverItems() {
	if (!purchasedVehicle && Rider()->IsRiding())
		return;
	if (IsForAds()) {
		WorldOffer::OnHoverItems();
		return;
	}
	const Ref<ItemPickandPlace> held = ItemPickandPlace::Held();
	Hint(vehicleName);
	if (!held || Takes(*held))
		OfferAction(held ? InteractType::Place : InteractType::Pick);
}

void PlayerVechicle::OnInteract() {
	// A held thing that the basket refuses doesn't end the tap here; MountTrolley turns the player
	// away while currentPicketItem is set.
	if (const Ref<ItemPickandPlace> held = ItemPickandPlace::Held(); held && Takes(*held)) {
		if (const std::optional<Vec3> room = FindRoomFor(*held))
			held->PutOnto(Object(), *room);
		else
			Say("Selected Place Is Occupied");
		return;
	}
	// A second mount would overwrite ridingVehicle, and the first vehicle would never be put down.
	if (Rider()->IsRiding())
		return;
	if (purchasedVehicle) {
		Rider()->EnterVechicle(vehicleSpeed, vechicleType, acquireTime, 0, Object(), true, -1);
	} else if (IsForAds()) {
		WorldOffer::OnInteract();
		return;
	} else {
		// Unlike EnterVechicle, this leaves the rider's acquireTime alone, so mounting again
		// doesn't start a new period of lending.
		Rider()->EnterVechicleAgain(vehicleSpeed, vechicleType, 0, Object(), vehicleId);
		if (vechicleType == VehicleType::HoverBoard)
			Rider()->onBoardTaken.Raise(false);
	}
	IfThere(GameObjectiveManager::instance)->OnPerformTask("HvrBrdUsed");
}

// ---- lending for ads

Ref<SceneObject> PlayerVechicle::Panel() const {
	return UIController::instance->vehicleRVPanel;
}

void PlayerVechicle::FillPanel() {
	UIController::instance->EnableMonetizationRVPanel(vehicleName, icon, vechicleType, acquireTime, requiredRVToUnlocked,
		{this, &PlayerVechicle::OnSuccessRV}, {this, &PlayerVechicle::OnFailureRV}, AdsLeft());
}

void PlayerVechicle::Give() {
	const Ref<GameManager> game = GameManager::instance;
	if (vechicleType == VehicleType::Trolly)
		game->CallFireBase("trolleytaken");
	else if (vechicleType == VehicleType::SpeedBoots)
		game->CallFireBase("SpeedBootstaken");
	if (vechicleType == VehicleType::HoverBoard) {
		Rider()->onBoardTaken.Raise(true);
		Object()->Deactivate();
		game->CallFireBase("hoverboardtaken");
	}
	Rider()->EnterVechicle(vehicleSpeed, vechicleType, acquireTime, 0, Object(), purchasedVehicle, vehicleId);
}

void PlayerVechicle::ReturnToLender() {
	// Only a fully watched offer starts again from zero; ads already watched towards an unfinished
	// one still count.
	if (AdsLeft() == 0)
		totalRVWatched = 0;
	Object()->SetLocalPosition(initialPosition);
	// LeaveBoard stops this animator when a board is put down with time left, so it has to be
	// started again here.
	IfThere(Find<Animator>())->Enable();
	Highlight(Object(), true);
}

// ---- the trolley's basket

bool PlayerVechicle::Takes(const ItemPickandPlace& thing) const { return itemsContainer && !IsForAds() && Contains(thing.placableTags, Object()->tag); }

static Vec3 SizeOf(const SceneObject& thing) {
	const Ref<Model> model = thing.Find<Model>();
	return model ? model->BoundsHigh() - model->BoundsLow() : Vec3();
}

// Returns the height at which something of this length would lie on these things.
float PlayerVechicle::HeightAbove(const std::vector<Ref<SceneObject>>& things, Vec3 point, float length) const {
	// Only the distance along the basket's length counts, so things never lie side by side across
	// its width. With a length of 0.4 and a thing 0.2 long, they overlap when their middles are
	// less than 0.3 + 0.02 apart. A thing's position is taken as its underside: one at height 1
	// that is 0.3 high gives 1.32.
	float height = itemsContainer->Position().y;
	for (const Ref<SceneObject>& thing : things)
		if (std::abs(Dot(thing->Position() - point, itemsContainer->Rotation().Forward())) < (length + SizeOf(*thing).z) / 2 + gap)
			height = std::max(height, thing->Position().y + SizeOf(*thing).y + gap);
	return height;
}

// Returns a free place in the basket, the lowest first, and from its ends to its middle; none: there is no room. Both halves of the thing
// have to lie equally high, so that it doesn't hang in the air beside what carries it.
std::optional<Vec3> PlayerVechicle::FindRoomFor(const ItemPickandPlace& thing) const {
	// Needs a basket with a BoxCollider; Takes has to be asked first, as it makes sure that there
	// is a basket.
	const Vec3 size = SizeOf(*thing.Object()), room = itemsContainer->Find<BoxCollider>()->size, floor = itemsContainer->Position();
	const Vec3 forward = itemsContainer->Rotation().Forward();
	std::optional<Vec3> lowest;
	// In a basket 1.2 long, a thing 0.4 long is tried from 0.4 off the middle inwards. One longer
	// than the basket is tried in the middle alone.
	for (float fromMiddle = std::max(0.f, (room.z - size.z) / 2); fromMiddle >= 0; fromMiddle -= gap) {
		for (const float place : {fromMiddle, -fromMiddle}) {
			// The middle of each half is a quarter of the length away: for 0.4, two halves of 0.2,
			// centred 0.1 to either side.
			const auto heightOfHalf = [&](float side) { return HeightAbove(itemsContainer->Children(), floor + forward * (place + side * size.z / 4), size.z / 2); };
			Vec3 point = floor + forward * place;
			point.y = heightOfHalf(1);
			// The strict comparison keeps the first of equally low places, which is the one nearer
			// an end.
			if (std::abs(point.y - heightOfHalf(-1)) < gap && point.y + size.y < floor.y + room.y && (!lowest || point.y < lowest->y))
				lowest = point;
		}
	}
	return lowest;
}

void PlayerVechicle::OnTake(Ref<SceneObject> taken) {
	// Has to come first: as a child of the basket, the taken thing would still hold up the others.
	taken->PutUnder(none);
	std::vector<Ref<SceneObject>> things = itemsContainer->Children(), below;
	// From the bottom up, so that each thing is measured only against those that have already sunk
	// to their new height.
	std::ranges::sort(things, {}, [](const Ref<SceneObject>& thing) { return thing->Position().y; });
	for (const Ref<SceneObject>& thing : things) {
		Vec3 point = thing->Position();
		point.y = HeightAbove(below, point, SizeOf(*thing).z);
		thing->SetPosition(point);
		IfThere(thing->Find<ItemPickandPlace>())->UpdateItemSavingPosition();
		below.push_back(thing);
	}
}

Pose PlayerVechicle::PlaceAfterRestart() const {
	const Pose now = Object()->WorldPose();
	const Vec3 forward = now.rotation.Forward();
	// This is the sine of the tilt, so anything under about 0.6 degrees counts as upright.
	if (std::abs(forward.y) < 0.01f)
		return now;
	const Quat upright = Quat::Facing({forward.x, 0, forward.z});
	return {FindGroundNear(*Object(), {now.position, upright}), upright};
}

Pose PlayerVechicle::PlaceAfterRestart(const SceneObject& carried) const {
	const Pose now = Object()->WorldPose(), later = PlaceAfterRestart();
	// For an upright trolley the turn is none and the ratio of the scales is 1, so the thing stays
	// where it is. If the trolley is shrunk to 0.8 and will be 1 again, an offset of 0.4 becomes
	// 0.5.
	const Quat turn = later.rotation * now.rotation.Inverse();
	const Vec3 inBasket = (carried.Position() - now.position) * (later.scale.x / now.scale.x); // a tilted trolley is smaller
	return {later.position + turn * inBasket, turn * carried.Rotation()};
}

void PlayerVechicle::EnableContainerItemColliders(bool enable) {
	if (!itemsContainer)
		return;
	for (const Ref<SceneObject>& carried : itemsContainer->Children()) {
		for (const Ref<Collider>& collider : carried->FindAll<Collider>())
			collider->Enable(enable);
		// Positions are saved only when the trolley has been let go; while it is pushed they
		// change all the time.
		if (enable)
			IfThere(carried->Find<ItemPickandPlace>())->UpdateItemSavingPosition();
	}
}
