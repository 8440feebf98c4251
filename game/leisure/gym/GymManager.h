#pragma once
#include "game/business/BusinessSave.h"
#include "game/progression/GameObjectiveManager.h"

class CounterQueue;
class GymCustomer;
class GymMachine;
class PaintedSurface;

struct GymSavableData : BusinessSave {
	int FIELD(gymStatus) = 0;                   // written by older games only
	int FIELD(totalAdsWatchedForUnlockGym) = 0; // written by older games only
	std::vector<int> FIELD(floorTilesTextureIds); // catalogue ids of the tiles' paints, -1: none
	int FIELD(customerServedCount) = 0;
};

// A place at a machine: to train, or to wait until another guest has finished.
struct GymPlace {
	Ref<GymMachine> machine; // none: no place is free
	int point = -1;
	bool isWaiting = false;
};

// The gym. Guests pay at its desk, change, train on up to two machines and go.
class GymManager : public Business, public KnowsGoals {
public:
	static inline Ref<GymManager> instance;

	Ref<PaintedSurface> FIELD(floorTiles);
	std::vector<Ref<SceneObject>> FIELD(changingRoomPoints);
	Ref<CounterQueue> FIELD(counterQueue);

	Shared<GymSavableData> gymSaveableData;
	int totalAllotedCustomers = 0, totalDeclinedCustomers = 0; // since the map was opened

	void OnCreated() override;
	Routine InitializeGymData();

	Ref<GymCustomer> GetCustomerAtCounter() const; // none: nobody is there yet
	GymPlace GetFreeMachine(Ref<GymCustomer> guest) const;
	void OnAcceptCustomer();
	void OnDeclineCustomer();

	int CountDone(const std::string& task) const override;

protected:
	void OnOpen(bool open, bool byPlayer) override;

private:
	void GatherPaints();
};
