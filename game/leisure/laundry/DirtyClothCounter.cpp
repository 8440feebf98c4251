/*
 * Keeps a counter place for one customer from the moment he sets out until his basket stands on
 * it. Expect books the place, FreePlace and WhyBusy treat a booked place like a filled one, and
 * Put clears the booking before the base class sets the basket down.
 */
#include "game/leisure/laundry/DirtyClothCounter.h"

#include "engine/core/Register.h"
#include "game/leisure/laundry/LaundaryBucket.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

REGISTER(DirtyClothCounter)

int DirtyClothCounter::FreePlace() const {
	for (int i = 0; i < int(places.size()) && isJoined && !isObjectInteracting; i++)
		if (!At(i) && !IsExpected(i))
			return i;
	return -1;
}

void DirtyClothCounter::Expect(Ref<SceneObject> customer, int place) {
	// Before the first booking the list is empty, which IsExpected reads as nobody on the way.
	expected.resize(places.size());
	expected.at(std::size_t(place)) = customer;
}

static constexpr const char* occupiedText = "Counter Is Occupied";

std::string DirtyClothCounter::WhyNotPut(const LaundaryBucket&) const { return occupiedText; }

void DirtyClothCounter::OnInteract() {
	if (!GameController::instance->currentPickedTool && !WhyBusy().empty())
		Say(occupiedText);
	else if (!Held())
		BasketPlaces::OnInteract();
}

void DirtyClothCounter::Put(Ref<LaundaryBucket> basket, int place, float seconds) {
	Expect(none, place);
	BasketPlaces::Put(basket, place, seconds);
}

std::string DirtyClothCounter::WhyBusy() const {
	for (int i = 0; i < int(places.size()); i++)
		if (At(i) || IsExpected(i))
			return "Counter Is Occupied!";
	return "";
}
