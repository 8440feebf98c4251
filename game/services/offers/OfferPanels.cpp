/*
 * Shows the panels that offer something for a rewarded ad and passes the outcome back to whoever
 * opened them. Opening a panel stores the caller's success and failure actions and fills in the
 * texts. The watch button goes through AskForAd, and the ad's outcome closes the panel and runs
 * the matching action. The ride and the money box share one pair of actions, so opening either
 * replaces those of the other; the other offers have their own.
 */
#include "game/ui/UIController.h"

#include "engine/data/Device.h"
#include "engine/ui/Widgets.h"
#include "game/player/world/VehicleType.h"
#include "game/services/offers/GameBoostersManager.h"
#include "game/services/shop/IAPUiManager.h"
#include "game/services/shop/StoreManager.h"
#include "game/shell/InternetConnectivity.h"
#include "game/shell/ads/AdsMediationManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/staff/EmployeeType.h"

// Without internet neither action runs and the offer's own panel isn't touched, so the player can
// press again once the connection is back. A missing InternetConnectivity counts as offline.
void UIController::AskForAd(const std::string& onlineEvent, const std::string& offlineEvent, Action<std::string> success, Action<std::string> failure) {
	const Ref<InternetConnectivity> network = InternetConnectivity::instance;
	if (!network || !network->isInternetAvailable) {
		Report(offlineEvent);
		OpenNoNetPanel();
		return;
	}
	Report(onlineEvent);
	IfThere(AdsMediationManager::instance)->ShowRewardedVideo(success, failure);
}

// Runs a copy of the action, since it may open the next offer, which replaces the stored one.
static void RunCopy(const Action<>& action) {
	const Action<> running = action;
	running();
}

// ---- a worker for an ad

void UIController::EnableHiringPanel(EmployeeType type, const std::string& name, float time, int rvCount, Action<> successAction, Action<> failure) {
	// A restocker has a panel of its own with a price, and name, time and rvCount are ignored for
	// it. Other workers get a heading, a duration and the number of ads. The type is kept, because
	// OnPressHiringRV needs it for the offline event.
	_typeEmp = type;
	successRv = successAction;
	failRV = failure;
	if (type == EmployeeType::StoreRestocker) {
		if (const Ref<IAPUiManager> shop = IAPUiManager::instance)
			ShowPlain(RestockerCostOnPromotionPanel, shop->GetEmployeeIAPPrice(IAPUiManager::restockerReward));
		// Switches the label's parent, so that what surrounds the price disappears with it where
		// payments aren't accepted.
		RestockerCostOnPromotionPanel->Object()->Parent()->Activate(StoreManager::AcceptsPayments());
		storeRestokerHiringPanel->Activate();
		return;
	}
	ShowLocalized(hiringHeadingText, "Hire A " + (name.empty() ? ToText(type) : name));
	// Time is a part of a game day and becomes minutes, shown in the place of hours; the fraction
	// is cut off. A time of 1.5 with 5 minutes a day gives 7.5, so the label reads "07:00h".
	ShowPlain(hiringTimeText, Format("{0:00}:00h", int(time * float(GameController::instance->dayCycleMinutes))));
	ShowPlain(rvCountText, ToText(rvCount));
	hiringRvPanel->Activate();
}

void UIController::OnCloseHiringRV() {
	// Closes both panels, so that it serves a restocker as well as the other workers.
	hiringRvPanel->Deactivate();
	storeRestokerHiringPanel->Deactivate();
}

void UIController::OnPressHiringRV() {
	// Stays empty for a type other than these three. The online event is empty for every worker.
	std::string offlineEvent;
	if (_typeEmp == EmployeeType::Cashier)
		offlineEvent = "hirecashier_no_net";
	else if (_typeEmp == EmployeeType::StoreRestocker)
		offlineEvent = "hirerestocker_no_net";
	else if (_typeEmp == EmployeeType::Cleaner)
		offlineEvent = "hirecleaner_no_net";
	AskForAd("", offlineEvent, {this, &UIController::OnSuccessHiringRV}, {this, &UIController::OnFailHiringRV});
}

void UIController::OnSuccessHiringRV(std::string) {
	// The panel closes before the action runs. An action that opens the next offer would otherwise
	// have its new panel closed at once. The other offers below keep the same order.
	OnCloseHiringRV();
	RunCopy(successRv);
}

void UIController::OnFailHiringRV(std::string message) {
	OnCloseHiringRV();
	RunCopy(failRV);
	DisplayInstructions(message);
}

void UIController::EnableRemainingEmployeeReward(bool enable) {
	remainingEmployeeReward->Activate(enable);
}

// ---- a ride

void UIController::EnableMonetizationRVPanel(const std::string& vehicleName, const SpriteName& icon, VehicleType vechicleType, float time, int, Action<> successAction, Action<> failure, int required) {
	// While the panel is open, another call changes nothing, so the panel can't show one ride and
	// hold the actions of another.
	if (vehicleRVPanel->IsActive())
		return;
	successRvMonetization = successAction;
	failRVMonetization = failure;
	ShowLocalized(vehicleRVPanelHeadingText, "ACQUIRE A " + vehicleName);

	const Ref<Button> buy = vehicleRvPanelBuyBtn->Find<Button>();
	// The same button serves every ride. Without this, handlers would pile up and one press would
	// also buy the products of earlier rides.
	buy->onPress.Unsubscribe(this);
	vehicleRvPanelBuyBtn->Activate(StoreManager::AcceptsPayments());
	// A trolley lasts for the session, so its text has no time. A hoverboard's time is a part of a
	// game day: 0.25 with 20 minutes a day reads "For 5 Minutes".
	if (vechicleType == VehicleType::Trolly)
		ShowLocalized(vehicleBenifit, "<b>Watch 2 ADS</b>\n (Use for session!)");
	else if (vechicleType == VehicleType::HoverBoard)
		ShowLocalized(vehicleBenifit, Format("<b>+50% Speed</b>\n (For {0} Minutes)", int(time * float(GameController::instance->dayCycleMinutes))));
	if (vechicleType == VehicleType::Trolly || vechicleType == VehicleType::HoverBoard)
		if (const Ref<IAPUiManager> shop = IAPUiManager::instance) {
			const auto [product, price] = shop->GetVehicleIAPPrice(int(RewardType::Vehicle), int(vechicleType));
			ShowPlain(vehicleRvPanelBuyBtn->Child("label")->Find<Label>(), price);
			// The handler keeps its own copies, as the locals are gone by the time of the press.
			// The product is captured with an initializer, since a structured binding can't be
			// captured by its bare name before C++20.
			buy->onPress.Subscribe({this, [shop, product = product] { shop->OnVehicleRvPanelBuyPressed(product); }});
		}

	vehicleIcon->Show(icon);
	ShowPlain(totalRVNeededVehicleText, ToText(required));
	vehicleRVPanel->Activate();
}

void UIController::ShowVehicleRVPanel(bool show) {
	vehicleRVPanel->Activate(show);
}

void UIController::OnCloseMonetizationRV() {
	ShowVehicleRVPanel(false);
}

void UIController::OnPressWatchRVMonetization() {
	AskForAd("watchhoverboardad", "Clickhoverbox_no_net", {this, &UIController::OnSuccessMonetizationRV}, {this, &UIController::OnFailMonetizationRV});
}

void UIController::OnSuccessMonetizationRV(std::string) {
	Report("hoverboardadacquired");
	ShowVehicleRVPanel(false);
	RunCopy(successRvMonetization);
}

void UIController::OnFailMonetizationRV(std::string message) {
	Report("hoverboardnoad");
	ShowVehicleRVPanel(false);
	RunCopy(failRVMonetization);
	DisplayInstructions(message);
}

// ---- a money box; it shares its actions with the ride

void UIController::EnableMoneyBoxPanel(int amount, int rvCount, Action<> successAction, Action<> failure) {
	// These are the ride's fields too, so the actions of the offer opened last are the ones that
	// run.
	successRvMonetization = successAction;
	failRVMonetization = failure;
	ShowLocalized(MoneyBoxRewardNameText, "STASH OF CASH");
	ShowPlain(totalRVNeededTextMoneyBox, ToText(rvCount));
	ShowPlain(MoneyBoxQuantityText, Format("${0}", amount));
	moneyBoxPanel->Activate();
}

void UIController::ShowMoneyBoxRVPanel(bool show) {
	moneyBoxPanel->Activate(show);
}

void UIController::OnCloseRVMoneyBox() {
	ShowMoneyBoxRVPanel(false);
}

void UIController::OnPressWatchRVMoneyBox() {
	AskForAd("ClickMoneybox", "ClickMoneybox_no_net", {this, &UIController::OnSuccessRVMoneyBox}, {this, &UIController::OnFailRVMoneyBox});
}

void UIController::OnSuccessRVMoneyBox(std::string) {
	Report("moneyboxcashcollected");
	ShowMoneyBoxRVPanel(false);
	RunCopy(successRvMonetization);
}

void UIController::OnFailRVMoneyBox(std::string message) {
	Report("failmoneyboxnoAd");
	ShowMoneyBoxRVPanel(false);
	RunCopy(failRVMonetization);
	DisplayInstructions(message);
}

// ---- a coin chest

void UIController::EnableCoinBoxRVPanel(int amount, int, Action<> successAction, Action<std::string> failure) {
	successEnvCoinRv = successAction;
	failEnvCoinRv = failure;
	ShowPlain(rvEnvCoinBoxQuantityText, ToText(amount));
	envRVCoinBoxPanel->Activate();
}

void UIController::ShowRVCoinBoxPanel(bool show) {
	envRVCoinBoxPanel->Activate(show);
}

void UIController::OnPressWatchRVEnvCoinBox() {
	// Makes the same check as AskForAd, to hide the panel before the ad starts. Offline it stays
	// open, and the panel about the connection comes up as well.
	if (const Ref<InternetConnectivity> network = InternetConnectivity::instance; network && network->isInternetAvailable)
		ShowRVCoinBoxPanel(false);
	AskForAd("", "", {this, &UIController::OnSuccessRVEnvCoinBox}, {this, &UIController::OnFailREnvCoinBox});
}

void UIController::OnSuccessRVEnvCoinBox(std::string) {
	ShowRVCoinBoxPanel(false);
	RunCopy(successEnvCoinRv);
}

void UIController::OnFailREnvCoinBox(std::string message) {
	ShowRVCoinBoxPanel(false);
	// Copied for the same reason as in RunCopy, which can't be used here because this action takes
	// the message. The caller decides how to show it; the other offers display it themselves.
	const Action<std::string> failure = failEnvCoinRv;
	failure(message);
}

// ---- a boost

void UIController::ShowGameBoosterPanel(BoosterType type, int, float duration, const SpriteName& icon, const std::string& description, Action<> successAction, Action<> failureAction) {
	gameBoostersRVPanel->Activate();
	// Every type other than XP is shown as speed boots.
	ShowLocalized(gameBosstersRVPanelHeadingText, type == BoosterType::XP ? "XP Booster" : "Speed Boots");
	ShowLocalized(accuireTextGameBooster, Format("Watch and acquire {0}-Day", duration));
	GameBoosterIcon->Show(icon);
	ShowLocalized(gameBoosterInfoText, description);
	// Kept so that the watch button and a failed ad can report the event of this booster.
	boosterType = type;
	successRvGameBooster = successAction;
	failureRvGameBooster = failureAction;
}

void UIController::EnableGameBoosterPanel(bool show) {
	gameBoostersRVPanel->Activate(show);
}

void UIController::OnPressWatchRVGameBooster() {
	AskForAd(boosterType == BoosterType::XP ? "watchxpboosterad" : "watchspeedbootsad", "Clickgamebooster_no_net",
		{this, &UIController::OnSuccessGameBoosterRV}, {this, &UIController::OnFailGameBoosterRV});
}

void UIController::OnSuccessGameBoosterRV(std::string) {
	EnableGameBoosterPanel(false);
	RunCopy(successRvGameBooster);
}

void UIController::OnFailGameBoosterRV(std::string message) {
	Report(boosterType == BoosterType::XP ? "noadsxpbooster" : "noadsspeedboot");
	EnableGameBoosterPanel(false);
	RunCopy(failureRvGameBooster);
	DisplayInstructions(message);
}

// ---- no internet

void UIController::OpenNoNetPanel() {
	turnInternetOnPanel->Activate();
}

void UIController::CloseNoNetPanel() {
	turnInternetOnPanel->Deactivate();
}

void UIController::OpenOSInternetSettings() {
	// If the settings can't be opened from here, the player is told to open them by hand.
	if (!OpenNetworkSettings())
		DisplayInstructions("Open Your Network Settings!");
}
