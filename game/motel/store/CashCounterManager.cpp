#include "game/motel/store/CashCounterManager.h"

#include "engine/core/Register.h"
#include "game/business/EarningBoost.h"
#include "game/business/customers/CounterQueue.h"
#include "game/motel/store/StoreSign.h"
#include "game/motel/store/SuperStoreManager.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/ui/Hud.h"

REGISTER(CashCounterManager)

void CashCounterManager::OnFirstFrame() {
	SuperStoreManager::instance->boost->onChange.Subscribe({this, &CashCounterManager::OnBoost});
}

void CashCounterManager::OnBoost(bool isOn) { twoxTag->Activate(isOn); }

// Returns why the player can't serve here yet. The first two shoppers are lessons, at the first till.
std::string CashCounterManager::WhatLessonsForbid() const {
	const std::string area = "SuperStore";
	if (Lesson{area}.IsDone())
		return "";
	if (!Lesson{area, "Open_SuperStore"}.IsDone() || !Lesson{area, "StoreComplete"}.IsDone()) // the player has to open the shop, also after closing it again
		return StoreSign::AreGuestsServed() ? "Follow Objectives First!" : "Serve 2 Motel Customers First!";
	for (const std::string payment : {"Card", "Cash"})
		if (const Lesson serving{area, payment + "CustomerServe"}; !serving.IsDone()) {
			if (!serving.IsDone(payment + "CustomerWait"))
				return followTutorial;
			return lessonArea.empty() ? "Serve Counter 1 Customers First!" : "";
		}
	return "";
}

// Returns whether the player may leave. A lesson keeps him here only while shoppers come.
bool CashCounterManager::CanPlayerLeave() {
	return (!queue->First() && !SuperStoreManager::instance->CanAnybodyCome()) || ShopCounter::CanPlayerLeave();
}
