#include "game/farm/eggs/PoultryWorker.h"

#include "engine/core/Register.h"
#include "game/logistics/catalogue/ItemTypes.h"

REGISTER(PoultryWorker)

void PoultryWorker::RegisterWithWorkManager() {}
void PoultryWorker::UnRegisterWithWorkManager() {}
void PoultryWorker::OnDutyEnded() { ReleaseAll(); }
void PoultryWorker::SearchForWork() {}
void PoultryWorker::ReleaseAll() {}
void PoultryWorker::Serve() {}
void PoultryWorker::OnStuck() { Employee::OnStuck(); }
void PoultryWorker::OnHoverItems() {}
void PoultryWorker::TurnOffOutline() {}
