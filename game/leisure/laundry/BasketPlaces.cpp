/*
 * Furniture that holds laundry baskets, each as a child of one of its places. The scene tree is
 * the only record of what is taken: the count, the free place and a basket's index are read from
 * it. What the player holds decides whether a tap puts in a basket, moves the furniture or sells
 * it. A reservation on the furniture or on one of its baskets makes it busy.
 */
#include "game/leisure/laundry/BasketPlaces.h"

#include "engine/core/Register.h"
#include "game/leisure/laundry/LaundaryBucket.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/player/tools/HeldTool.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(BasketPlaces)

static constexpr float glideSeconds = 0.3f;

// ---- baskets in their places

Ref<LaundaryBucket> BasketPlaces::At(int place) const {
	const Ref<SceneObject> basket = places.at(std::size_t(place))->Child(0);
	return basket ? basket->Find<LaundaryBucket>() : none;
}

int BasketPlaces::CountBaskets() const {
	return int(std::ranges::count_if(places, [](const Ref<SceneObject>& place) { return place->ChildCount() > 0; }));
}

int BasketPlaces::FreePlace() const {
	const auto free = std::ranges::find_if(places, [](const Ref<SceneObject>& place) { return place->ChildCount() == 0; });
	return free == places.end() ? -1 : int(free - places.begin());
}

// A basket that stands elsewhere gives places.size(), not -1.
int BasketPlaces::PlaceOf(const LaundaryBucket& basket) const {
	return int(std::ranges::find(places, basket.Object()->Parent()) - places.begin());
}

Ref<SceneObject> BasketPlaces::StandBefore(int place) const {
	// Places without a stand of their own share the last one: with two stands, places 1, 2 and 3
	// lead to stand 1. There must be at least one stand.
	return stands.at(std::min(std::size_t(place), stands.size() - 1));
}

int BasketPlaces::Number() const { return itemsSavingProps->itemUniqueId; }

// ---- setting down baskets

std::string BasketPlaces::WhyNotPut(const LaundaryBucket&) const {
	return IsReserved() ? reservedText : "";
}

// Needs a valid index; the -1 that FreePlace gives for full furniture isn't one.
void BasketPlaces::Put(Ref<LaundaryBucket> basket, int place, float seconds) {
	basket->StandOn(places.at(std::size_t(place)), seconds);
}

void BasketPlaces::OnHoverItems() {
	const Ref<LaundaryBucket> held = Held<LaundaryBucket>();
	const bool isFree = WhyBusy().empty();
	// A held basket that can't go in falls through to the last branch and gets only the name as a
	// hint, since the player's hands aren't free.
	if (held && isJoined && WhyNotPut(*held).empty()) {
		OfferTap(Object(), putText, HoverInstructionType::Warning);
	} else if (isFree && GameController::instance->AreHandsFree()) {
		OfferTap(Object(), moveText);
	} else if (IsToolHeld(sellTool)) {
		BusinessFurniture::OnHoverItems(); // shows the price of the furniture
		Hint(isFree ? sellText : itemName);
	} else {
		Hint(itemName, HoverInstructionType::Unknown);
	}
}

// Moves the furniture, sells it, or puts the player's basket into it. With anything else in his hands, a tap does nothing.
void BasketPlaces::OnInteract() {
	const Ref<LaundaryBucket> held = Held<LaundaryBucket>();
	if (!held) {
		if (GameController::instance->AreHandsFree())
			TakeUp();
		else if (IsToolHeld(sellTool))
			OnSellItem();
		return;
	}
	// Furniture that isn't joined refuses the basket before WhyNotPut is asked.
	const std::string reason = isJoined ? WhyNotPut(*held) : "Can Not Place Item In This Rack";
	if (reason.empty())
		Put(held, FreePlace(), glideSeconds);
	else
		Say(reason);
}

// ---- moving the furniture with its baskets

bool BasketPlaces::IsWorkerComing() const {
	// One reserved basket is enough to hold back the whole furniture, since moving it would carry
	// the basket away from the worker who comes for it.
	for (int i = 0; i < int(places.size()); i++)
		if (const Ref<LaundaryBucket> basket = At(i); basket && basket->IsReserved())
			return true;
	return IsReserved();
}

std::string BasketPlaces::WhyBusy() const { return IsWorkerComing() ? reservedText : ""; }

void BasketPlaces::EnableTouchOnBaskets(bool may) {
	for (int i = 0; i < int(places.size()); i++)
		IfThere(At(i))->EnableTouch(may);
}

void BasketPlaces::TakeUp() {
	BusinessFurniture::TakeUp();
	// The flag is read after the base call, so the baskets stay touchable if the furniture wasn't
	// taken up.
	EnableTouchOnBaskets(!isObjectInteracting);
}

void BasketPlaces::OnPlaceItemDynamically() {
	BusinessFurniture::OnPlaceItemDynamically();
	// If the furniture couldn't be set down, the flag is still set and the baskets keep ignoring
	// touches.
	EnableTouchOnBaskets(!isObjectInteracting);
}

void BasketPlaces::ThrowPickedObjects() {
	BusinessFurniture::ThrowPickedObjects();
	// Here the furniture has left the player's hands in any case, so touch comes back without a
	// look at the flag.
	EnableTouchOnBaskets(true);
}
