#include "game/gunshop/counters/GunShopCounter.h"

#include "engine/core/Register.h"
#include "game/business/UnlockSign.h"
#include "game/business/customers/CounterQueue.h"
#include "game/gunshop/counters/GunShopCounterManager.h"
#include "game/gunshop/counters/GunShopCustomerManager.h"
#include "game/gunshop/repair/GunsManager.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/PlayerDataManager.h"
#include "game/ui/Hud.h"

REGISTER(GunShopCounter)

int GunShopCounter::Id() const {
	const std::vector<Ref<GunShopCounter>>& counters = GunShopCounterManager::instance->gunShopPosCounters;
	int id = 0;
	while (counters.at(std::size_t(id)).Get() != this)
		id++;
	return id;
}

// ---- lessons

// Returns why a lesson keeps the player from this counter, or "". From level 2 on, after the selling lessons, repairs come first.
std::string GunShopCounter::WhatLessonsForbid() const {
	if (Lesson{lessonArea}.IsDone()) {
		const bool isRepairNext = GunsManager::instance && PlayerDataManager::instance->playerData->playerLevel >= 2 && !Lesson{"RepairGun"}.IsDone();
		return isRepairNext ? followTutorial : "";
	}
	if (!Lesson{"Open_GunMarket", "GS_OpenGunMarket"}.IsDone())
		return followTutorial;
	if (!Lesson{lessonArea, cardLesson}.IsDone())
		return Lesson{lessonArea, cardLesson}.IsDone("CardCustomerWait") ? "" : "Follow Tutorial Instructions! Wait For The Customer";
	return Lesson{lessonArea, cashLesson}.IsDone("CashCustomerWait") ? "" : followTutorial;
}

// Returns whether the player may leave. If no customer can come, a lesson doesn't keep him here.
bool GunShopCounter::CanPlayerLeave() {
	return (!queue->First() && !GunShopCustomerManager::instance->CanAnybodyCome()) || Till::CanPlayerLeave();
}
