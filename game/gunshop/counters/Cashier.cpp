#include "game/gunshop/counters/Cashier.h"

#include "engine/core/Register.h"
#include "game/gunshop/counters/GunRepairCounter.h"
#include "game/gunshop/repair/GunsManager.h"
#include "game/staff/EmployeeManager.h"

REGISTER(Cashier)

bool Cashier::IsFull() const { return OwnTill().As<GunRepairCounter>() && !GunsManager::instance->CanAcceptOrder(); }

void Cashier::LookForWork() {
	if (IsFull())
		EmployeeManager::instance->MoveToFreeWorkplace(this);
	TillCashier::LookForWork();
}

bool Cashier::IsSomebodyThere() {
	missing = IsFull() ? "has no room for more broken toys" : "";
	return missing.empty() && TillCashier::IsSomebodyThere();
}
