#include "game/logistics/trucks/DeliveryTruck.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Animator.h"
#include "engine/ui/Widgets.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/logistics/boxes/Box.h"
#include "game/logistics/boxes/BoxManager.h"
#include "game/logistics/trucks/DeliveryTruckManager.h"
#include "game/logistics/trucks/TruckDriver.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/progression/tutorial/EnvSpecificTutorial.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"

REGISTER(DeliveryTruck)
REGISTER(AutoUnloadByRV)

static constexpr float hurry = 5;     // how many times faster a truck drives when the wait was skipped
static constexpr float boxSeconds = 1; // seconds to put one box down
static constexpr float brakingDistance = 5, startingSeconds = 2; // metres before its stop; seconds before it drives off
static constexpr float hornDistance = 120; // metres; wherever the player waits for the truck, he hears its horn

// ---- on the road

void DeliveryTruck::Deliver(Shared<PlacedDelivery> newLoad, std::vector<Ref<SceneObject>> entry, std::vector<Ref<SceneObject>> exit) {
	load = newLoad;
	usualSpeed = vehicleSpeed;
	exitRoute = exit;
	SetGunShopName(UIController::instance->gunShopNameField->value);
	const Ref<SceneObject> start = load->deliveryReached ? entry.back() : entry.front();
	Object()->SetPosition(start->Position());
	Object()->SetRotation(start->Rotation());
	if (load->deliveryReached) {
		Unload();
		return;
	}
	if (load->fastDelivery)
		Hurry();
	Drive({entry.begin() + 1, entry.end()});
}

void DeliveryTruck::SetGunShopName(const std::string& name) {
	for (const Ref<Label>& text : motelNameTexts)
		ShowPlain(text, name);
}

void DeliveryTruck::Hurry() {
	vehicleSpeed *= hurry;
	rotationSpeed *= hurry;
}

void DeliveryTruck::OnEveryFrame() {
	RoadVehicle::OnEveryFrame();
	if (isDriving && !isLeaving && !hasBraked && Distance(Object()->Position(), vehicleRoute.back()->Position()) < brakingDistance) {
		hasBraked = true;
		PlaySoundAt("truck_brakes", Object()->Position());
	}
}

void DeliveryTruck::OnRouteEnd() {
	if (!isLeaving) {
		PlaySoundAt("truck_horn", Object()->Position(), hornDistance);
		Unload();
		return;
	}
	DeliveryTruckManager::instance->OnEndDelivery();
	Destroy(Object());
}

// ---- in the yard

Routine DeliveryTruck::Unload() {
	const Ref<DeliveryTruckManager> trucks = DeliveryTruckManager::instance;
	trucks->OnTruckReached();
	Say("Delivery Truck Arrived");
	Find<SoundSource>()->Stop();
	GameTutorialManager::instance->OnActionBtnPressed("Delivery_Arrive");
	rotationSpeed *= usualSpeed / vehicleSpeed; // after a skipped wait, the truck has driven and turned faster up to here
	vehicleSpeed = usualSpeed;
	LoadBoxes();
	if (load->autoUnloadingDelivery)
		AutoUnloadByRV();
	driver->Object()->Activate();
	Await(driver->OpenDoors());

	for (const Ref<Box>& box : deliveryTruckBoxes)
		if (!autoDeliveryOn)
			box->boxCurrentStatus = Box::BoxDeliveryStatus::AwaitingPickup;
	autoUnloadRVBtn->Activate(!autoDeliveryOn);
	while (!deliveryTruckBoxes.empty())
		if (autoDeliveryOn)
			Await(PutDown(deliveryTruckBoxes.front()));
		else
			Await(NextFrame());
	autoUnloadRVBtn->Deactivate();
	IfThere(EnvSpecificTutorial::instance)->CheckEnvSpecificTutorial();

	Await(driver->CloseDoors());
	PlaySoundAt("truck_start", Object()->Position());
	Await(Seconds(startingSeconds));
	Find<SoundSource>()->Play();
	isLeaving = true;
	Drive(exitRoute);
}

// Makes the boxes in the truck once it stands in the yard, since its doors are closed on the road.
void DeliveryTruck::LoadBoxes() {
	for (const Shared<DeliveryTruckItems>& one : load->deliveryItems) {
		const Ref<ItemDatabase> item = GameManager::instance->GetItem(one->Key());
		const Ref<SceneObject> place = boxSpawnPointsParent->Child(int(deliveryTruckBoxes.size()));
		const Ref<Box> box = BoxManager::instance->MakeBox(item, NewItemRecord(*item, true), place);
		box->Find<RigidBody>()->isKinematic = true;
		box->boxCurrentStatus = Box::BoxDeliveryStatus::InTransit;
		deliveryTruckBoxes.push_back(box);
	}
}

void DeliveryTruck::OnTake(Ref<Box> box) {
	std::erase(deliveryTruckBoxes, box);
	box->boxCurrentStatus = Box::BoxDeliveryStatus::Delivered;
	DeliveryTruckManager::instance->HandOver(box);
}

// Lets the driver put the boxes down. They belong to the player at once, even if the game ends meanwhile.
void DeliveryTruck::AutoUnloadByRV() {
	if (std::exchange(autoDeliveryOn, true))
		return;
	autoUnloadRVBtn->Deactivate();
	for (const Ref<Box>& box : deliveryTruckBoxes) {
		box->boxCurrentStatus = Box::BoxDeliveryStatus::InTransit;
		DeliveryTruckManager::instance->HandOver(box);
	}
}

Routine DeliveryTruck::PutDown(Ref<Box> box) {
	const Ref<SceneObject> object = box->Object();
	object->PutUnder(none);
	box->UpdateCollidersDuringPlacement(false); // the moving box must not push boxes that stand there already
	MoveTo(object, itemSpwanPoint->Position(), boxSeconds / 2).With(Ease::InSine);
	Await(Seconds(boxSeconds / 2));
	MoveTo(object, DeliveryTruckManager::instance->FreeSpot(*object), boxSeconds / 2).With(Ease::OutSine);
	Await(Seconds(boxSeconds / 2));
	std::erase(deliveryTruckBoxes, box);
	box->boxCurrentStatus = Box::BoxDeliveryStatus::Delivered;
	box->ResetDynamicItemColliders(false, true);
}

// ---- the truck's doors

void DeliveryTruck::PlayDoorAnim(bool open) {
	anim->Set("AnimationState", open ? 1 : 2);
	PlaySoundAt("truck_door", Object()->Position());
}

void DeliveryTruck::ExitAnimState() { anim->Set("AnimationState", 0); }

void AutoUnloadByRV::OnWatched() {
	Report(successEvent);
	Say("AutoUnload Activated!");
	Object()->FindAbove<DeliveryTruck>()->AutoUnloadByRV();
}
