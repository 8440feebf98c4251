/*
 * Takes a business from its purchase through its chores to its opening. The lasting state is in
 * the BusinessRecord that Restore() is given; status, dirt counters and open state are written
 * straight into it. Chores() lists the work from the dirt containers, surfaces and furniture
 * slots, and CheckProgress() turns that list into Ready or NotReady and into the line on the
 * screen. A purchase, removed dirt and moved furniture therefore end in CheckProgress(). The
 * static `shown` is shared between businesses, so that only one of them refreshes the line.
 */
#include "game/business/Business.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "game/business/EarningBoost.h"
#include "game/business/UnlockSign.h"
#include "game/business/counter/Desk.h"
#include "game/business/customers/Arrivals.h"
#include "game/business/grounds/BusinessDirt.h"
#include "game/business/grounds/PaintedSurface.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/world/DoorOpen.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(Business)
REGISTER(BusinessRecord)

static const Business* shown = nullptr; // the business whose progress line is shown; a room lies within its motel, so the player may be in both

// The slots have to exist before Restore(), because saved furniture is added to them earlier than
// that.
void Business::OnCreated() {
	slots = PlacedItemSlots(requiredItems);
}

void Business::Restore(Shared<BusinessRecord> saved) {
	record = saved;
	if (sign) {
		sign->Restore(IsBought(), record->totalAdsWatched);
		// Subscribed only after the sign is restored, so that a change raised during the restoring
		// wouldn't be taken for a purchase.
		sign->onChange.Subscribe({this, &Business::OnSignChange});
	} else if (!IsBought()) {
		// Without a sign, nothing could end the state NotPurchased, and CheckProgress() leaves
		// that state alone; so such a business begins as NotReady.
		record->status = BusinessStatus::NotReady;
	}
	if (trashContainer)
		HideFirst(trashContainer, record->dustBinTrashCounter);
	if (dustContainer)
		HideFirst(dustContainer, record->mopTrashCounter);
	UpdateDoorLock();
	ApplyOpenStatus(false);
}

// OnStatus() is called only if the status really changes, and the record already holds the new one
// by then.
void Business::SetStatus(BusinessStatus status) {
	if (std::exchange(record->status, status) != status)
		OnStatus();
}

void Business::UpdateDoorLock() {
	IfThere(door)->isLock = !IsBought();
}

void Business::OnSignChange() {
	record->totalAdsWatched = sign->adsWatched;
	if (!sign->isUnlocked)
		return;
	// The order counts: the status first, since UpdateDoorLock() reads from it whether the door is
	// locked, and only then is the door moved.
	SetStatus(BusinessStatus::NotReady);
	UpdateDoorLock();
	IfThere(door)->InteractWithDoor(true);
	CheckProgress(true);
}

// ---- opening

bool Business::CanOpen() const {
	// A missing level is told before missing chores. If isLevelReached is false, there is a sign,
	// so LevelText() below can be called on it.
	const bool isLevelReached = !sign || sign->IsLevelReached();
	if (record->status == BusinessStatus::Ready && isLevelReached)
		return true;
	const char* const first = IsBought() ? "Prepare {0} First!" : "Purchase {0} First!";
	Say(isLevelReached ? Format(first, title) : sign->LevelText());
	return false;
}

void Business::Open(bool open) {
	record->openStatus = open;
	ApplyOpenStatus(true);
	Report(open ? openedEvent : closedEvent);
	CheckProgress(true);
}

void Business::ApplyOpenStatus(bool byPlayer) {
	const bool isOpen = record->openStatus;
	IfThere(arrivals)->Open(isOpen, firstCustomerAfter);
	IfThere(boost)->Offer(isOpen);
	if (music)
		isOpen ? music->Play() : music->Stop();
	OnOpen(isOpen, byPlayer);
}

// ---- what is left to do

std::string Chore::Line() const {
	return total > 0 ? Format("{0}{1}/{2}", text, done, total) : text;
}

static Chore Cleaning(const char* id, const std::string& text, const std::string& title, int removed, int total) {
	// If the text itself contains {2}, it already tells the count, and a total of 0 keeps Line()
	// from adding it again. With 3 of 8 pieces removed, a text without {2} gets "3/8" at its end.
	// isDone compares with the real total in both cases.
	return {id, Format(text, title, removed, total), removed, text.find("{2}") == text.npos ? total : 0, removed >= total};
}

// Returns the chore for all required pieces of one kind: "Now Place 2 Gym Machines".
static Chore Placing(const std::string& id, const std::string& text, const std::vector<DynamicPlacedItems>& places) {
	// `places` must not be empty. The number in the text is that of all places, not of those still
	// free: with one of 2 filled, it still says 2.
	const DynamicPlacedItems& first = places.front();
	const SubCategoryUIData& kind = GameManager::instance->PageOf(first.mainCat, first.subCatId);
	const bool isDone = std::ranges::all_of(places, [](const DynamicPlacedItems& place) { return place.itemId >= 0; });
	return {id, Format(text, kind.subName, places.size()), 0, 0, isDone, ComputerPage{StoreTab, first.mainCat, first.subCatId}};
}

// The order is that in which the player is led: the first chore that isn't done gives the line and
// the computer page.
std::vector<Chore> Business::Chores() const {
	std::vector<Chore> chores;
	// The total is the number of children, so removed pieces have to stay below the container, or
	// the total would shrink while the counter grows.
	if (trashContainer)
		chores.push_back(Cleaning("DustBin", trashText, title, record->dustBinTrashCounter, trashContainer->ChildCount()));
	if (dustContainer)
		chores.push_back(Cleaning("DustBrush", dustText, title, record->mopTrashCounter, dustContainer->ChildCount()));
	for (const Ref<PaintedSurface>& surface : surfaces)
		chores.push_back({surface->choreId, surface->choreText, surface->Painted(), surface->PanelCount(), surface->Painted() == surface->PanelCount(),
			ComputerPage{StoreTab, surface->mainCat, surface->subCategory}});
	const std::vector<std::vector<DynamicPlacedItems>> required = slots.Required();
	for (std::size_t i = 0; i < required.size(); i++)
		chores.push_back(Placing(Format("ItemPlace{0}", i), placeText, required[i]));
	return chores;
}

// Returns whether each unlocked till and desk has a worker, so that the player needn't serve. Returns false without any till or desk.
static bool IsStaffed(Ref<SceneObject> business) {
	std::vector<Ref<Desk>> desks = business->FindAllBelow<Desk>();
	std::erase_if(desks, [](const Ref<Desk>& desk) { return !desk->IsUnlocked(); });
	// all_of() is true for an empty list, hence the separate test.
	return !desks.empty() && std::ranges::all_of(desks, [](const Ref<Desk>& desk) { return bool(desk->counterCamScript->worker); });
}

// Three cases: closed asks the player to open, open without enough workers asks him to serve, and
// open with workers at each desk needs no line.
std::string Business::ReadyLine() const {
	if (record->openStatus && IsStaffed(Object()))
		return "";
	return Format(record->openStatus ? serveText : openText, title);
}

std::string Business::LineNow(const std::vector<Chore>& chores) const {
	const auto next = std::ranges::find(chores, false, &Chore::isDone);
	if (next != chores.end())
		return next->Line();
	return record->status == BusinessStatus::Ready ? ReadyLine() : "";
}

// Called every second while the player is inside: updates the progress line when a worker begins or ends his duty, and shows it again after a
// hint has taken its place.
void Business::RefreshProgressLine() {
	// A line that is empty on purpose doesn't count as hidden. The test of `shown` comes first
	// below, so that a motel doesn't take the line from the room in which the player stands.
	const bool isHidden = !lineShown.empty() && !UIController::instance->areaProgressCntnr->IsActive();
	if (shown == this && (isHidden || LineNow(Chores()) != lineShown))
		CheckProgress(false);
}

void Business::CheckProgress(bool isNews) {
	if (!record) // saved furniture joins before the business is restored
		return;
	const std::vector<Chore> chores = Chores();
	const auto next = std::ranges::find(chores, false, &Chore::isDone);
	// The old status is kept for the message below, as SetStatus() overwrites it. The status is
	// updated even while the player is away, and falls back to NotReady when a required piece is
	// removed.
	const BusinessStatus before = record->status;
	if (before != BusinessStatus::NotPurchased)
		SetStatus(next == chores.end() ? BusinessStatus::Ready : BusinessStatus::NotReady);
	if (!isPlayerInside || before == BusinessStatus::NotPurchased)
		return;
	lineShown = LineNow(chores);
	ShowProgress(lineShown, chores);
	if (isNews && record->status == BusinessStatus::Ready) {
		// With tellsReadyOnce, the text is said only on the step from NotReady to Ready. Without
		// it, each piece of news in a ready business says it again, such as opening it. The event
		// is reported either way.
		if (!readyText.empty() && !(tellsReadyOnce && before == BusinessStatus::Ready))
			Say(Format(readyText, title));
		Report(readyEvent);
	}
}

std::optional<ComputerPage> Business::NextPage() const {
	const std::vector<Chore> chores = Chores();
	const auto next = std::ranges::find(chores, false, &Chore::isDone);
	if (next != chores.end())
		return next->page;
	return record->openStatus ? std::nullopt : std::optional(ComputerPage{HomeTab}); // the page on which the player opens the business
}

void Business::OpenGameStore() const {
	NextPage().value_or(ComputerPage{}).Open();
}

bool Business::IsPlayerThere() const { return isPlayerInside && IsBought(); }

std::optional<ComputerPage> Business::PageForPlayer() const {
	const bool isAllDone = record->status == BusinessStatus::Ready && record->openStatus;
	return isAllDone ? std::nullopt : NextPage();
}

void Business::ShowProgress(const std::string& line, const std::vector<Chore>& chores) const {
	shown = this;
	if (line.empty()) {
		UIController::instance->UpdateGameProgressText(false, "");
		return;
	}
	std::vector<Shared<AreaProgressTask>> rows;
	for (const std::vector<Chore>& part : {chores, LastRows()})
		for (const Chore& chore : part) {
			rows.push_back(New<AreaProgressTask>());
			rows.back()->taskId = chore.id;
			rows.back()->taskText = chore.Line();
			rows.back()->isTaskComplete = chore.isDone;
		}
	UIController::instance->UpdateAreaProgressBar(line, rows);
}

// Counts a removed piece of trash or dust. Other dirt, such as that of guests, is counted by its owners.
void Business::OnRemoveDirt(Ref<BusinessDirt> dirt) {
	if (dirt->Object()->Parent() == trashContainer)
		record->dustBinTrashCounter++;
	else if (dirt->Object()->Parent() == dustContainer)
		record->mopTrashCounter++;
	CheckProgress(true);
}

void Business::UpdateAround(bool isInside) {
	// Does something only when the player enters or leaves. isPlayerInside has to be up to date
	// before, since CheckProgress() and HideProgressLine() go by it.
	if (std::exchange(wasInside, isInside) == isInside)
		return;
	CancelCalls(&Business::RefreshProgressLine);
	if (isInside) {
		CheckProgress(tellsReadyOnEntry);
		CallEvery(1, &Business::RefreshProgressLine);
	} else {
		HideProgressLine();
	}
}

// Hides the progress line, or shows that of another business if the player is already there.
void Business::HideProgressLine() const {
	UIController::instance->UpdateGameProgressText(false, "");
	for (const Ref<Business>& business : Scene()->FindAllBelow<Business>())
		if (business->isPlayerInside)
			business->CheckProgress(false);
}

// ---- furniture

void Business::OnPlaceItem(Ref<ItemPickandPlace> item) {
	// Only pieces of exactly the same class are compared for the number, which is given before the
	// new piece joins `furniture`.
	std::vector<Ref<ItemPickandPlace>> alike = Furniture<ItemPickandPlace>();
	std::erase_if(alike, [&](const Ref<ItemPickandPlace>& other) { return &Class::Of(*other) != &Class::Of(*item); });
	GiveNumber(*item, alike);
	furniture.push_back(item->Object());
	slots.Add(item->mainCat, item->SubCatId, item->itemId);
	CheckProgress(true);
}

// Undoes OnPlaceItem() with the same three numbers, so they must not change while the piece
// stands. The other pieces keep their numbers.
void Business::OnRemoveItem(Ref<ItemPickandPlace> item) {
	std::erase(furniture, item->Object());
	slots.Remove(item->mainCat, item->SubCatId, item->itemId);
	CheckProgress(true);
}
