/*
 * Ties placed things to numbers and to saved records. Things join through Enrol or one of the
 * Register calls, which hand a type and object to the container registry, and leave through
 * RemoveContainer; later lookups need the same type and number. Goods on storage racks and
 * furniture in pen slots have their own record lists beside the registry, so registering a
 * container and recording its contents are separate steps. Most lookups here are thin forwards,
 * with the container type already filled in for racks, crates and coops.
 */
#pragma once
#include "game/farm/hub/ContainerRegistry.h"
#include "game/farm/hub/FarmRecords.h"
#include "game/logistics/barn/RackKeeper.h"
#include "game/ui/LessonTargets.h"

class ItemDatabase;
class ItemPickandPlace;

// The hub of the farm. It knows every placed container, holds the records of rack items and pen slots, and
// loads the farm's data in order.
class FarmManager : public Behaviour, public LessonTargets, public RackKeeper {
public:
	// Set in OnCreated, so code that goes through it, such as a market rack joining the farm,
	// needs the hub to be created first.
	static inline Ref<FarmManager> instance;

	Ref<SceneObject> FIELD(brokenEgg); // a single decal for all broken eggs; optional

	ContainerRegistry containerRegistry;
	// The records are held by Shared handles because the furniture in a slot keeps the same record
	// as this list; a fill value changed through one is seen through the other.
	Shared<PenSlotsSaveableData> penSlotsSaveableData;
	Shared<RackItemsSaveableData> rackItemsSaveableData;
	bool isGameStarted = false;

	void OnCreated() override { instance = this; }

	Routine InitializeFarmData();
	void OnChangeGameStatus(bool enable) { isGameStarted = enable; }

	Shared<RackItemSaveData> AddRackItem(Ref<ItemDatabase> itemData, Ref<SceneObject> object, Shared<RackItemSaveData> saveData, FarmContainerType type);
	void OnNewRackItem(Ref<SceneObject> unit, Shared<RackItemSaveData> place) override;
	// A market shelf calls this when it takes in a bought item that still has a farm container
	// type. The market's own record then stands for the item, so leaving the farm's record in
	// place would have the item saved twice.
	void RemoveRackItem(Shared<RackItemSaveData> saveData, FarmContainerType type);
	// The vector is returned by value, so adding to it or erasing from it leaves the saved list as
	// it was. Use AddRackItem and RemoveRackItem for that.
	std::vector<Shared<RackItemSaveData>> GetRackItems(int rackId) const;

	void AddPenSlotData(int penId, Shared<ContainerSlotSaveData> slotData);
	void RemovePenSlotData(Shared<ContainerSlotSaveData> slotData);
	// A slot is addressed by pen and slot index together, since each pen has its own list of
	// slots.
	void UpdatePenSlotFillValue(int penId, int slotIndex, int newValue);
	std::vector<Shared<ContainerSlotSaveData>> GetPenSlotData(int penId) const;

	void EnableBrokenEgg(Vec3 position, Ref<SceneObject> eggObj);

	void FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) override; // see FarmLessons.cpp
	bool HasLessonItem(const ItemKey& item) const override;

	// ---- shortcuts to the registry

	int RegisterContainer(FarmContainerType type, Ref<SceneObject> object) { return containerRegistry.RegisterContainer(type, object); }
	void RegisterExistingContainer(FarmContainerType type, Ref<SceneObject> object, int uniqueId) { containerRegistry.RegisterExistingContainer(type, object, uniqueId); }
	void Enrol(FarmContainerType type, ItemPickandPlace& item); // registers the thing under its saved number, or a new one
	// Takes the type as well as the number, so pass the type under which the thing was enrolled.
	// Market racks call this from OnLeave.
	void RemoveContainer(FarmContainerType type, int uniqueId);
	Ref<SceneObject> GetContainerObject(FarmContainerType type, int uniqueId) const { return containerRegistry.GetContainerObject(type, uniqueId); }
	template<class T> Ref<T> FindContainer(FarmContainerType type, int uniqueId) const { // returns none if there is no such thing, or it has no T
		const Ref<SceneObject> object = GetContainerObject(type, uniqueId);
		// The lookup can yield none, so the object is tested before Find runs on it. Callers must
		// test the result in the same way.
		return object ? object->Find<T>() : none;
	}
	Ref<SceneObject> GetFirstContainerOfType(FarmContainerType type) const { return containerRegistry.GetFirstContainerOfType(type); }
	std::vector<Ref<SceneObject>> GetContainersOfType(FarmContainerType type) const { return containerRegistry.GetContainersOfType(type); }
	Ref<SceneObject> FindNearestContainer(FarmContainerType type, Vec3 position) const { return containerRegistry.FindNearestContainer(type, position); }
	int GetTotalContainerCount() const { return containerRegistry.GetTotalCount(); }
	int GetContainerCount(FarmContainerType type) const { return containerRegistry.GetCount(type); }
	template<class T> Ref<SceneObject> GetFirstItemWithComponent(FarmContainerType type) const { return containerRegistry.GetFirstContainerWithComponent<T>(type); }
	Ref<SceneObject> GetFirstItemWithComponent(const std::string& component, FarmContainerType type) const { return containerRegistry.GetFirstContainerWithComponent(component, type); }
	template<class T> Ref<T> GetFirstItemOfType(FarmContainerType type) const { return containerRegistry.GetFirstComponentOfType<T>(type); }
	Ref<SceneObject> GetFirstEggCrateWithEggs() const { return containerRegistry.GetFirstEggCrateWithEggs(); }
	// The component is looked up by its name as text, so this header needs no WaterBottle type.
	// Renaming that component means changing the string too.
	Ref<SceneObject> GetFirstWaterBottle() const { return GetFirstItemWithComponent("WaterBottle", FarmContainerType::Food); }

	int OnNewRackPlaced(Ref<SceneObject> rack) override;
	// The racks' overrides fix the type to StorageRack. GetRack and the barn's check for a placed
	// rack search under that same type, so the three must change together.
	void RegisterExistingRack(Ref<SceneObject> rack, int uniqueId) override { RegisterExistingContainer(FarmContainerType::StorageRack, rack, uniqueId); }
	void OnRackRemoved(int uniqueId) override { RemoveContainer(FarmContainerType::StorageRack, uniqueId); }
	Ref<SceneObject> GetRack(int rackId) const { return GetContainerObject(FarmContainerType::StorageRack, rackId); }
	int OnNewEggCreatePlaced(Ref<SceneObject> crate) { return RegisterContainer(FarmContainerType::EggCrate, crate); }
	void RegisterExistingEggCrate(Ref<SceneObject> crate, int uniqueId) { RegisterExistingContainer(FarmContainerType::EggCrate, crate, uniqueId); }
	Ref<SceneObject> GetCrate(int crateId) const { return GetContainerObject(FarmContainerType::EggCrate, crateId); }
	int OnNewCoopPlaced(Ref<SceneObject> coop) { return RegisterContainer(FarmContainerType::Coop, coop); }
	void RegisterExistingCoop(Ref<SceneObject> coop, int uniqueId) { RegisterExistingContainer(FarmContainerType::Coop, coop, uniqueId); }
	Ref<SceneObject> GetCoop(int coopId) const { return GetContainerObject(FarmContainerType::Coop, coopId); }

private:
	Shared<PenSlotsData> FindPen(int penId) const; // returns none if nothing stands in the pen's slots
	void SpawnRackItem(Shared<RackItemSaveData> record);
	Routine DisableBrokenEggAfterDelay(float seconds);

	Routine brokenEggTimer;
};
