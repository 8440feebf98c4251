#include "game/leisure/laundry/LaundaryBucket.h"

#include "engine/core/Register.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Model.h"
#include "engine/ui/Widgets.h"
#include "game/business/furniture/Places.h"
#include "game/leisure/laundry/LaundaryCustomer.h"
#include "game/leisure/laundry/LaundaryMachine.h"
#include "game/leisure/laundry/LaundaryManager.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(LaundaryBucket)

static constexpr float callAgainAfter = 5; // seconds until the owner is called again, if the queue was full
static constexpr float overBasket = 0.75f, overMachine = 1.2f; // metres from the basket up to its number

void LaundaryBucket::OnCreated() {
	itemsSavingProps = New<ItemSavingProps>(); // not saved as an item, since the laundry saves its baskets
	Find<RigidBody>()->isKinematic = true;
}

void LaundaryBucket::BecomeOrderOf(Ref<LaundaryCustomer> customer) {
	laundaryCustomer = customer;
	orderNumber = customer->customerOrderNumber;
	for (const Ref<SceneObject>& tag : Buckettag)
		tag->Activate();
	for (const Ref<Label>& text : orderNumberText)
		text->Show(std::to_string(orderNumber));
}

void LaundaryBucket::ChangeBucketCurrentStatus(BucketStatus status) {
	currentStatus = status;
	Find<Model>()->Show(looks.at(std::min(std::size_t(status), looks.size() - 1)).name);
}

// Calls the owner some seconds after the basket has left the dryer.
void LaundaryBucket::OnEveryFrame() {
	PlacableItem::OnEveryFrame();
	ShowSigns();
	StayUpright();
	if (currentStatus != BucketStatus::Ready || IsInMachine())
		return;
	qeueSloptTimerDelay -= FrameTime();
	if (qeueSloptTimerDelay > 0)
		return;
	qeueSloptTimerDelay = callAgainAfter;
	if (laundaryCustomer->CallCustomerToPickOrder())
		ChangeBucketCurrentStatus(BucketStatus::Dispatched);
}

// Shows the dirt of dirty clothes and the order's number. The number is hidden on a rack and while the player or the leaving owner has the basket.
void LaundaryBucket::ShowSigns() {
	const Ref<BasketPlaces> holder = Holder();
	const bool isHeld = GameController::instance->currentPicketItem == Object();
	numberFromAfar->Activate(!isHeld && laundaryCustomer->visit != Customers::Visit::Leaving && !(holder && holder->Kind() == BasketHolder::Rack));
	dirtyParticle->Activate(!isHeld && !IsInMachine() && currentStatus == BucketStatus::Dirty);
	numberFromAfar->SetLocalPosition({0, IsInMachine() ? overMachine : overBasket, 0});
}

// Keeps a thrown basket upright, so that its clothes stay inside.
void LaundaryBucket::StayUpright() {
	const Quat rotation = Object()->Rotation();
	if (!Find<RigidBody>()->isKinematic && (rotation * Vec3{0, 1, 0}).y < 0.999f)
		Object()->SetRotation(Quat::FromAngles({0, rotation.ToAngles().y, 0}));
}

// ---- the basket's place

Ref<BasketPlaces> LaundaryBucket::Holder() const { return Object()->FindAbove<BasketPlaces>(); }

bool LaundaryBucket::IsInMachine() const { return bool(Object()->FindAbove<LaundaryMachine>()); }

bool LaundaryBucket::IsToBeCarriedOn() const {
	const Ref<BasketPlaces> holder = Holder();
	const Ref<LaundaryMachine> machine = Object()->FindAbove<LaundaryMachine>();
	return !(holder && holder->Kind() == BasketHolder::Rack) && !(machine && machine->CurrentStatus() == MachineStatus::Working);
}

Ref<SceneObject> LaundaryBucket::PickPoint() const {
	const Ref<BasketPlaces> holder = Holder();
	return holder ? holder->StandBefore(holder->PlaceOf(*this)) : Object();
}

void LaundaryBucket::StandOn(Ref<SceneObject> place, float seconds) {
	if (seconds > 0) {
		GlideTo(place, seconds).Then({this, &LaundaryBucket::Settle});
	} else {
		PutInto(Object(), place);
		Settle();
	}
	LaundaryManager::instance->CheckProgress(false);
}

void LaundaryBucket::Settle() {
	Find<RigidBody>()->isKinematic = true;
	const Ref<BasketPlaces> holder = Holder();
	EnableTouch(holder && !holder->isObjectInteracting && !IsInMachine()); // the player may already be moving the rack
}

void LaundaryBucket::LieAt(Vec3 point) {
	Object()->SetPosition(point);
	BecomeLoose();
}

// ---- hints and taps

void LaundaryBucket::OnHoverItems() {
	if (Held<LaundaryBucket>())
		IfThere(Holder())->OnHoverItems(); // the basket in the player's hands may find room beside this one
	else if (GameController::instance->HoldsNothing())
		OfferTap(Object(), "Tap to Pick Laundry Bucket!");
}

void LaundaryBucket::OnInteract() {
	const Ref<GameController> game = GameController::instance;
	if (Held<LaundaryBucket>() && Holder())
		Holder()->OnInteract();
	else if (!game->AreHandsFree())
		Say(game->currentPickedTool ? "Already Picked A Tool" : "Item Already Picked");
	else if (IsReserved())
		Say("Bucket Is Already Occupied By Employee!");
	else if (!IsGliding()) {
		SetObjectToCam();
		game->currentPicketItem = Object();
		LaundaryManager::instance->CheckProgress(false);
	}
}
