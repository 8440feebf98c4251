#include "game/business/furniture/DeliveryRack.h"

#include "engine/core/Register.h"
#include "engine/render/Model.h"
#include "game/business/furniture/Places.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/Report.h"
#include "game/ui/UIController.h"

REGISTER(DeliveryRack)

static constexpr float glideSeconds = 1, secondsBetween = 0.2f;

void DeliveryRack::Unload(Ref<TakesPieces> target, bool byPlayer) {
	if (!isPlacingProducts)
		PlacePieces(target, byPlayer);
}

Routine DeliveryRack::PlacePieces(Ref<TakesPieces> target, bool byPlayer) {
	isPlacingProducts = true;
	while (target && productsContaienr->ChildCount() > 0) {
		const int others = productsContaienr->ChildCount() - 1;
		const Ref<SceneObject> unit = productsContaienr->Child(others), piece = PieceFor(unit), place = target->TakePiece(piece);
		if (place)
			HoldHigher(others);
		if (piece != unit)
			Destroy(place ? unit : piece);
		if (!place) {
			if (!fullText.empty())
				Say(fullText);
			break;
		}
		GlideInto(piece, place, glideSeconds);
		if (--itemsSavingProps->itemCount <= 0)
			Spend(byPlayer);
		if (byPlayer)
			PlaySoundOf(placeItemSound);
		Await(Seconds(secondsBetween));
	}
	if (byPlayer && !placedEvent.empty())
		Report(placedEvent + "_" + ToText(itemsSavingProps->Key()));
	Await(Seconds(glideSeconds));
	isPlacingProducts = false;
	OnUnloaded();
	if (productsContaienr->ChildCount() == 0)
		OnEmptyDeliveryRack(byPlayer);
}

// Lifts a pile that gets lower, so that its top stays between the player's hands. Call before its upper pieces are removed.
void DeliveryRack::HoldHigher(int piecesLeft) {
	const int pieces = productsContaienr->ChildCount();
	if (Find<Model>() || piecesLeft < 1 || piecesLeft >= pieces) // with a model, it is a box with pieces in it
		return;
	pickedPosition.y += (productsContaienr->Child(pieces - 1)->LocalPosition().y - productsContaienr->Child(piecesLeft - 1)->LocalPosition().y) * camChildScale;
	if (IsInHands())
		Object()->SetLocalPosition(pickedPosition);
}

// Removes the empty box from the saved items and ends its lesson, while its last piece is still gliding: the game may end now.
void DeliveryRack::Spend(bool byPlayer) {
	RemoveItemFromSavingList();
	if (byPlayer)
		RewardXps(0);
	OnSpent();
}

void DeliveryRack::OnEmptyDeliveryRack(bool byPlayer) {
	if (byPlayer) {
		GameController::instance->OnItemPutAway();
		UIController::instance->EnableThrowBtn(false);
	}
	objectDestroyed = true;
	Destroy(Object());
}

// ---- refusing taps during the unloading

bool DeliveryRack::IsBusy() const {
	if (isPlacingProducts)
		Say(busyText);
	return isPlacingProducts;
}

void DeliveryRack::OnInteract() {
	if (!IsBusy())
		PlacableItem::OnInteract();
}

void DeliveryRack::PlaceItem() {
	if (!IsBusy())
		PlacableItem::PlaceItem();
}

void DeliveryRack::ThrowPickedObjects() {
	if (!IsBusy())
		PlacableItem::ThrowPickedObjects();
}

void DeliveryRack::SellItem() { TakeToolAndSell(); }

void DeliveryRack::OnSellItem() {
	if (!IsBusy())
		PlacableItem::OnSellItem();
}

// Removes the pieces that were used up: its template has all of them.
void DeliveryRack::OnSpawnSavedItem(Vec3 defaultPosition) {
	PlacableItem::OnSpawnSavedItem(defaultPosition);
	HoldHigher(itemsSavingProps->itemCount);
	for (int i = std::max(0, itemsSavingProps->itemCount); i < productsContaienr->ChildCount(); i++)
		Destroy(productsContaienr->Child(i));
}
