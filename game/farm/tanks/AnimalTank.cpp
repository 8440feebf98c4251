/*
 * Keeps the content of a pen's tank, which animals drain and bottles refill. An animal's visit
 * goes from CanAssignToAnimal() and RequestPoint() through Consume() to ReleasePoint().
 * currentAmount mirrors slotData->filledValue, the saved amount, while tempCounterForRefill only
 * drives the picture during pouring.
 */
#include "game/farm/tanks/AnimalTank.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavObstacle.h"
#include "game/catalogue/GoodsItemData.h"
#include "game/farm/hub/FarmRecords.h"
#include "game/farm/pens/AnimalPen.h"
#include "game/farm/tanks/TankBottle.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(TankPoint)
REGISTER(AnimalTank)

// ---- hints

void AnimalTank::OnHoverItems() {
	const Ref<GameController> game = GameController::instance;
	if (isFilling)
		return;
	if (game->currentPickedTool)
		OfferToTool();
	else if (game->currentPicketItem)
		OfferToFill(game->currentPicketItem);
	else if (usageCounter < 1)
		OfferToPick();
}

void AnimalTank::OfferToFill(Ref<SceneObject> held) {
	const Ref<TankBottle> bottle = FindBottle(held);
	if (!bottle && !CanFill())
		Warn("Cannot Place Here");
	else if (!bottle)
		return;
	else if (!IsPlacedRight())
		Warn(Format("First Place {0} Tank In The Pen", Kind()));
	else if (!CanFill())
		Hint("Cannot Refill now");
	else if (bottle->CanFillTank()) {
		OfferTap(Object(), Format("Tap To Fill {0} Tank", Kind()));
		OfferAction(InteractType::Place);
	}
}

// ---- taps

void AnimalTank::OnInteract() {
	const Ref<GameController> game = GameController::instance;
	// MayTouch() and IsBusy() can speak to the player; stopping at the first refusal keeps the
	// second from adding its own message.
	if (IsTappedAgain() || !MayTouch() || IsBusy())
		return;
	if (game->currentPickedTool)
		TapWithTool();
	else if (game->currentPicketItem)
		TapWith(game->currentPicketItem);
	else if (!IsPlacedRight() && !game->IsMountedOnTrolley())
		OnPickItem();
}

void AnimalTank::TapWith(Ref<SceneObject> held) {
	const Ref<TankBottle> bottle = FindBottle(held);
	if (bottle && !IsPlacedRight())
		Say(Format("First Place {0} Tank In The Pen", Kind()));
	else if (!CanFill())
		Say("Cannot Refill now");
	else if (!bottle)
		Say(Format("Pick {0} Bottle To Refill Tank!", Kind()));
	else if (bottle->CanFillTank() && bottle->CanFillThis(this))
		StartFilling(bottle);
}

bool AnimalTank::MayPickUp() {
	return MayTouch() && !IsBusy();
}

// Not a silent test: it also tells the player the reason, so hovering checks isFilling itself.
bool AnimalTank::IsBusy() {
	if (IsInUse())
		Say(Format("{0} Tank is currently in use", Kind()));
	else if (isFilling)
		Say(Format("{0} Tank is filling currently", Kind()));
	return IsInUse() || isFilling;
}

// ---- animals

bool AnimalTank::CanAssignToAnimal(int portion) const {
	// Each occupied point counts as one portion still to be taken: with 2 animals there and
	// portions of 10, a third needs 30.
	return currentAmount >= portion * (GetOccupiedPointsCount() + 1) && !isPlacingDynamically;
}

Shared<TankPoint> AnimalTank::RequestPoint(Ref<AnimalAI> animal) {
	for (const Shared<TankPoint>& point : points)
		if (!point->isOccupied) {
			point->Reserve(animal);
			// Goes up and down with the reservations, so each reserved point must be released just
			// once.
			usageCounter++;
			return point;
		}
	return none;
}

void AnimalTank::ReleasePoint(Shared<TankPoint> point) {
	if (!point)
		return;
	point->Release();
	usageCounter--;
}

int AnimalTank::GetOccupiedPointsCount() const {
	return int(std::ranges::count_if(points, [](const Shared<TankPoint>& point) { return point->isOccupied; }));
}

bool AnimalTank::Consume(int portion) {
	if (slotData->filledValue < portion)
		return false;
	slotData->filledValue = currentAmount = std::clamp(slotData->filledValue - portion, 0, maxCapacity);
	ShowLevel(currentAmount);
	// An emptied tank forgets what it held; -1 stands for no content.
	if (currentAmount == 0)
		slotData->filledMainCatId = slotData->filledSubCatId = slotData->filledItemId = -1;
	owningPen->UpdateGameProgressBar(true);
	return true;
}

// ---- filling

bool AnimalTank::CanFill() const {
	return slotData && slotData->filledValue <= RefillLevel();
}

void AnimalTank::StartFilling(Ref<TankBottle> bottle) {
	isFilling = true;
	slotData->filledMainCatId = int(bottle->mainCat);
	slotData->filledSubCatId = bottle->SubCatId;
	slotData->filledItemId = bottle->itemId;
	// Must be read before the next line replaces it: a tank with 15 of 100 begins the picture at
	// 15, while the record already holds 100.
	tempCounterForRefill = slotData->filledValue;
	slotData->filledValue = currentAmount = maxCapacity;
	ShowContent();
	PlacingLessons::OnPlaced({bottle->mainCat, bottle->SubCatId, bottle->itemId});
	bottle->StartFilling(this);
	owningPen->UpdateGameProgressBar(true);
}

void AnimalTank::SetFillValue(int amount) {
	tempCounterForRefill = std::clamp(amount, 0, maxCapacity);
	ShowLevel(tempCounterForRefill);
}

void AnimalTank::OnFilled() {
	isFilling = false;
	// Shows currentAmount and not maxCapacity, because Consume() also works during the pouring: a
	// portion of 10 leaves 90.
	ShowLevel(currentAmount);
}

void AnimalTank::ShowLevel(int amount) {
	if (!visual)
		return;
	const Vec3 place = visual->LocalPosition();
	// Linear between the two heights: with 0.04, 0.22 and 50 of 100, the content lies at 0.04 +
	// 0.18 / 2 = 0.13.
	visual->SetLocalPosition({place.x, visualMinY + (visualMaxY - visualMinY) * float(amount) / float(maxCapacity), place.z});
	visual->Activate(amount > 0);
}

// ---- loading

void AnimalTank::OnSpawnSavedItem(Ref<AnimalPen> pen, Shared<ContainerSlotSaveData> record, Ref<PenPlacementSlot> slot) {
	PenFurniture::OnSpawnSavedItem(pen, record, slot);
	// Only the copy is clamped here; the record keeps its value until Consume() or StartFilling()
	// writes a new one.
	currentAmount = std::clamp(record->filledValue, 0, maxCapacity);
	if (currentAmount > 0)
		ShowContent();
	ShowLevel(currentAmount);
}
