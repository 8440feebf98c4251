#include "game/services/shop/IAPUiManager.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"

REGISTER(IAPUiManager)

void IAPUiManager::OnCreated() { Instance = this; }
void IAPUiManager::OnEveryFrame() {  }
void IAPUiManager::InitializeIAPPanel() {  }
void IAPUiManager::CreateIAPItems() {  }
void IAPUiManager::OnSubPanelBtnPressed(int) {  }
void IAPUiManager::OnIAPButtonClicked(int) {  }
void IAPUiManager::OnWatchAdsBttonClick(int) {  }
void IAPUiManager::ShowLoadingPanel() {  }
void IAPUiManager::HideLoadingPnael() {  }
void IAPUiManager::PlayBtnSound() {  }
void IAPUiManager::OnSuccessPurchase(Shared<InAppProduct>) {  }
void IAPUiManager::EnableSuccessResponsePanel(const std::string&, const SpriteName&) {  }
void IAPUiManager::CloseSuccessResponsePanel() {  }
void IAPUiManager::OnFailPurchase(const std::string&) {  }
void IAPUiManager::CreateRandomOfferTimer() {  }
std::string IAPUiManager::GetOfferTimerString() const { return ""; }
void IAPUiManager::CheckSpecialPkgDeliveredComplete() {  }
void IAPUiManager::EnablePromotionalPanel() {  }
void IAPUiManager::OnPromotionalRemoveAdsPressed() {  }
void IAPUiManager::OnClosePromotionalPanel() {  }
void IAPUiManager::EnableHolidayPackPromotionalPanel() {  }
void IAPUiManager::OnHolidayPromoPressed(int) {  }
void IAPUiManager::OnCloseHolidayPromo() {  }
void IAPUiManager::DisplayEmployeePromoPanel(int) {  }
void IAPUiManager::OnEmployeePromoPressed(int, int) {  }
void IAPUiManager::OnCloseEmpPromoPanel() {  }
void IAPUiManager::DisplayVehiclePromoPanel(VehicleType, bool) {  }
void IAPUiManager::OnVehiclePromoPressed(int, int) {  }
void IAPUiManager::OnCloseVehiclePromoPanel() {  }
void IAPUiManager::OnVehicleRvPanelBuyPressed(int) {  }
void IAPUiManager::OnEmployeeIAPPressed(int) {  }
std::string IAPUiManager::GetEmployeeIAPPrice(int) const { return ""; }
std::pair<int, std::string> IAPUiManager::GetVehicleIAPPrice(int, int) const { return {-1, "$4.99"}; }
