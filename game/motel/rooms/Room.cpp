#include "game/motel/rooms/Room.h"

#include "engine/core/Register.h"
#include "engine/render/Effects.h"
#include "game/business/EarningBoost.h"
#include "game/business/UnlockSign.h"
#include "game/business/grounds/BusinessDirt.h"
#include "game/business/grounds/PaintedSurface.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/motel/rooms/MotelPanels.h"
#include "game/motel/rooms/RoomManager.h"
#include "game/motel/rooms/RoomSaveable.h"
#include "game/player/items/FreeGround.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/world/DoorOpen.h"
#include "game/progression/ChallengesManager.h"
#include "game/progression/GameObjectiveManager.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/services/offers/MonetizationManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/save/Saved.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(Room)

static constexpr float secondsPerHalfDay = 30;
static constexpr float doorSeconds = 1; // how long the door takes to close
static constexpr int sellToolRoom = 103;
static constexpr int roomFurniture = 6; // number of the store's page for rooms, in the category Furniture
static constexpr float secondsToAdmire = 1.5f; // pause before the panel about a finished room, since the panel of a new level comes first

static const Lesson cleaning{"Room_Cleaning", "R1_Cleaning"};
static constexpr const char *trashStep = "RoomCleaning_Trash", *dustStep = "RoomCleaning_Dust";

static constexpr std::vector<int> RoomSaveable::*paintIds[] = {&RoomSaveable::wallTextureIds, &RoomSaveable::floorTextureIds, &RoomSaveable::ceilingTextureIds};

// ---- saving

// Returns the state that an old save describes: whether the room was bought, and whether all its trash and all its dust were gone.
static Shared<BusinessRecord> StateOf(const RoomSaveable& old, int trash, int dust) {
	const Shared<BusinessRecord> state = New<BusinessRecord>();
	if (old.roomStatus >= int(RoomStatus::NotReady))
		state->status = BusinessStatus::NotReady;
	state->totalAdsWatched = old.totalAdsWatchedForRoomUnlock;
	state->dustBinTrashCounter = old.isDustBinTrashCleaned ? trash : 0;
	state->mopTrashCounter = old.isMopTrashCleaned ? dust : 0;
	return state;
}

void Room::LoadSavedData(int index) {
	roomSaveable = Saved<RoomSaveable>(Format("_RoomData_{0}", index), this, {this, &Room::UpdateRecord});
	readyEvent = Format("RoomRdy_{0}", roomDisplayNumber);
	boost->onChange.Subscribe({this, [this](bool) { RoomManager::instance->OnRoomChange(this); }}); // the reception shows it
	if (sign)
		sign->noMoneyEvent = Format("NoCshRoom_{0}", areaId);
	ShowSaved();
}

void Room::ShowSaved() {
	if (!roomSaveable->state) {
		roomSaveable->state = StateOf(*roomSaveable, trashContainer->ChildCount(), dustContainer->ChildCount());
		if (roomSaveable->roomStatus == int(RoomStatus::Dirty))
			ShowDirt(dirtyTrashParent->ChildCount(), dirtyDustParent->ChildCount());
	}
	ShowDirt(roomSaveable->dirtyTrashCount, roomSaveable->dirtyDustCount);
	for (std::size_t i = 0; i < surfaces.size(); i++)
		surfaces[i]->Restore((*roomSaveable).*paintIds[i]);
	Restore(roomSaveable->state);
	CheckProgress(false);
	OnStatus();
}

void Room::ResetRoom() {
	if (IsOccupied())
		EndStay();
	for (const Ref<ItemPickandPlace>& item : Furniture<ItemPickandPlace>()) {
		item->RemoveItemFromSavingList();
		Destroy(item->Object());
	}
	furniture.clear();
	slots = PlacedItemSlots(requiredItems);
	*roomSaveable = RoomSaveable();
	IfThere(sign)->onChange.Unsubscribe(this);
	for (const Ref<SceneObject>& container : {trashContainer, dustContainer})
		for (const Ref<SceneObject>& piece : container->Children())
			piece->Activate();
	ShowSaved();
}

void Room::UpdateRecord() {
	roomSaveable->roomStatus = int(Status());
	roomSaveable->isRoomPurchased = IsBought();
	roomSaveable->isRoomOccupied = IsOccupied();
	roomSaveable->isDustBinTrashCleaned = record->dustBinTrashCounter >= trashContainer->ChildCount();
	roomSaveable->isMopTrashCleaned = record->mopTrashCounter >= dustContainer->ChildCount();
	roomSaveable->totalAdsWatchedForRoomUnlock = record->totalAdsWatched;
	for (std::size_t i = 0; i < surfaces.size(); i++)
		(*roomSaveable).*paintIds[i] = surfaces[i]->paints;
}

// ---- the room's status and worth

bool Room::IsOccupied() const {
	return roomSaveable->remOccupiedTime >= 0;
}

bool Room::IsSwept() const {
	return record->dustBinTrashCounter == trashContainer->ChildCount() && record->mopTrashCounter == dustContainer->ChildCount();
}

bool Room::IsPrepared() const {
	return std::ranges::all_of(Business::Chores(), &Chore::isDone);
}

RoomStatus Room::Status() const {
	if (!IsBought())
		return sign->IsLevelReached() ? RoomStatus::NotPurchased : RoomStatus::Locked;
	if (IsOccupied())
		return RoomStatus::Occopied;
	if (record->status == BusinessStatus::Ready)
		return RoomStatus::Ready;
	return IsPrepared() ? RoomStatus::Dirty : RoomStatus::NotReady;
}

int Room::GetRoomTotalExpense() const {
	int expense = 0;
	for (const DynamicPlacedItems& slot : slots.slots)
		if (const Ref<ItemDatabase> entry = slot.itemId < 0 ? none : GameManager::instance->GetItem(slot.mainCat, slot.subCatId, slot.itemId))
			expense += entry->buyPrice;
	for (const Ref<PaintedSurface>& surface : surfaces)
		expense += surface->Value();
	return expense;
}

int Room::DailyRent() const {
	return int(float(GetRoomTotalExpense()) * rentShare * 2);
}

// ---- preparing the room for its first guest

// Returns the chores that prepare the room for its first guest. If a guest has left a prepared room dirty, returns those that clean it.
std::vector<Chore> Room::Chores() const {
	const int trash = roomSaveable->dirtyTrashCount, dust = roomSaveable->dirtyDustCount;
	if (trash + dust == 0 || !IsPrepared())
		return Business::Chores();
	return {{"RemoveTrash", "Remove All Trash From Room", 0, 0, trash == 0}, {"RemoveDust", "Remove All Dust From Room", 0, 0, dust == 0}};
}

std::string Room::ReadyLine() const {
	return RoomManager::instance->IsBusinessOpend() ? serveText : openText;
}

std::vector<Chore> Room::LastRows() const {
	return {{"OpenMotel", openText, 0, 0, RoomManager::instance->IsBusinessOpend()}, {"ServeRoom", serveText}};
}

void Room::CheckProgress(bool isNews) {
	Business::CheckProgress(isNews);
	if (!IsBought())
		return;
	if (isNews)
		ReportQuarters(Business::Chores());
	if (const int rent = DailyRent() / 50 * 50; rent > 0 && IsPrepared())
		IfThere(GameObjectiveManager::instance)->OnPerformTask(Format("RmRdyRent_{0}_{1}", roomDisplayNumber, rent));
	RoomManager::instance->OnRoomChange(this);
}

void Room::UpdateAround(bool isInside) {
	Business::UpdateAround(isInside);
	if (isInside && record && !IsSwept() && GameController::instance->currentPicketItem)
		Say("Clean all trash");
}

// Returns the page for what comes next. In a ready room that is furniture, which brings more rent.
std::optional<ComputerPage> Room::NextPage() const {
	switch (Status()) {
	case RoomStatus::NotReady: return Business::NextPage();
	case RoomStatus::Ready: return ComputerPage{StoreTab, CategoryName::Furniture, roomFurniture};
	default: return {};
	}
}

void Room::ReportQuarters(const std::vector<Chore>& chores) {
	static const std::map<std::string, std::string> events = {
		{"DustBin", "TrashRmv"}, {"DustBrush", "DustRmv"}, {"WallPaint", "WallPnt"}, {"FloorPaint", "FlrPnt"}, {"CeilPaint", "ClnPnt"}};
	for (const Chore& chore : chores)
		if (const auto event = events.find(chore.id); event != events.end() && chore.total > 0)
			if (const int quarter = chore.done * 4 / chore.total; quarter > std::exchange(quarters[chore.id], quarter))
				Report(Format("Room_{0}_{1}_{2}", areaId, event->second, quarter * 25));
}

// Shows the new status at the room's door. The first time that the room is ready, goals and the player hear of it.
void Room::OnStatus() {
	const RoomStatus status = Status();
	occupiedTag->Activate(status == RoomStatus::Occopied);
	dirtyTag->Activate(status == RoomStatus::Dirty && !IsReserved());
	cleaningTag->Activate(IsReserved());
	boost->Offer(status > RoomStatus::NotReady);
	if (status == RoomStatus::Ready) {
		if (!std::exchange(roomSaveable->roomReadyOnce, true))
			IfThere(GameObjectiveManager::instance)->OnPerformTask(Format("RmRdy_{0}", roomDisplayNumber));
		if (!std::exchange(roomSaveable->specificRoomReadyOnce, true))
			ShowWorth();
	}
	RoomManager::instance->OnRoomChange(this);
}

// Tells what the finished room is worth, after the player has closed the computer and the panels that came before.
Routine Room::ShowWorth() {
	Await(Seconds(secondsToAdmire));
	Await(Until([screen = UIController::instance] { return !screen->IsReading() && !screen->IsAtComputer(); }));
	MotelPanels::instance->EnableRoomStatsPanel(std::to_string(roomDisplayNumber), GetRoomTotalExpense(), DailyRent());
	if (roomDisplayNumber == sellToolRoom)
		IfThere(MonetizationManager::instance)->DisplaySellMachineIntruction();
}

bool Room::MayPlace(Ref<ItemPickandPlace>) {
	if (int(furniture.size()) < maximumAllowedItems)
		return true;
	Say("Remove Some Items To Place New Item In This Room");
	return false;
}

// ---- trash and dust

// Moves a piece that lies in furniture or below a rug to the place behind the door, so that the player can see and reach it.
void Room::BringIntoReach(SceneObject& piece) const {
	constexpr float aboveFloor = 0.005f; // metres
	if (!PaintedSurface::IsBelowFurniture(piece))
		return;
	const Vec3 free = FindGroundNear(piece, customerRoamPoints.front()->WorldPose());
	piece.SetPosition({free.x, std::max(piece.Position().y, free.y + aboveFloor), free.z});
}

void Room::ShowDirt(int trash, int dust) {
	const auto show = [this](const Ref<SceneObject>& container, int count) {
		for (int i = 0; i < container->ChildCount(); i++) {
			container->Child(i)->Activate(i < count);
			if (i < count)
				BringIntoReach(*container->Child(i));
		}
	};
	roomSaveable->dirtyTrashCount = trash;
	roomSaveable->dirtyDustCount = dust;
	show(dirtyTrashParent, trash);
	show(dirtyDustParent, dust);
}

void Room::EnableRoomTrashOutline() {
	for (const Ref<SceneObject>& piece : dirtyTrashParent->Children())
		Highlight(piece, true);
}

void Room::OnRemoveDirt(Ref<BusinessDirt> dirt) {
	const Ref<SceneObject> container = dirt->Object()->Parent();
	const bool isOfGuest = container == dirtyTrashParent || container == dirtyDustParent;
	if (container == dirtyTrashParent) {
		roomSaveable->dirtyTrashCount--;
		cleaning.Teach(trashStep);
	} else if (container == dirtyDustParent) {
		roomSaveable->dirtyDustCount--;
	}
	Business::OnRemoveDirt(dirt);
	if (isOfGuest) {
		if (roomSaveable->dirtyTrashCount + roomSaveable->dirtyDustCount == 0)
			OnCleaned();
	} else if (IsSwept()) {
		EarnXP(cleaningCompleteXps, true);
	}
}

void Room::OnCleaned() {
	cleaning.Teach(trashStep); // this step is still open if a cleaner did the work
	cleaning.Teach(dustStep);  // not earlier: the step's reward would cover the floor that the player mops
	IfThere(GameObjectiveManager::instance)->OnPerformTask("RmDrty");
	if (std::exchange(roomSaveable->isServedToContestCustomer, false))
		IfThere(ChallengesManager::instance)->OnUpdateChallengeProgress("CT_1", 1);
}

bool Room::TryReserve(int cleaner) {
	if (!Reservable::TryReserve(cleaner))
		return false;
	OnStatus();
	return true;
}

void Room::ReleaseReservation() {
	Reservable::ReleaseReservation();
	if (isDoorShut)
		CustomerLeaveRoom();
	OnStatus();
}

void Room::MakeRoomReady() {
	ShowDirt(0, 0);
	CustomerLeaveRoom();
	CheckProgress(true);
	OnCleaned();
}

// ---- letting the room to guests

std::vector<Ref<SceneObject>> Room::AssignCustomer(Ref<IRoomGuest> guest, float stay) {
	const int rent = int(float(GetRoomTotalExpense()) * rentShare * stay) * boost->Factor();
	Earn(rent, Object());
	currentCustomer = guest;
	IfThere(guest)->SaveStay(*roomSaveable);
	roomSaveable->remOccupiedTime = stay * secondsPerHalfDay;
	startOccupiedTimer = false;
	isTaken = true;
	RoomManager::instance->OnMotelCustomerServed();
	OnStatus();
	return customerRoamPoints;
}

void Room::CustomerEntersRoom() {
	isTaken = isDoorShut = true;
	ShowLocks();
	door->InteractWithDoor(false);
}

void Room::CustomerLeaveRoom() {
	isTaken = isDoorShut = false;
	ShowLocks();
	door->InteractWithDoor(true);
}

void Room::StartOccupiedTimer() {
	startOccupiedTimer = true;
}

void Room::ResumeStay(Ref<IRoomGuest> guest) {
	currentCustomer = guest;
	CustomerEntersRoom();
	StartOccupiedTimer();
}

void Room::EndStay() {
	roomSaveable->remOccupiedTime = -1;
	roomSaveable->customerIndex = roomSaveable->vehicleIndex = roomSaveable->parkingIndex = -1;
	isTaken = isDoorShut = startOccupiedTimer = false;
	ShowDirt(dirtyTrashParent->ChildCount(), dirtyDustParent->ChildCount());
	if (!cleaning.IsDone(trashStep))
		EnableRoomTrashOutline(); // the first time, the player is shown what to clean
	ShowLocks();
	CheckProgress(false);
	OnStatus();
	IfThere(std::exchange(currentCustomer, none))->OnLeavingArea(roomDisplayNumber);
}

// Blocks the doorway while a guest or a cleaner has the room or comes to it, and locks the door while one is inside, but neither while the
// player is in there. Before the purchase, the door is always locked.
void Room::ShowLocks() {
	playerLockCollider->Activate((isTaken || IsReserved()) && !isPlayerInside);
	door->isLock = !IsBought() || (isDoorShut && !isPlayerInside);
}

void Room::OnEveryFrame() {
	if (!roomSaveable)
		return;
	ShowInterior();
	ShowLocks();
	if (!IsOccupied() || !GameController::instance->gameStarted)
		return;
	if (!currentCustomer)
		startOccupiedTimer = true; // ends the stay in time although the room's guest no longer exists
	if (startOccupiedTimer && (roomSaveable->remOccupiedTime -= FrameTime()) <= 0)
		EndStay();
}

void Room::ShowInterior() {
	secondsShut = isPlayerInside || door->isOpen ? 0 : secondsShut + FrameTime();
	for (const Ref<SceneObject>& part : interior)
		part->Activate(secondsShut < doorSeconds);
}
