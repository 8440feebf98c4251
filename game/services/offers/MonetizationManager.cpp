#include "game/services/offers/MonetizationManager.h"

#include "engine/core/Register.h"

REGISTER(MonetizationManager)

void MonetizationManager::OnCreated() { instance = this; }
void MonetizationManager::InitilizeMonetizationManager() {  }
void MonetizationManager::TickCooldowns() {  }
void MonetizationManager::DisableAllHoverBoardsVehicle() {  }
Routine MonetizationManager::EnableAllVehicle(bool, float) { co_return; }
void MonetizationManager::EnableAllVehicle() {  }
void MonetizationManager::StartResponeTimer() {  }
Routine MonetizationManager::StartDroneDelivery() { co_return; }
void MonetizationManager::SpawnMoneyBox(Ref<SceneObject>) {  }
void MonetizationManager::StartNextDroneDeliveryTimer() {  }
void MonetizationManager::ResetDroneMechanism() {  }
void MonetizationManager::CheckForDronCoolDown() {  }
int MonetizationManager::GetEmptySpotForSpawning() const { return 0; }
void MonetizationManager::DisplayHoverBoardInstruction() {  }
void MonetizationManager::HideHoverboardInstruction() {  }
void MonetizationManager::DisplaySellMachineIntruction() {  }
void MonetizationManager::HideSellMachineInstruction() {  }
void MonetizationManager::VehicleCoolDownTimer() {  }
void MonetizationManager::DroneCoolDownTimer() {  }
