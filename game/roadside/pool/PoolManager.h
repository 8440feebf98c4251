#pragma once
#include "engine/core/Asset.h"
#include "game/business/BusinessSave.h"
#include "game/progression/GameObjectiveManager.h"

class PoolWaterPump;

enum class PoolWaterStatus { Empty, Dirty, Filled };

// The pool, as it is saved. Older games kept it in a file of its own.
struct PoolSavableData : BusinessSave {
	int FIELD(poolStatus) = 0;                   // written by older games only
	int FIELD(totalAdsWatchedForUnlockPool) = 0; // written by older games only
	bool FIELD(isCounterBuy) = false;
	PoolWaterStatus FIELD(poolWaterStatus) = PoolWaterStatus::Dirty;
	std::vector<int> FIELD(outerTilesTextureIds); // catalogue ids of the tiles' paints, -1: none
	std::vector<int> FIELD(innerTilesTextureIds);
};

// The swimming pool. Between cleaning and painting its dirty water is drained, and clean water comes in at the end.
class PoolManager : public Business, public KnowsGoals {
public:
	static inline Ref<PoolManager> instance;

	Ref<PaintedSurface> FIELD(innerTiles);
	Ref<PaintedSurface> FIELD(outerTiles);
	Ref<UnlockSign> FIELD(counterLock);
	Ref<SceneObject> FIELD(counterPoint); // where swimmers pay
	Ref<SceneObject> FIELD(waterObj);
	Ref<SceneObject> FIELD(waterFilledPos);
	Ref<SceneObject> FIELD(waterEmptyPos);
	Ref<PoolWaterPump> FIELD(waterFillPump);
	Ref<PoolWaterPump> FIELD(waterOutPump);
	ModelName FIELD(cleanWater);
	ModelName FIELD(dirtyWater);
	Ref<SoundSource> FIELD(waterFillingAudioSource);

	Shared<PoolSavableData> poolSaveableData;

	void OnCreated() override;
	Routine InitializePoolData();
	void CheckProgress(bool isNews) override;
	bool CanBePainted() const override;
	int CountDone(const std::string& task) const override { return task == "OpenPool" ? IsBusinessOpend() : -1; }

	void HandleFillPumpInteraction();
	void HandleEmptyPumpInteraction();

protected:
	std::vector<Chore> Chores() const override;
	void OnOpen(bool open, bool byPlayer) override;
	void UpdateAround(bool isInside) override;

private:
	void GatherPaints();
	void OnCounterPurchase();
	void ShowWater() const;
	Routine MoveWater(PoolWaterStatus status, std::string news);
	void PointAtNextPump() const;
};
