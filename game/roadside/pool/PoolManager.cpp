/*
 * Keeps the state of the pool's water and ties it to the chores that open the pool. The water goes
 * from Dirty to Empty to Filled, and taps on the pumps reach it through the two Handle methods,
 * which either refuse with a message or call MoveWater(). Each change ends in CheckProgress(),
 * which marks the pump that is needed next. InitializePoolData() must have loaded the save before
 * the chores or pumps are used.
 */
#include "game/roadside/pool/PoolManager.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/render/Model.h"
#include "game/business/UnlockSign.h"
#include "game/business/grounds/PaintedSurface.h"
#include "game/progression/GameObjectiveManager.h"
#include "game/roadside/pool/PoolWaterPump.h"
#include "game/shell/app/Report.h"
#include "game/shell/save/Saved.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(PoolSavableData)
REGISTER(PoolManager)

static constexpr float waterSeconds = 3;
static constexpr const char* draining = "WaterOut"; // this and the next one are names of chores
static constexpr const char* filling = "WaterIn";

void PoolManager::OnCreated() {
	Business::OnCreated();
	instance = this;
}

// Shows the saved paints. Tiles that an older save doesn't know get the paint of the first one.
static void RestoreTiles(const Ref<PaintedSurface>& tiles, std::vector<int> paints) {
	// An empty list stays empty, as it has no first paint to copy. With 48 panels and 40 saved
	// paints, the last 8 get paints[0]; a list that is too long is cut.
	if (!paints.empty())
		paints.resize(std::size_t(tiles->PanelCount()), paints.front());
	tiles->Restore(paints);
}

Routine PoolManager::InitializePoolData() {
	poolSaveableData = Saved<PoolSavableData>("_PoolData", this, {this, &PoolManager::GatherPaints});
	Await(NextFrame());
	RestoreTiles(innerTiles, poolSaveableData->innerTilesTextureIds);
	RestoreTiles(outerTiles, poolSaveableData->outerTilesTextureIds);
	counterLock->Restore(poolSaveableData->isCounterBuy, 0);
	// Subscribes after Restore(), so that a counter bought in an earlier session can't count as a
	// new purchase.
	counterLock->onChange.Subscribe({this, &PoolManager::OnCounterPurchase});
	ShowWater();
	Restore(poolSaveableData->StateOrOlder(poolSaveableData->poolStatus >= BusinessSave::olderNotReady, poolSaveableData->totalAdsWatchedForUnlockPool));
}

void PoolManager::GatherPaints() {
	poolSaveableData->innerTilesTextureIds = innerTiles->paints;
	poolSaveableData->outerTilesTextureIds = outerTiles->paints;
}

void PoolManager::OnCounterPurchase() {
	poolSaveableData->isCounterBuy = counterLock->isUnlocked;
	CheckProgress(true);
}

void PoolManager::OnOpen(bool open, bool byPlayer) {
	if (open && byPlayer)
		IfThere(GameObjectiveManager::instance)->OnPerformTask("OpenPool");
}

// ---- what is left to do

std::vector<Chore> PoolManager::Chores() const {
	std::vector<Chore> chores = Business::Chores();
	const PoolWaterStatus water = poolSaveableData->poolWaterStatus;
	// Draining goes right before the inner tiles, or to the end if they have no chore. The order
	// matters, because PointAtNextPump() takes the first chore that isn't done.
	const auto firstTiles = std::ranges::find(chores, innerTiles->choreId, &Chore::id);
	chores.insert(firstTiles, {draining, "Empty The Dirty Pool", 0, 0, water != PoolWaterStatus::Dirty});
	chores.push_back({"Counter", "Purchase Pool Counter", 0, 0, poolSaveableData->isCounterBuy});
	chores.push_back({filling, "Fill Water In The Pool", 0, 0, water == PoolWaterStatus::Filled});
	return chores;
}

bool PoolManager::CanBePainted() const {
	// Only dirty water forbids painting; tiles can still be repainted when the pool is filled.
	return poolSaveableData->poolWaterStatus != PoolWaterStatus::Dirty;
}

void PoolManager::CheckProgress(bool isNews) {
	Business::CheckProgress(isNews);
	PointAtNextPump();
}

void PoolManager::UpdateAround(bool isInside) {
	Business::UpdateAround(isInside);
	PointAtNextPump();
}

void PoolManager::PointAtNextPump() const {
	if (!record)
		return;
	const std::vector<Chore> chores = Chores();
	// While a chore before draining is open, the drain pump stays unmarked, although a tap on it
	// already works.
	const auto next = std::ranges::find(chores, false, &Chore::isDone);
	const std::string id = isPlayerInside && next != chores.end() ? next->id : "";
	waterOutPump->PlayTriggerAnim(id == draining);
	waterFillPump->PlayTriggerAnim(id == filling);
}

// ---- water

void PoolManager::ShowWater() const {
	const PoolWaterStatus water = poolSaveableData->poolWaterStatus;
	waterObj->Find<Model>()->Show((water == PoolWaterStatus::Dirty ? dirtyWater : cleanWater).name);
	// Dirty water stands as high as clean water; only an empty pool has the low position.
	waterObj->SetPosition((water == PoolWaterStatus::Empty ? waterEmptyPos : waterFilledPos)->Position());
}

void PoolManager::HandleFillPumpInteraction() {
	// Filling needs an empty pool with every inner panel painted: 29 of 30 isn't enough. The outer
	// tiles and the counter may still be missing.
	if (poolSaveableData->poolWaterStatus != PoolWaterStatus::Empty)
		Say(poolSaveableData->poolWaterStatus == PoolWaterStatus::Dirty ? "The Pool Is Filled With Dirty Water." : "The Pool Is Filled With Clean Water.");
	else if (innerTiles->Painted() < innerTiles->PanelCount())
		Say("First Paint Inner Tiles");
	else
		MoveWater(PoolWaterStatus::Filled, "The Pool Is Filled With Clean Water.");
}

void PoolManager::HandleEmptyPumpInteraction() {
	// Only dirty water can be let out, so a filled pool stays filled.
	if (poolSaveableData->poolWaterStatus == PoolWaterStatus::Dirty)
		MoveWater(PoolWaterStatus::Empty, "The Pool Is Now Empty.");
	else
		Say(poolSaveableData->poolWaterStatus == PoolWaterStatus::Empty ? "The Pool Is Already Empty." : "Pool Is Already Filled With Clean Water.");
}

Routine PoolManager::MoveWater(PoolWaterStatus status, std::string news) {
	const bool rises = status == PoolWaterStatus::Filled;
	// Set before the water moves, so another tap during these seconds gets a message and doesn't
	// start a second move.
	poolSaveableData->poolWaterStatus = status;
	Report(rises ? "FillPool" : "EmptyPool");
	(rises ? waterFillPump : waterOutPump)->Turn();
	waterFillingAudioSource->Play();
	// Draining keeps the old model, or the dirty water would look clean while it sinks.
	if (rises)
		waterObj->Find<Model>()->Show(cleanWater.name);
	waterObj->SetPosition((rises ? waterEmptyPos : waterFilledPos)->Position());
	MoveTo(waterObj, (rises ? waterFilledPos : waterEmptyPos)->Position(), waterSeconds);
	CheckProgress(true);
	// Lasts as long as the move above, so the sound stops and the news comes when the water stands
	// still.
	Await(Seconds(waterSeconds));
	waterFillingAudioSource->Stop();
	Say(news);
}
