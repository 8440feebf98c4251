#include "game/motel/rooms/RoomManager.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/business/EarningBoost.h"
#include "game/business/grounds/BusinessDirt.h"
#include "game/business/grounds/PaintedSurface.h"
#include "game/motel/guests/ReceptionComputer.h"
#include "game/motel/rooms/Room.h"
#include "game/motel/rooms/RoomSaveable.h"
#include "game/motel/store/SuperStoreManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/save/Saved.h"
#include "game/staff/EmployeeManager.h"
#include "game/ui/UIController.h"
#include "game/ui/notifications/NotificationManager.h"

#include <algorithm>

REGISTER(MotelSavableData)
REGISTER(RoomManager)

static constexpr int receptionists = 1, cleaners = 3; // departments

void RoomManager::OnCreated() {
	Business::OnCreated();
	instance = this;
}

Routine RoomManager::InitlizeLoadingRoomProperties() {
	motelData = Saved<MotelSavableData>("_MotelData", this);
	if (!motelData->state)
		motelData->state = New<BusinessRecord>();
	GameController::instance->gameData->gunShopCustomerServed = motelData->servedCustomers; // the supermarket's sign reads this number
	name.Begin(this, motelNameTexts);
	SetMotelName(motelData->motelName.empty() ? motelNameTexts.at(0)->text : motelData->motelName);
	Restore(motelData->state);
	for (int i = 0; i < int(rooms.size()); i++) {
		GameManager::instance->EnableLoadingScreen(true, Format("Loading Room {0} Data", i + 1));
		rooms[std::size_t(i)]->LoadSavedData(i);
		Await(NextFrame());
	}
	isDataInitialized = true;
	DisplayDirtyRoomNotification();
	DisplayEmptyRoomNotification();
}

void RoomManager::SetMotelName(const std::string& newName) {
	motelData->motelName = newName;
	name.Show(newName);
}

void RoomManager::OnUpdateMotelName() {
	if (const std::string written = name.Read(UIController::instance->gunShopNameField); !written.empty())
		SetMotelName(written);
}

// ---- opening and closing

bool RoomManager::CanOpen() const {
	if (!IsAnyRoomReady())
		Say("Prepare A Room First!");
	return IsAnyRoomReady();
}

// Returns no line before the first room is ready: there is nothing to open yet.
std::string RoomManager::ReadyLine() const {
	return IsAnyRoomReady() ? Business::ReadyLine() : "";
}

// Updates the rooms' lines: the player may be in a room when he opens the motel.
void RoomManager::OnOpen(bool, bool) {
	for (const Ref<Room>& room : rooms)
		room->CheckProgress(false);
}

void RoomManager::OnMotelCustomerServed() {
	GameController::instance->OnMotelCustomerServed();
	motelData->servedCustomers++;
	IfThere(SuperStoreManager::instance)->OnMotelCustomerServed();
}

// ---- the rooms

static int Count(const std::vector<Ref<Room>>& rooms, RoomStatus status) {
	return int(std::ranges::count(rooms, status, &Room::Status));
}

Ref<Room> RoomManager::GetEmptyRoom() const {
	const auto ready = std::ranges::find(rooms, RoomStatus::Ready, &Room::Status);
	return ready == rooms.end() ? none : *ready;
}

Ref<Room> RoomManager::GetDirtyRoom() const {
	for (const Ref<Room>& room : rooms)
		if (room->Status() == RoomStatus::Dirty && !room->IsReserved() && !room->isPlayerInside)
			return room;
	return none;
}

bool RoomManager::IsAnyRoomReady() const {
	return std::ranges::any_of(rooms, [](const Ref<Room>& room) { return room->Status() > RoomStatus::NotReady; });
}

bool RoomManager::IsAnyCustomerServed() const {
	return std::ranges::any_of(rooms, [](const Ref<Room>& room) { return room->Status() > RoomStatus::Ready; });
}

bool RoomManager::IsFirstRoomDirty() const {
	return rooms.at(0)->Status() == RoomStatus::Dirty;
}

bool RoomManager::IsItemPlacedInAnyRoom() const {
	return std::ranges::any_of(rooms, [](const Ref<Room>& room) { return !room->furniture.empty(); });
}

bool RoomManager::IsPaintAppliedToAnything() const {
	return std::ranges::any_of(rooms, [](const Ref<Room>& room) {
		return std::ranges::any_of(room->surfaces, [](const Ref<PaintedSurface>& surface) { return surface->Painted() > 0; });
	});
}

void RoomManager::ResetRoom(int index) {
	rooms.at(std::size_t(index))->ResetRoom();
}

void RoomManager::OnRoomChange(Ref<Room> room) {
	if (!isDataInitialized)
		return;
	onRoomChange.Raise(room);
	DisplayDirtyRoomNotification();
	DisplayEmptyRoomNotification();
}

static void Notify(const char* id, int count, int department) {
	const bool isSeenTo = count == 0 || EmployeeManager::instance->IsAnyEmployeeExist(department);
	if (const Ref<NotificationManager> notices = NotificationManager::instance)
		isSeenTo ? notices->OnRemoveNotification(id, -1) : notices->OnOverrideNotification(id, count);
}

void RoomManager::DisplayDirtyRoomNotification() { Notify("RmDrty", Count(rooms, RoomStatus::Dirty), cleaners); }
void RoomManager::DisplayEmptyRoomNotification() { Notify("RmEmty", Count(rooms, RoomStatus::Ready), receptionists); }

// ---- upgrades, lessons and goals

std::vector<UpgradeGroup> RoomManager::Upgrades() const {
	UpgradeGroup group{"Motel", "Rooms", {}};
	for (const Ref<Room>& room : rooms)
		if (room->sign)
			group.upgrades.push_back({Format("Room {0}", room->roomDisplayNumber), room->displayImg, room->sign});
	return {group};
}

// Finds what lessons ask for:
// "OpenMotel", "ReadyRoom", "CleanRoom": the motel, once it is open, a room is prepared, or nothing has to be cleaned for the next guest
// "SweptRoom": a dirty room in which only stains are left
// "RoomTrash", "RoomDust": the nearest trash or dust from before the purchase, in the first room
// "RoomToClean": see NextToClean()
// "NextGuest": the desk or, while no room is ready, what guests have left in a dirty one
void RoomManager::FindLessonItem(const std::string& kind, const std::vector<std::string>&, Ref<SceneObject>& target) {
	if ((kind == "OpenMotel" && IsBusinessOpend()) || (kind == "ReadyRoom" && IsAnyRoomReady()) || (kind == "CleanRoom" && !DirtBeforeNextGuest()))
		target = Object();
	else if (kind == "SweptRoom")
		target = SweptRoom();
	else if (kind == "RoomTrash")
		target = BusinessDirt::NearestLeft(rooms.front()->trashContainer);
	else if (kind == "RoomDust")
		target = BusinessDirt::NearestLeft(rooms.front()->dustContainer);
	else if (kind == "RoomToClean")
		target = NextToClean();
	else if (kind == "NextGuest")
		if (target = DirtBeforeNextGuest(); !target)
			target = ReceptionComputer::instance->Object();
}

Ref<SceneObject> RoomManager::SweptRoom() const {
	const auto swept = std::ranges::find_if(rooms, [](const Ref<Room>& room) { return room->roomSaveable->dirtyTrashCount == 0 && room->roomSaveable->dirtyDustCount > 0; });
	return swept == rooms.end() ? none : (*swept)->Object();
}

// Returns the nearest trash, or else dust, in the first room that guests have left dirty. Returns none if all rooms are clean.
Ref<SceneObject> RoomManager::GuestDirt() const {
	for (const Ref<Room>& room : rooms)
		for (const Ref<SceneObject>& container : {room->dirtyTrashParent, room->dirtyDustParent})
			if (const Ref<SceneObject> piece = BusinessDirt::NearestLeft(container))
				return piece;
	return none;
}

// Returns what has to be cleaned before the next guest can get a room. Returns none while a room is free, or if all are clean.
Ref<SceneObject> RoomManager::DirtBeforeNextGuest() const { return GetEmptyRoom() ? none : GuestDirt(); }

// Returns where the player has to clean: the dirt of guests or, before any has left, the door of the first guest's room.
Ref<SceneObject> RoomManager::NextToClean() const {
	const Ref<SceneObject> dirt = GuestDirt();
	const auto let = std::ranges::find(rooms, RoomStatus::Occopied, &Room::Status);
	return dirt || let == rooms.end() ? dirt : (*let)->Object()->Child("doorTrigger");
}

int RoomManager::CountDone(const std::string& task) const {
	for (const Ref<Room>& room : rooms) {
		if (task == Format("RmRdy_{0}", room->roomDisplayNumber))
			return room->roomSaveable->roomReadyOnce;
		int rent = 0;
		if (const std::string begin = Format("RmRdyRent_{0}_", room->roomDisplayNumber); task.starts_with(begin) && ReadText(task.substr(begin.size()), rent))
			return room->Status() > RoomStatus::NotReady && room->DailyRent() >= rent;
	}
	return -1;
}
