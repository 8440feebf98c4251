/*
 * Restores the saved records of the sheds, decides whether the car wash may open, and takes the
 * payment for washed cars. InitializeCarWasherData has to run before CanOpen, which reads the
 * records that it hands to the sheds. A clean car reports through GiveCashAndXpsOnWashComplete,
 * which books money, XP, the served customer and the goals. The two buttons act on the shed where
 * the player stands, and do nothing elsewhere.
 */
#include "game/roadside/carwash/CarWasherManager.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/business/EarningBoost.h"
#include "game/business/UnlockSign.h"
#include "game/roadside/carwash/CarWashShed.h"
#include "game/roadside/carwash/CarWasherVehicle.h"
#include "game/roadside/carwash/WaterGun.h"
#include "game/shell/SoundController.h"
#include "game/shell/save/Saved.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(CarWasherSavableData)
REGISTER(CarWasherManager)

void CarWasherManager::OnCreated() {
	Business::OnCreated();
	instance = this;
}

Routine CarWasherManager::InitializeCarWasherData() {
	carWasherSaveableData = Saved<CarWasherSavableData>("_CarWasherData", this);
	if (!carWasherSaveableData->state)
		carWasherSaveableData->state = New<BusinessRecord>();
	std::vector<Shared<BusinessRecord>>& records = carWasherSaveableData->sheds;
	// Sheds beyond the saved ones get new records. Records belong to sheds by index, so a new
	// order of carWashShed would swap their progress.
	while (records.size() < carWashShed.size())
		records.push_back(New<BusinessRecord>());
	for (std::size_t i = 0; i < carWashShed.size(); i++)
		carWashShed[i]->Restore(records[i]);
	Restore(carWasherSaveableData->state);
	co_return;
}

// ---- opening and closing

static bool IsAny(const std::vector<Ref<CarWashShed>>& sheds, BusinessStatus status) {
	return std::ranges::any_of(sheds, [status](const Ref<CarWashShed>& shed) { return shed->record->status == status; });
}

bool CarWasherManager::CanOpen() const {
	// One ready shed is enough to open. Otherwise the first shed's sign and the records choose
	// what the player is told.
	if (IsAny(carWashShed, BusinessStatus::Ready))
		return true;
	const Ref<UnlockSign> first = carWashShed.at(0)->sign;
	if (!first->IsLevelReached())
		Say(Format("Car Wash Will Unlock At Level {0}", first->requiredLevel));
	else
		Say(IsAny(carWashShed, BusinessStatus::NotReady) ? "Prepare Car Wash First!" : "Purchase Car Wash First!");
	return false;
}

// The sheds' next page and ready line depend on whether the car wash is open, so each shed checks
// its progress anew.
void CarWasherManager::OnOpen(bool, bool) {
	for (const Ref<CarWashShed>& shed : carWashShed)
		shed->CheckProgress(false);
}

// ---- payment for clean cars

void CarWasherManager::GiveCashAndXpsOnWashComplete(bool canGiveXps, Ref<CarWashShed> shed) {
	// With a factor of 2, the default price of 50 earns 100.
	Earn(washPrice * shed->boost->Factor(), shed->Object());
	if (canGiveXps)
		EarnXP(washXP, true);
	if (ShedOfPlayer())
		IfThere(SoundController::instance)->OnPlayInteractionSound(customerHappySound);
	carWasherSaveableData->servedCustomers++;
	IfThere(GameObjectiveManager::instance)->OnPerformTask("SrvCarWshrCustmr");
	if (shed->IsAutomatic())
		IfThere(GameObjectiveManager::instance)->OnPerformTask("SrvAtoCarWshrCustmr");
}

// ---- the two buttons of the water gun

Ref<CarWashShed> CarWasherManager::ShedOfPlayer() const {
	const auto found = std::ranges::find(carWashShed, true, &CarWashShed::isPlayerInside);
	return found == carWashShed.end() ? none : *found;
}

void CarWasherManager::ShowDustBtnClicked() {
	if (const Ref<CarWashShed> shed = ShedOfPlayer())
		IfThere(shed->CarAtWashPoint())->HighlightTheDustPart();
}

void CarWasherManager::RotateWaterNozleBtnClicked() {
	if (const Ref<CarWashShed> shed = ShedOfPlayer())
		IfThere(shed->gun)->RotateGunNozle();
}

// ---- counting for goals

int CarWasherManager::CountDone(const std::string& task) const {
	// With three sheds bought, one of them automatic, UnlckCarWshr gets 3 and OpenCarWshrAto gets
	// 1.
	const auto bought = [this](bool automatic) {
		return int(std::ranges::count_if(carWashShed, [automatic](const Ref<CarWashShed>& shed) {
			return shed->IsBought() && (!automatic || shed->IsAutomatic());
		}));
	};
	if (task == "UnlckCarWshr")
		return bought(false);
	// The -1 answers tasks that are not counted here.
	return task == "OpenCarWshrAto" ? bought(true) : -1;
}
