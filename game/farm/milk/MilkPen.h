#pragma once
#include "game/farm/pens/AnimalPen.h"

class MilkingStationData;

// The pen of the cows or of the goats, with its milking stations.
class MilkPen : public AnimalPen {
public:
	std::vector<Ref<MilkingStationData>> milkingStations; // in the order in which they stand in the pen

	void OnCreated() override;
	void OnPlayerEnteredPen() override;
	void OnLoadAnimalPenData() override { LoadMilkingStationData(); }
	void OnAfterUnlock() override;
	bool HandleProductionProgress() override;

	Ref<MilkingStationData> GetStationById(int stationId) const; // returns none if there is no such station
	const std::vector<Ref<MilkingStationData>>& GetMilkingStations() const { return milkingStations; }
	Ref<MilkingStationData> GetAvailableMilkingStation(AnimalType type) const;

	bool UnlockMilkingStationByCoin(int stationId); // if it can't be bought, tells the player why
	void OnRVWatchSuccessForStation(int stationId);
	void LoadMilkingStationData();

private:
	Shared<MilkingStationSaveData> RecordOf(int stationId);
	void OnStationChanged(int stationId);
};
