#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "game/player/world/VehicleSaveableData.h"
#include "game/player/world/VehicleType.h"
#include "game/progression/tutorial/Rewards.h"

class PlayerVechicle;

// A kind of vehicle that can be bought. It is on a template of its own, and not on the vehicles in the world.
class VehicleData : public Behaviour {
public:
	int FIELD(vehicleId) = 0;
	VehicleType FIELD(vehicleType) = VehicleType::HoverBoard;
	int FIELD(cost) = 0;
	int FIELD(unlockLevel) = 0;
	std::string FIELD(vehicleTag);
	SpriteName FIELD(tagSprite);
	SpriteName FIELD(displayImg);
	std::string FIELD(vehicleDescription);
	Ref<SceneObject> FIELD(vehicleTemplate);
};

struct VehicleSpawnPoints {
	Ref<SceneObject> FIELD(spawnPoint);
	bool FIELD(isOccupied) = false;
};

struct Vehicles {
	VehicleType FIELD(vehicleType) = VehicleType::HoverBoard;
	Ref<VehicleData> FIELD(vechicleProps);
	std::vector<VehicleSpawnPoints> FIELD(spawnPoint);
};

// Keeps the bought vehicles, and decides when the shop may offer one.
class Playervehiclemanager : public Behaviour, public GivesRewards {
public:
	static inline Ref<Playervehiclemanager> instance;

	std::vector<Vehicles> FIELD(vehicles);
	float FIELD(trollyTimer) = 120; // seconds of pushing until the trolley offer
	std::string FIELD(trolleyDelivered) = "Trolley Delivered Outside the Supermarket";

	Shared<VehiclesSaveableData> saveData;
	std::vector<Ref<SceneObject>> spawnedVehciles;
	std::vector<Ref<PlayerVechicle>> carts; // trolleys: the map's own, and then those that were bought
	bool displayTrolleyPro = false, displayHoverBoardPromo = false, displayUltimateVehiclePromo = false;
	bool usingTrolley = false, usingHoverBoard = false;
	int totalVehicleUsedCount = 0; // finished rides since the shop last offered all vehicles together; -1 right after that offer
	Event<VehicleType, bool> onWorthOffering; // raised when the shop may offer a vehicle of this type; true: all vehicles together

	void OnCreated() override;

	bool IsVehiclePurchased(VehicleType type) const;
	bool CanPurchaseVehicle(VehicleType type) const;
	void SpawnNewVehicle(VehicleType type);
	void Vehicle();
	void SpawnSavedVehicle(Shared<VehicleSaveableData> record);
	Ref<SceneObject> GetSpawnPoint(VehicleType type, int index) const;
	int GetSpawnPointIndex(VehicleType type) const;
	int GetSpawnPointsCount(VehicleType type) const;
	void OccupySpawnPoint(VehicleType type, int index);
	bool CanDisplayPromoPanel(VehicleType type);
	void LoadData();
	Routine InitializeVehicleData();

	// A vehicle as a reward: its id is the number of a VehicleType.
	ObjectiveRewardType RewardType() const override { return ObjectiveRewardType::Vehicle; }
	std::string NameOf(const std::string& type) const override;
	bool Give(const std::string& type) override;

private:
	const Vehicles* FindEntry(VehicleType type) const;
	Ref<SceneObject> Deliver(const Vehicles& entry, int index);
	void SaveCartPlaces();
	Routine TellWhereTrolleyIs() const;
};
