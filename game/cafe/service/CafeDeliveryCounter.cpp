/*
 * Keeps the slots on which finished trays wait for their guests. A slot's tray isn't stored but
 * read from what lies under placerPoint, so moving a tray is enough to fill or empty a slot. Two
 * claims are stored beside it: waiter holds a slot for a tray that is still to come, and guest
 * holds a tray that is already there. Methods that search for a slot return -1 when there is none,
 * which callers must check before using it as an index.
 */
#include "game/cafe/service/CafeDeliveryCounter.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "game/cafe/business/CafeManager.h"
#include "game/cafe/service/CafeCustomer.h"
#include "game/cafe/service/CafeTray.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(CafeDeliveryCounter)

static constexpr float glideSeconds = 0.3f;

Ref<CafeTray> DelieveryCounterIndexData::Tray() const {
	const Ref<SceneObject> tray = placerPoint->Child(0);
	return tray ? tray->Find<CafeTray>() : none;
}

void CafeDeliveryCounter::OnCreated() {
	// The order of the children gives the slot numbers that all other methods use.
	for (const Ref<SceneObject>& slot : Object()->Children())
		delieveryCounterIndexData.push_back({slot->Child("placerPoint"), slot->Child("customerPoint"), slot->Child("dropPoint"), none, 0});
}

int CafeDeliveryCounter::FindTray(int recipe) const {
	// Passes over trays that are promised to a guest or still gliding into place; among several
	// that match, the lowest slot wins.
	for (std::size_t i = 0; i < delieveryCounterIndexData.size(); i++)
		if (const Ref<CafeTray> tray = delieveryCounterIndexData[i].Tray(); tray && !delieveryCounterIndexData[i].guest && tray->recipeId == recipe && !tray->IsGliding())
			return int(i);
	return -1;
}

int CafeDeliveryCounter::IsMatchRecipe(int recipe, Ref<CafeCustomer> guest) {
	const int slot = FindTray(recipe);
	// Claims the tray in the same call that finds it, so that two guests can't be sent to one
	// tray. Without a match nothing changes, and the guest can simply ask again.
	if (slot >= 0)
		delieveryCounterIndexData[std::size_t(slot)].guest = guest;
	return slot;
}

// A waiter of 0 means that nobody has reserved the slot, so reservations need a number other than
// 0.
static bool IsFree(const DelieveryCounterIndexData& slot) { return !slot.Tray() && !slot.waiter; }

int CafeDeliveryCounter::EmptyDeliveryCounterIndex() const {
	// If slot 0 has a tray, slot 1 is reserved and slot 2 has neither, this returns 2.
	const auto free = std::ranges::find_if(delieveryCounterIndexData, IsFree);
	return free == delieveryCounterIndexData.end() ? -1 : int(free - delieveryCounterIndexData.begin());
}

int CafeDeliveryCounter::CountFree() const { return int(std::ranges::count_if(delieveryCounterIndexData, IsFree)); }

int CafeDeliveryCounter::SlotOf(Ref<CafeTray> tray) const {
	// Expects a real tray: none would match the first empty slot, whose Tray is none as well.
	for (std::size_t i = 0; i < delieveryCounterIndexData.size(); i++)
		if (delieveryCounterIndexData[i].Tray() == tray)
			return int(i);
	return -1;
}

bool CafeDeliveryCounter::IsPromised(Ref<CafeTray> tray) const {
	const int slot = SlotOf(tray);
	return slot >= 0 && delieveryCounterIndexData[std::size_t(slot)].guest;
}

void CafeDeliveryCounter::PlaceTray(Ref<CafeTray> tray, int slot) {
	tray->StandOn(delieveryCounterIndexData.at(std::size_t(slot)).placerPoint, glideSeconds);
}

void CafeDeliveryCounter::Reserve(int slot, int waiter) {
	delieveryCounterIndexData.at(std::size_t(slot)).waiter = waiter;
}

void CafeDeliveryCounter::ReleaseReservation(int waiter) {
	// Goes through all slots and clears every one that this waiter holds, not just the first.
	for (DelieveryCounterIndexData& slot : delieveryCounterIndexData)
		if (slot.waiter == waiter)
			slot.waiter = 0;
}

void CafeDeliveryCounter::PutBack(Ref<CafeTray> tray, int slot) {
	const bool isFree = slot >= 0 && slot < int(delieveryCounterIndexData.size()) && !delieveryCounterIndexData[std::size_t(slot)].Tray();
	// The wanted slot is used if it exists and has no tray, even when it is reserved. Otherwise
	// the first slot with neither tray nor reservation is taken, and with none left the tray goes
	// to the drop point of slot 0. With three slots, a wanted slot of 5 or -1 takes this second
	// way.
	const int place = isFree ? slot : EmptyDeliveryCounterIndex();
	if (place >= 0)
		tray->StandOn(delieveryCounterIndexData[std::size_t(place)].placerPoint);
	else
		tray->Object()->SetPosition(delieveryCounterIndexData.at(0).dropPoint->Position());
}

// ---- the player brings a tray

void CafeDeliveryCounter::OnHoverItems() {
	if (GameController::instance->currentPickedTool)
		Warn("Here we can only place the order tray");
	else if (ItemPickandPlace::Held<CafeTray>())
		OfferTap(Object(), "Tap To Place The Order At Counter");
	else if (!ItemPickandPlace::Held())
		Hint("Delivery Counter Table");
}

void CafeDeliveryCounter::OnInteract() {
	const Ref<CafeTray> tray = ItemPickandPlace::Held<CafeTray>();
	const int slot = EmptyDeliveryCounterIndex();
	if (!tray)
		return;
	if (slot < 0) {
		Say("No Empty Space Available");
		return;
	}
	PlaceTray(tray, slot);
	SoundController::instance->OnPlayInteractionSound({"tray"});
	// The exchange sets the mark and returns its old value, so a tray earns XP once, however often
	// it is picked up and placed again.
	if (!std::exchange(tray->isXpGivenOnDelivery, true))
		EarnXP(xpPerDelivery, true);
}
