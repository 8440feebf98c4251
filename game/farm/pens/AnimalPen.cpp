/*
 * Manages what lives and stands in a pen: animals, coops, feed and water tanks, and the points the
 * animals walk to. The pen holds only ids; the objects come from AnimalManager and FarmManager
 * whenever they are needed. New, moved and restored furniture ends up in the same id lists, which
 * the counts, warnings and progress line are built on. A saved record ties each piece of furniture
 * to its slot by the slot's index, so the slots are numbered at creation, before records are
 * loaded.
 */
#include "game/farm/pens/AnimalPen.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/render/Model.h"
#include "engine/ui/Widgets.h"
#include "game/farm/animals/AnimalBase.h"
#include "game/farm/animals/AnimalManager.h"
#include "game/farm/animals/Coop.h"
#include "game/farm/animals/GrownAnimalAI.h"
#include "game/farm/hub/FarmManager.h"
#include "game/farm/pens/PenFurniture.h"
#include "game/farm/pens/PensManager.h"
#include "game/farm/tanks/FeedContainer.h"
#include "game/farm/tanks/WaterTank.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/ui/UIController.h"
#include "game/ui/notifications/NotificationManager.h"

#include <algorithm>

REGISTER(AnimalPoint)
REGISTER(WalkPoint)
REGISTER(AnimalPen)

static constexpr float shortestWalk = 0.6f;

// Keeps the id lists free of duplicates, which would make a tank or coop count twice.
template<class T>
static void AddOnce(std::vector<T>& list, const T& value) {
	if (!Contains(list, value))
		list.push_back(value);
}

// ---- start-up

void AnimalPen::OnCreated() {
	PenZone::OnCreated();
	// Saved records name a slot by this index, so changing the order of the slots moves saved
	// furniture.
	for (std::size_t i = 0; i < slots.size(); i++) {
		slots[i]->slotId = int(i);
		slots[i]->owningPen = this;
	}
	CallEvery(1, &AnimalPen::TellOfNeeds);
}

void AnimalPen::InitializeList() {
	for (std::vector<int>* ids : {&penCoopIds, &penFeedIds, &penWaterTankIds, &penAnimalIds})
		ids->clear();
}

void AnimalPen::OnLoadTypeSpecificData() {
	// The furniture is restored before a derived pen loads its own data in OnLoadAnimalPenData.
	LoadPenSlotData();
	OnLoadAnimalPenData();
}

void AnimalPen::OnAfterBaseInitialized() {
	ShowFullness();
}

void AnimalPen::OnAfterUnlock() { OnAfterBaseInitialized(); }

// ---- walk points

Shared<WalkPoint> AnimalPen::RequestWalkPoint(Ref<AnimalAI> animal, Vec3 currentPosition) {
	std::vector<Shared<WalkPoint>> free;
	for (const Shared<WalkPoint>& point : walkPoints)
		if (IsFree(point) && Distance(point->pos->Position(), currentPosition) >= shortestWalk)
			free.push_back(point);
	if (free.empty())
		return none;
	const Shared<WalkPoint> point = AnyOf(free);
	// Reserved before it is returned, so that the next animal that asks can't get the same point.
	// It stays taken until ReleaseWalkPoint.
	point->Reserve(animal);
	return point;
}

// Returns whether no animal walks to the point or stands there.
bool AnimalPen::IsFree(Shared<WalkPoint> point) const {
	// The flag covers a point that an animal is heading for, the distance one that an animal
	// stands near without a reservation. The animal that asks is checked too, so points within its
	// own shyDistance are also ruled out.
	return !point->isOccupied && std::ranges::none_of(GetAnimalsInPen(), [&](const Ref<SceneObject>& animal) {
		const Ref<AnimalAI> brain = animal->Find<AnimalAI>();
		return brain && Distance(animal->Position(), point->pos->Position()) < brain->shyDistance;
	});
}

void AnimalPen::ReleaseWalkPoint(Shared<WalkPoint> point) {
	if (point)
		point->Release();
}

// ---- animals that may live here

std::string AnimalPen::CanAnimalPlaceInPen(AnimalType type) {
	// An empty text means yes; otherwise the text is the reason for the refusal. The limit is
	// tested before the type, so a full pen gives "Limit Reached" for a wrong animal too.
	if (int(penAnimalIds.size()) >= maxAnimals)
		return "Limit Reached";
	return Contains(allowedAnimals, type) ? "" : "This type of animal cannot place here";
}

std::string AnimalPen::CanEggPlaceInCoop(AnimalType type) {
	// Eggs count as future animals here: with a maximum of 10, 7 animals and 3 eggs leave no room
	// for another egg. CanAnimalPlaceInPen counts the animals alone.
	if (int(penAnimalIds.size()) + TotalEggsInPenCoops() >= maxAnimals)
		return "Limit Reached";
	return Contains(allowedAnimals, type) ? "" : "This type of Egg cannot place here";
}

bool AnimalPen::IsAnimalRelevantToPen(AnimalType type) const {
	return Contains(allowedAnimals, type);
}

bool AnimalPen::HasAnimal(int animalUniqueId) const {
	return Contains(penAnimalIds, animalUniqueId);
}

bool AnimalPen::AddAnimalToPen(int animalUniqueId) {
	// An animal that is already here is a success even in a full pen, so adding it twice does no
	// harm.
	if (HasAnimal(animalUniqueId))
		return true;
	if (int(penAnimalIds.size()) >= maxAnimals || !AnimalManager::instance->GetAnimal(animalUniqueId))
		return false;
	penAnimalIds.push_back(animalUniqueId);
	ShowFullness();
	return true;
}

void AnimalPen::RemoveAnimalFromPen(int animalUniqueId) {
	std::erase(penAnimalIds, animalUniqueId);
	ShowFullness();
}

std::vector<Ref<SceneObject>> AnimalPen::GetAnimalsInPen() const {
	std::vector<Ref<SceneObject>> animals;
	// Ids without an object are skipped, so the result can be shorter than penAnimalIds.
	for (const int id : penAnimalIds)
		if (const Ref<SceneObject> animal = AnimalManager::instance->GetAnimal(id))
			animals.push_back(animal);
	return animals;
}

void AnimalPen::ShowFullness() {
	if (!board)
		return;
	// The board is hidden while the pen is locked, and its text is kept up to date all the same.
	board->Activate(unlocked);
	board->FindBelow<Label>()->Show(Format("{0}/{1}", penAnimalIds.size(), maxAnimals));
}

// ---- coops and tanks in the pen's slots

FarmContainerType AnimalPen::GetContainerTypeFromSlot(PenSlotType type) {
	switch (type) {
	case PenSlotType::Coop: return FarmContainerType::Coop;
	case PenSlotType::Feed: return FarmContainerType::FeedContainer;
	case PenSlotType::Water: return FarmContainerType::WaterTank;
	}
	// Reached when a number cast from a saved record matches none of the slot types.
	return FarmContainerType::None;
}

// Returns the list itself, not a copy, so that callers can add and erase ids in it.
std::vector<int>& AnimalPen::IdsOf(PenSlotType type) {
	return type == PenSlotType::Coop ? penCoopIds : type == PenSlotType::Feed ? penFeedIds : penWaterTankIds;
}

bool AnimalPen::IsFreeFor(PenSlotType type, Ref<PenPlacementSlot> slot) const {
	return slot->slotId >= 0 && slot->slotId < int(slots.size()) && slot->slotType == type && !slot->isOccupied;
}

bool AnimalPen::AddToPen(PenSlotType type, Ref<SceneObject> object, Ref<PenPlacementSlot> slot) {
	const Ref<PenFurniture> furniture = object->Find<PenFurniture>();
	if (!furniture || !IsFreeFor(type, slot))
		return false;
	// A reference, so the id given below is stored in the item itself. A negative id means that
	// the item isn't registered yet; one that has an id keeps it.
	int& uniqueId = furniture->itemsSavingProps->itemUniqueId;
	if (uniqueId < 0)
		uniqueId = FarmManager::instance->RegisterContainer(GetContainerTypeFromSlot(type), object);
	const Shared<ContainerSlotSaveData> record = New<ContainerSlotSaveData>();
	record->slotType = int(type);
	record->uniqueId = uniqueId;
	TakeIn(furniture, slot, record);
	return true;
}

// Moves a tank or a coop here from another pen, with its contents.
bool AnimalPen::MoveToPen(PenSlotType type, Ref<SceneObject> object, Ref<PenPlacementSlot> slot, Shared<ContainerSlotSaveData> oldData) {
	const Ref<PenFurniture> furniture = object->Find<PenFurniture>();
	if (!furniture || !IsFreeFor(type, slot))
		return false;
	// The record must go before TakeIn writes the new pen and slot into it. TakeIn then files the
	// same record under this pen, which is how the contents come along.
	RemovePenSlotData(oldData);
	TakeIn(furniture, slot, oldData);
	return true;
}

// The common end of AddToPen and MoveToPen; both have checked the slot. The record gets its pen
// and slot first, because the furniture and FarmManager receive it after that.
void AnimalPen::TakeIn(Ref<PenFurniture> furniture, Ref<PenPlacementSlot> slot, Shared<ContainerSlotSaveData> record) {
	record->penId = penID;
	record->slotIndex = slot->slotId;
	AddOnce(IdsOf(slot->slotType), record->uniqueId);
	slot->OnOccupySlot(furniture->Object(), record->uniqueId);
	furniture->AssignToPen(this, record);
	AddSlotDataToPen(record);
	UpdateGameProgressBar(true);
}

// Drops only the id. RemoveFurniture is the full removal, which also frees the slot and deletes
// the saved record.
void AnimalPen::RemoveFromPen(PenSlotType type, int uniqueId) {
	std::erase(IdsOf(type), uniqueId);
}

void AnimalPen::RemoveFurniture(Shared<ContainerSlotSaveData> slotData) {
	// The slot index is read from the record, so the slot is freed while the record is still in
	// use.
	OnFreeSlot(slotData->slotIndex);
	RemoveFromPen(PenSlotType(slotData->slotType), slotData->uniqueId);
	RemovePenSlotData(slotData);
	UpdateGameProgressBar(true);
}

void AnimalPen::OnFreeSlot(int slotIndex) {
	slots.at(slotIndex)->OnFreeSlot();
}

void AnimalPen::AddSlotDataToPen(Shared<ContainerSlotSaveData> slotData) {
	FarmManager::instance->AddPenSlotData(penID, slotData);
}

void AnimalPen::RemovePenSlotData(Shared<ContainerSlotSaveData> slotData) {
	FarmManager::instance->RemovePenSlotData(slotData);
}

void AnimalPen::UpdateSlotFillValue(int slotIndex, int newValue) {
	FarmManager::instance->UpdatePenSlotFillValue(penID, slotIndex, newValue);
}

void AnimalPen::LoadPenSlotData() {
	const Action<Shared<ContainerSlotSaveData>> load{this, &AnimalPen::LoadSlot};
	for (const Shared<ContainerSlotSaveData>& record : FarmManager::instance->GetPenSlotData(penID))
		load(record); // an Action logs a failure instead of throwing it, so the other records are still loaded
}

// Puts furniture that is already in the scene back into its slot. Skips slots that no longer exist.
void AnimalPen::LoadSlot(Shared<ContainerSlotSaveData> record) {
	const PenSlotType type = PenSlotType(record->slotType);
	const Ref<SceneObject> object = FarmManager::instance->GetContainerObject(GetContainerTypeFromSlot(type), record->uniqueId);
	// The index comes from the save and the pen may have fewer slots now. Returning before the id
	// is added keeps such furniture out of the tank counts.
	if (!object || record->slotIndex < 0 || record->slotIndex >= int(slots.size()))
		return;
	AddOnce(IdsOf(type), record->uniqueId);
	IfThere(object->Find<PenFurniture>())->OnSpawnSavedItem(this, record, slots[record->slotIndex]);
}

// ---- the pen's furniture, and what the animals lack

std::vector<Ref<SceneObject>> AnimalPen::GetContainersByIds(const std::vector<int>& ids, FarmContainerType type) const {
	std::vector<Ref<SceneObject>> objects;
	for (const int id : ids)
		if (const Ref<SceneObject> object = FarmManager::instance->GetContainerObject(type, id))
			objects.push_back(object);
	return objects;
}

std::vector<Ref<SceneObject>> AnimalPen::GetCoops() const { return GetContainersByIds(penCoopIds, FarmContainerType::Coop); }
std::vector<Ref<SceneObject>> AnimalPen::GetFeedContainers() const { return GetContainersByIds(penFeedIds, FarmContainerType::FeedContainer); }
std::vector<Ref<SceneObject>> AnimalPen::GetWaterTanks() const { return GetContainersByIds(penWaterTankIds, FarmContainerType::WaterTank); }

// Counts the tanks that hold too little for some animal of the pen: a cow takes larger portions than a hen.
int AnimalPen::CountEmpty(const std::vector<Ref<SceneObject>>& tanks, int GrownAnimalAI::* portion) const {
	// Starts at 1, so an empty tank counts as empty even in a pen without animals. With portions
	// of 1 and 3, a tank that holds 2 counts as empty, because the larger eater can't be served.
	int largest = 1;
	for (const Ref<SceneObject>& animal : GetAnimalsInPen())
		if (const Ref<GrownAnimalAI> brain = animal->Find<GrownAnimalAI>())
			largest = std::max(largest, (*brain).*portion);
	return int(std::ranges::count_if(tanks, [largest](const Ref<SceneObject>& tank) { return tank->Find<AnimalTank>()->currentAmount < largest; }));
}

int AnimalPen::GetEmptyFeedTankCount() const { return CountEmpty(GetFeedContainers(), &GrownAnimalAI::consumeFeed); }
int AnimalPen::GetEmptyWaterTankCount() const { return CountEmpty(GetWaterTanks(), &GrownAnimalAI::consumeWater); }

std::string AnimalPen::MissingSupplies() const {
	// A lack means that no tank of the kind holds enough. With no tanks at all, 0 equals 0, so
	// that is a lack as well; one sufficient tank out of three is enough to prevent it.
	const bool lackFeed = GetEmptyFeedTankCount() == int(penFeedIds.size()), lackWater = GetEmptyWaterTankCount() == int(penWaterTankIds.size());
	if (penAnimalIds.empty() || (!lackFeed && !lackWater))
		return "";
	return Format("{0} need {1}", Name(), !lackWater ? "feed" : !lackFeed ? "water" : "feed and water");
}

// Tells the player what the animals lack: with a toast, and with a notice that stays until they have it.
void AnimalPen::TellOfNeeds() {
	const Ref<NotificationManager> notices = NotificationManager::instance;
	const std::string lack = MissingSupplies();
	if (!notices)
		return;
	// This runs again and again, so the toast appears only when the text differs from the current
	// notice.
	if (!lack.empty() && lack != notice)
		Say(lack);
	// "feed and water" ends with "water", so a pen that lacks both shows the water icon.
	notices->ReplaceNotice(notice, lack, lack.ends_with("water") ? "iconWater" : "iconFeed", int(penAnimalIds.size())); // the fullest pen is on top
}

int AnimalPen::TotalEggsInPenCoops() const {
	int eggs = 0;
	for (const Ref<SceneObject>& object : GetCoops())
		if (const Ref<Coop> coop = object->Find<Coop>())
			eggs += coop->GetOccupiedCount();
	return eggs;
}

// ---- the progress line

bool AnimalPen::HandleZoneSpecificProgress() {
	constexpr int feedTanks = 0, waterTanks = 1, water = 1;
	const auto isSold = [](CategoryName category, int page) { return ComputerPage{StoreTab, category, page}; };
	// Shows at most one need for a kind of tank and returns whether it did. With 2 of 3 feed tanks
	// empty the text is "Refill Feed Tanks (2/3 Empty)"; with all 3 empty it is "Refill All Feed
	// Tanks".
	const auto needs = [&](const char* kind, int tanks, int empty, int tanksPage, int fillingPage) {
		if (tanks == 0)
			ShowNeed(Format("Place {0} Tank In Pen", kind), isSold(CategoryName::Furniture, tanksPage));
		else if (empty > 0)
			ShowNeed(empty == tanks ? Format("Refill All {0} Tanks", kind) : Format("Refill {0} Tanks ({1}/{2} Empty)", kind, empty, tanks), isSold(CategoryName::Food, fillingPage));
		return tanks == 0 || empty > 0;
	};
	// The || stops at the first need, so water isn't mentioned until feed is in order, and one
	// line doesn't overwrite the other.
	if (needs("Feed", int(penFeedIds.size()), GetEmptyFeedTankCount(), feedTanks, feedPage) || needs("Water", int(penWaterTankIds.size()), GetEmptyWaterTankCount(), waterTanks, water))
		return true;
	const int animals = int(penAnimalIds.size());
	// A full pen alone is no problem; it becomes one only while the player holds another animal.
	const bool isOneTooMany = animals >= maxAnimals && ItemPickandPlace::Held<AnimalBase>(); // the player carries one more
	if (animals == 0)
		ShowNeed("Place Animals In Pen", isSold(CategoryName::Animal, animalsPage));
	else if (isOneTooMany)
		ShowNeed(Format("Pen Full, Throw Animal ({0}/{1}) Outside The Pen", animals, maxAnimals));
	// The derived pen gets its turn only when tanks and animals need nothing, so its line can't
	// replace a more basic one.
	return animals == 0 || isOneTooMany || HandleProductionProgress();
}

// ---- free slots for the furniture that the player carries

std::vector<Ref<PenPlacementSlot>> AnimalPen::GetFreeSlots(PenSlotType type) const {
	std::vector<Ref<PenPlacementSlot>> free;
	for (const Ref<PenPlacementSlot>& slot : slots)
		if (unlocked && slot->slotType == type && !slot->isOccupied)
			free.push_back(slot);
	return free;
}

void AnimalPen::HighlightAvailableSlots(PenSlotType type, const ModelName& ghost) {
	for (const Ref<PenPlacementSlot>& slot : GetFreeSlots(type)) {
		// The ghost gets its model before the highlight is switched on, so the slot shows the
		// shape of the furniture being carried.
		slot->ghost->model = ghost;
		slot->ShowHighlight(true);
	}
}

void AnimalPen::HideHighlightSlots(PenSlotType type) {
	// Goes through all slots of the type, not just the free ones: a slot that was filled since it
	// lit up would otherwise stay lit.
	for (const Ref<PenPlacementSlot>& slot : slots)
		if (slot->slotType == type)
			slot->ShowHighlight(false);
}
