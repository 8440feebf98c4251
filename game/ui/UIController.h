/*
 * Declares the one object through which gameplay code reaches the widgets of the screen. OnCreated
 * claims `instance` and finds the FIELD widgets, and OnFirstFrame then hides what should not be
 * seen at the start. Game code calls in through Hud.h or directly, while OPERATION wraps handlers
 * such as those for button presses. Effects that last a while run as routines or delayed calls,
 * with the private flags and texts at the end of the class recording what is running or waiting.
 */
#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"
#include "game/catalogue/CategoryName.h"
#include "game/ui/Hud.h"
#include "game/ui/LessonTargets.h"

#include <map>

// Names are enough here because the class holds these only through Ref or takes them by reference.
// A source that uses a widget's members includes its header, such as engine/ui/Widgets.h.
class Animator;
class Button;
class DropDown;
class Fade;
class Image;
class Input;
class ItemDatabase;
class Label;
class SoundSource;
class Toggle;
struct AreaProgressTask;
struct BoxDataToSpawn;
struct CategoryUIData;
struct ItemSubCategories;
struct RewardDisplay;
// An enum class declared like this is an int underneath, and its definition has to agree. That
// makes the type complete enough for members such as _typeEmp to be held by value.
enum class BoosterType;
enum class EmployeeType;
enum class VehicleType;

// Tells which display a count belongs to; UpdateBusinessAlertText takes one along with the number.
enum class BusinessCustomerType { Farm };

// The tabs of the computer, in their order.
enum ComputerTab { HomeTab, StoreTab, FuelTab, ShopTab, ManagementTab, UpgradesTab, TrucksTab };

// The widgets of one tab of the computer, kept together so that ShowTab can switch the whole tab
// between chosen and not chosen.
struct PCTabObjects {
	std::string FIELD(tabName);
	Ref<SceneObject> FIELD(tabPanel);
	Ref<Image> FIELD(tabBtn);
	Ref<Image> FIELD(tabIconImage);
	Ref<Label> FIELD(tabNameText);
	std::vector<SpriteName> FIELD(tabIcons); // not chosen, chosen
	Ref<SceneObject> FIELD(tile);            // its card on the computer's first page
};

// A button of the store and the page that it shows.
struct StorePanelReference {
	Ref<SceneObject> storeBtn, storePanel;
};

// A category has a page of its own and one for each sub-category. Look up an uncertain id with
// find(), since [] on a map adds an empty entry for an id that isn't there.
struct CategoryPanel {
	StorePanelReference panelRefs;
	std::map<int, StorePanelReference> subPanelRefs; // by sub-category
};

// One kind of business customer on the screen: the container to show or hide and the label with
// the count. OnFirstFrame hides every container.
struct BusinessCustomerDisplay {
	BusinessCustomerType FIELD(businessType) = BusinessCustomerType::Farm;
	Ref<SceneObject> FIELD(businessDisplayCntnr);
	Ref<Label> FIELD(businessCustomerCount);
};

// Controls the screen of the gameplay scene: all rooms show their texts, prompts, buttons and panels through it. Hud.h
// has the everyday calls. A field finds the widget of its own name. What a button does is written in the room that
// acts; each group of functions below names its source file.
class UIController : public Behaviour, public LessonTargets {
public:
	// Set in OnCreated. The calls in Hud.cpp use it without a test, so they must not run before
	// this object exists.
	static inline Ref<UIController> instance;

	// Finds the widgets; OnFirstFrame relies on them, so the two can't change places.
	void OnCreated() override;
	void OnFirstFrame() override;

	// ---- toast, hover line, pop-ups, interaction buttons (UIController.cpp; presses: game/player/interaction/InteractionButtons.cpp)

	Ref<Label> FIELD(instructionsText);
	// Its parent is the whole hover line, which also needs a child called "icon" with an Image.
	Ref<Label> FIELD(hoverItemNameText);
	// Filled together with the message below by ShowHoverInstructionPanel, which also opens the
	// panel.
	Ref<Label> FIELD(hoverInstructionPanelHeadingTxt);
	Ref<Label> FIELD(hoverInstructionPanelMsgTxt);
	Ref<Label> FIELD(notificationText);
	// Hidden by itself when the text is empty; its parent isn't touched, unlike with the toast and
	// the hover line.
	Ref<Label> FIELD(sellMachinePriceText);
	Ref<SceneObject> FIELD(hoverInstructionPanel);
	// Needs a child called "icon" with an Image, whose picture and colour are set separately.
	// throwBtn needs such a child as well.
	Ref<SceneObject> FIELD(pickButton);
	Ref<SceneObject> FIELD(throwBtn);
	Ref<SceneObject> FIELD(dynamicPlaceBtnsContainer);
	Ref<SceneObject> FIELD(boxOpenBtn);
	Ref<SceneObject> FIELD(pickUpFillCntnr);
	Ref<SceneObject> FIELD(sellItemBtn);
	Ref<SceneObject> FIELD(sellMachineRvIcon);
	Ref<SceneObject> FIELD(notificationPopupPanel);
	Ref<SceneObject> FIELD(notEnoughCashPanel);
	Ref<SceneObject> FIELD(notEnoughBlitzPanel);
	// Its fill runs from 0 to 1; UpdatePickupFillBar clamps what it is given, so 1.3 shows a full
	// bar.
	Ref<Image> FIELD(pickUpFillImg);
	// In the order of HoverInstructionType from General, which is 0, to GameStore, which is 3.
	// Unknown has no picture and hides the icon.
	std::vector<SpriteName> FIELD(hoverInsImgs);
	// One for each InteractType, in the same order. Adding a type needs another picture here, or
	// ChangeInteractBtnImg throws.
	std::vector<SpriteName> FIELD(interactButtons);
	// Chosen by the iconIndex of EnableThrowBtn, so the first one is the default.
	std::vector<SpriteName> FIELD(throwBtnImgs);

	// Shows the message at once unless the player is reading; then it waits, and a later one
	// replaces it.
	void DisplayInstructions(const std::string& instruction, int maxLevelToShow = 0);
	void MentionInstruction(const std::string& instruction); // shows it as soon as no other message is shown
	void ShowInstruction(const std::string& instruction); // shows it at once, even while the player reads
	// Hides the toast and clears its label. It leaves a waiting message alone, and
	// ShowAfterReading can then bring that up.
	void TurnOffInstruction();
	void PostponeInstruction(); // call when something opens that the player has to read: the message would lie over it
	bool IsReading() const; // a guide, a reward or a new level covers the game
	void DisplayHoverObjectName(const std::string& name, bool enableParent, HoverInstructionType type);
	void ShowHoverInstructionPanel(const std::string& headingTxt, const std::string& msgTxt);
	void CloseHoverInstructionPanel();
	void OnChangeInteraction(InteractType type, bool enable);
	void ChangeInteractBtnImg(InteractType type);
	void SetPickBtnColor(Colour color);
	void EnableThrowBtn(bool enable, int iconIndex = 0);
	void EnableDynamicPlacingBtns(bool enable);
	void EnablePickupFillBar(bool enable);
	void UpdatePickupFillBar(float val);
	void UpdateSellingPrice(const std::string& msg);
	void EnableSellMachineRVIcon(bool enable);
	void DisableSellBtn();
	// waitTime is in seconds and belongs to the pop-up that is accepted: if one is shown for 5 s,
	// another that comes after 2 s is lost, however short its own time.
	void EnablePopupNotification(const std::string& msg, float waitTime);
	void EnableNoCashPanel();
	void EnableNotEnoughBlitzPanel();
	// Also used after the start: OnClickToolsButton calls it when the player picks a tool while
	// holding an item.
	void DisableAllToolsInStart();
	void OPERATION(OnInteractBtnPressed)();
	void OPERATION(OnThrowBtnPressed)();
	void OPERATION(RotatePlacingItem)(float val);
	void OPERATION(PlaceDynamicItem)();
	void OPERATION(OnPressSellBtn)();

	// ---- counters, clock and the saving banner (HudCounters.cpp)

	Ref<Label> FIELD(CashText);
	// The pop-up with the change, beside CashText with the balance. Its object carries the
	// Animator that fades it; the pop-ups for Vavod and XP are built alike.
	Ref<Label> FIELD(CashTextAnimation);
	// Its parent is the container that EnableCashContainers hides, as with CashText.
	Ref<Label> FIELD(BlitzText);
	Ref<Label> FIELD(BlitzTextAnimation);
	Ref<Label> FIELD(XPText);
	Ref<Label> FIELD(XPTextAnimation);
	Ref<Label> FIELD(playerLevelText);
	Ref<Label> FIELD(dayDisplay);
	Ref<Label> FIELD(timeDisplay);
	// Its parent is shown only while the time left is above 0.
	Ref<Label> FIELD(adsTimerDisplay);
	Ref<Label> FIELD(savingNotificationText);
	Ref<Image> FIELD(xpBar);
	Ref<Image> FIELD(savingNotificationImg);
	Ref<SceneObject> FIELD(savingNotification);
	// Switched by both EnableFPSPanel and EnableCashCounterPanel, along with crossHairUI, so the
	// last call decides whether they are seen.
	Ref<SceneObject> FIELD(fpsModePanel);
	Ref<SceneObject> FIELD(crossHairUI);
	Ref<SceneObject> FIELD(xpbooster2xicon);
	// Indexed by the number of a GameController::SavingMsgType; every type that is passed needs a
	// picture.
	std::vector<SpriteName> FIELD(savingNotificationImgs);

	void UpdateCurrency(int amount); // shows a change that is booked already, like the next two
	void UpdateBlitz(int amount);
	void UpdateXP(int amount, bool useXPBooster); // also raises the player's level if there are enough XP
	// Writes the booked balance at once, without a pop-up. AddCurrancy uses it when its second is
	// over.
	void SetPlayerCurrency();
	void UpdateGameLevelAndXPBar(); // written in game/progression/LevelManager.cpp, like the next one
	void OnXPShown();
	// Takes minutes from midnight, from 0 to below 1440, since the hour is folded to 12 and
	// anything from 720 up reads PM.
	void UpdateGameTime(float time, int day);
	void UpdateAdsTimer(int time);
	// Only shows or hides the banner. The text and picture come from UpdateSavingProgressText,
	// which in turn doesn't open it.
	void EnableSavingProgressNotification(bool enable);
	void UpdateSavingProgressText(const std::string& msg, int typeIndex);
	void OPERATION(SaveGameData)();
	// Also hides the notification bar and both balances, but leaves counterModePanel alone;
	// EnableCashCounterPanel does the reverse.
	void EnableFPSPanel(bool enable);
	void EnableCashContainers(bool enable);
	// Covers the money only, whereas the function above covers Vavod too.
	void EnableCashContainer(bool enable);

	// ---- pause and home (Pause.cpp)

	Ref<SceneObject> FIELD(pausePanel);
	Ref<SceneObject> FIELD(existingUserUpdateRewardPanel);
	Ref<Label> FIELD(existinUserUpdateRewardText);
	// Carries the refund from EnableExistingUserUpdatePanel to CloseExistingUpdatePanel. Opening
	// the panel again before it is closed replaces the amount.
	int updatePrice = 0;
	// OnLeaveCounter does nothing but raise this, so closing the panels is up to those who listen.
	Event<> onLeaveCounter; // the player pressed the button to leave any counter

	void OPERATION(OnPressPause)();
	void OPERATION(OnPressResume)();
	void OPERATION(OnPressSetting)();
	void OPERATION(OnPressHome)();
	void OPERATION(OnLeaveCounter)();
	// The reward is only displayed: neither this nor closing the panel changes the player's
	// balance.
	void EnableExistingUserUpdatePanel(int reward);
	void OPERATION(CloseExistingUpdatePanel)();

	// ---- the tool buttons (game/player/tools/ToolButtons.cpp)

	Ref<SceneObject> FIELD(toolOpenPanel);
	Ref<SceneObject> FIELD(paintCountContainer);

	void OPERATION(OnPressToolButton)();
	void OPERATION(OnPressToolButtonTutorial)();
	void OPERATION(OnDisableToolPanel)();
	// toolName is the name of a child of GameController's toolParent, with the same spelling and
	// spaces, as in "Paint Brush".
	void OPERATION(OnClickToolsButton)(std::string toolName);
	void OPERATION(OnPressDeactivateAllToolsButton)();
	// Changes the number on the screen only. The count itself is PaintBrushTool::paintCount, so
	// whoever changes that has to call this too.
	void SetPaintCountContainer(int countOfPaint);
	void OPERATION(OnPressResetPaint)();

	// ---- business alerts, the area's progress, timers (AlertsAndTimers.cpp)

	Ref<SceneObject> FIELD(businessAlertBtn);
	Ref<SceneObject> FIELD(businessAlertIcon);
	Ref<SceneObject> FIELD(businessCntnrScroll);
	Ref<SceneObject> FIELD(businessCntnrContent);
	Ref<SceneObject> FIELD(areaProgressCntnr);
	Ref<SceneObject> FIELD(areaProgressArrow); // hidden if there are no tasks to unfold
	Ref<SceneObject> FIELD(areaProgressTasksContent);
	Ref<SceneObject> FIELD(gameProgressContainer);
	Ref<SceneObject> FIELD(timerCntnrBtn);
	Ref<SceneObject> FIELD(timerIndicaterIcon);
	Ref<SceneObject> FIELD(SpeedBoostTimerContainer);
	Ref<SceneObject> FIELD(playerVehicleTimerContainer);
	Ref<SceneObject> FIELD(theifTimeContainer);
	Ref<Label> FIELD(areaProgressText);
	Ref<Label> FIELD(areaProgressTextBar);
	Ref<Label> FIELD(SpeedBoosterTimerText);
	Ref<Label> FIELD(playerVechicleTimerText);
	Ref<Label> FIELD(theifTimer);
	Ref<Label> FIELD(theifCountText);
	// Each entry has its own container and label, and its businessType tells them apart.
	std::vector<BusinessCustomerDisplay> FIELD(businessDisplays);

	void UpdateBusinessAlertText(int val, BusinessCustomerType type);
	void EnableBusinessContainerBtn();
	void CheckToDisableBusinessContainer();
	void ResizeBusinessScroll();
	void OPERATION(BusinessAlertBtnPressed)();
	void DisableBusinessAlerts();
	void SetAreaProgress(const std::string& txt, bool enable, int completedCount, int totalCount);
	void SetPoolProgress(const std::string& txt, bool enable, int completedCount, int totalCount);
	void SetGymProgress(const std::string& txt, bool enable, int completedCount, int totalCount);
	void UpdateGameProgressText(bool enable, const std::string& progressText);
	// The two overloads differ in the first argument alone: an index here, a text in the next one.
	void UpdateAreaProgressBar(int currentIndex, const std::vector<Shared<AreaProgressTask>>& tasks);
	void UpdateAreaProgressBar(const std::string& instruction, const std::vector<Shared<AreaProgressTask>>& tasks);
	void DisableProgressBar();
	void OPERATION(OnProgressBarPressed)(); // QuestAndRewards.cpp
	void EnableTimerContainerBtn();
	void CheckToDisableTimerContainer();
	void OPERATION(TimerContainerBtnPressed)();
	void DisableTimerContainer();

	// ---- offers for watching an ad (game/services/offers/OfferPanels.cpp)

	Ref<SceneObject> FIELD(hiringRvPanel);
	Ref<SceneObject> FIELD(remainingEmployeeReward);
	Ref<SceneObject> FIELD(vehicleRVPanel);
	Ref<SceneObject> FIELD(vehicleRvPanelBuyBtn);
	Ref<SceneObject> FIELD(moneyBoxPanel);
	Ref<SceneObject> FIELD(envRVCoinBoxPanel);
	Ref<SceneObject> FIELD(gameBoostersRVPanel);
	Ref<SceneObject> FIELD(turnInternetOnPanel);
	Ref<SceneObject> FIELD(thiefBusterBtn);
	Ref<SceneObject> FIELD(recoverTheftMoneyBtn);
	Ref<SceneObject> FIELD(theifInstructionPanel);
	Ref<SceneObject> FIELD(trolleyPromotionalPanel);
	Ref<SceneObject> FIELD(hoverboardInstructionPanel);
	Ref<SceneObject> FIELD(sellMachineInstructionPanel);
	Ref<SceneObject> FIELD(storeRestokerHiringPanel);
	Ref<SceneObject> FIELD(hireForSessionStoreRestokerPanel);
	Ref<SceneObject> FIELD(storeRestockerExpiredPanel);
	Ref<Label> FIELD(hiringHeadingText);
	Ref<Label> FIELD(hiringTimeText);
	Ref<Image> FIELD(hiringImage);
	Ref<Label> FIELD(rvCountText);
	Ref<Label> FIELD(vehicleRVPanelHeadingText);
	Ref<Label> FIELD(totalRVNeededVehicleText);
	Ref<Label> FIELD(vehicleBenifit);
	Ref<Label> FIELD(MoneyBoxRewardNameText);
	Ref<Label> FIELD(totalRVNeededTextMoneyBox);
	Ref<Label> FIELD(MoneyBoxQuantityText);
	Ref<Label> FIELD(rvEnvCoinBoxQuantityText);
	Ref<Label> FIELD(gameBosstersRVPanelHeadingText);
	Ref<Label> FIELD(accuireTextGameBooster);
	Ref<Label> FIELD(gameBoosterInfoText);
	Ref<Label> FIELD(RestockerCostOnPromotionPanel);
	Ref<Label> FIELD(expireRestockerPirceText);
	Ref<Image> FIELD(vehicleIcon);
	Ref<Image> FIELD(GameBoosterIcon);

	// Takes one action for success and one for failure, because the outcome of an ad is known only
	// long after this call has returned.
	void EnableHiringPanel(EmployeeType type, const std::string& name, float time, int rvCount, Action<> successAction, Action<> failure);
	void EnableMonetizationRVPanel(const std::string& vehicleName, const SpriteName& icon, VehicleType vechicleType, float time, int rvCount, Action<> successAction, Action<> failure, int required);
	void EnableMoneyBoxPanel(int amount, int rvCount, Action<> successAction, Action<> failure);
	// The failure action takes a text here, unlike in the other offers around it, so it needs a
	// member of its own type, failEnvCoinRv.
	void EnableCoinBoxRVPanel(int amount, int rvCount, Action<> successAction, Action<std::string> failure);
	void ShowGameBoosterPanel(BoosterType boosterType, int rvRequired, float duration, const SpriteName& icon, const std::string& description, Action<> successAction, Action<> failureAction);
	void OPERATION(OnCloseHiringRV)();
	void ShowVehicleRVPanel(bool show);
	void ShowMoneyBoxRVPanel(bool show);
	void OPERATION(ShowRVCoinBoxPanel)(bool show);
	void OPERATION(EnableGameBoosterPanel)(bool show);
	void OPERATION(OnCloseMonetizationRV)();
	void OPERATION(OnCloseRVMoneyBox)();
	void OpenNoNetPanel();
	void OPERATION(CloseNoNetPanel)();
	void EnableRemainingEmployeeReward(bool enable);
	void OPERATION(OnPressHiringRV)();
	void OPERATION(OnPressWatchRVMonetization)();
	void OPERATION(OnPressWatchRVMoneyBox)();
	void OPERATION(OnPressWatchRVEnvCoinBox)();
	void OPERATION(OnPressWatchRVGameBooster)();
	void OPERATION(OpenOSInternetSettings)();
	// plays an ad, for all offers; offline it opens turnInternetOnPanel
	void AskForAd(const std::string& onlineEvent, const std::string& offlineEvent, Action<std::string> success, Action<std::string> failure);
	// called when an ad was watched or failed
	void OnSuccessHiringRV(std::string message);
	// Takes a string like the other handlers in this group, since AskForAd expects actions of that
	// form for both outcomes.
	void OnFailHiringRV(std::string message);
	void OnSuccessMonetizationRV(std::string message);
	void OnFailMonetizationRV(std::string message);
	void OnSuccessRVMoneyBox(std::string message);
	void OnFailRVMoneyBox(std::string message);
	void OnSuccessRVEnvCoinBox(std::string message);
	void OnFailREnvCoinBox(std::string message);
	void OnSuccessGameBoosterRV(std::string message);
	void OnFailGameBoosterRV(std::string message);

	// ---- quest card, reward panel, tutorial strip (game/progression/tutorial/QuestAndRewards.cpp)

	Ref<SceneObject> FIELD(questInstructionCntnr);
	Ref<SceneObject> FIELD(inGameRewardPanel);
	Ref<SceneObject> FIELD(inGameRewardCntnrList);
	Ref<SceneObject> FIELD(inGameRwdPanelCloseBtn);
	Ref<SceneObject> FIELD(inGameRewardDoubleBtn);
	Ref<SceneObject> FIELD(inGameRewardItemRef);
	Ref<SceneObject> FIELD(rewardPanelNote);
	Ref<Label> FIELD(questHeadingTxt);
	Ref<Label> FIELD(questInstructionTxt);
	Ref<Label> FIELD(tutorialPanelText);
	Ref<Image> FIELD(rewardPanelHeader);
	std::vector<SpriteName> FIELD(rewardPanelHeaderImgs);

	void DisplayQuestInstruction(const std::string& instruction, const std::string& heading, bool playAnim, bool displayOnTop, bool instantDisplay);
	void DisplayQuest();
	void RemoveQuestInstruction(bool updateDisplayFlag);
	// The success action receives a text and the close action nothing, which are the types of
	// successInGameRewardResponse and rewardPanelCloseAction.
	void EnableInGameRewardPanel(int headerIndex, const std::string& eventId, const std::vector<RewardDisplay>& rewards, Action<std::string> successAction, Action<> closeAction);
	void OPERATION(OnCloseInGameRewardPanel)(bool btnPrsd);
	void OPERATION(OnInGameRewardDoublePressed)();
	void OnSuccessInGameRewardDoubled(std::string message);
	void OnFailDoubleInGameReward(std::string message);
	void UpdateTutorialPanel(const std::string& text);
	void OPERATION(OnPressTutorialPanelBtn)(int index);

	// ---- the computer's tabs and its store (game/logistics/store/ComputerStore.cpp)

	Ref<SceneObject> FIELD(pcClickPanel);
	Ref<SceneObject> FIELD(pcHomePanel);
	Ref<SceneObject> FIELD(pcFuelPanel);
	Ref<SceneObject> FIELD(playerStoreBtn);
	Ref<SceneObject> FIELD(playerStoreTutorialBtn);
	Ref<SceneObject> FIELD(storeCatBtnsContent);
	Ref<SceneObject> FIELD(storeSubCatsParent);
	Ref<SceneObject> FIELD(storeCartPanel);
	Ref<SceneObject> FIELD(storeCatBtnTemplate);
	Ref<SceneObject> FIELD(storeSubCatsTemplate);
	Ref<SceneObject> FIELD(storeSubCatBtnTemplate);
	Ref<SceneObject> FIELD(storeSubCatScrollTemplate);
	std::vector<PCTabObjects> FIELD(pcTabs);
	std::vector<SpriteName> FIELD(tabBtnsSprites);
	std::vector<Colour> FIELD(tabTextColors);
	std::vector<Colour> FIELD(subCatTabTextColors);
	// Not a FIELD, so FindWidgets doesn't fill it. The two members after it are plain state as
	// well.
	std::map<CategoryName, CategoryPanel> categoryPanels;
	CategoryName currentCategory = CategoryName::Furniture;
	int currentSubCatId = -1;

	Routine InitializeUIController();
	bool IsAtComputer() const;
	void OPERATION(OnPressPC)();
	void OPERATION(OnPressPcTutorial)();
	void OPERATION(OnInteractWithComputer)();
	void OpenGameStorePanel(int tabPressed, int mainCat, int subCatId);
	void OPERATION(OnPressCashContainer)();
	void OPERATION(OnPressBlitzContainer)();
	void OPERATION(OnCloseNoCashPanel)();
	void OPERATION(OnCloseNoBlitzPanel)();
	void OPERATION(OnPcTabPressed)(int tabId);
	void OPERATION(OnClosePCPanel)();
	void ShowComputer(); // opens the computer, with the pages that this map has
	Routine SetGameStorePanel();
	void OPERATION(StoreCategorySelected)(CategoryName categoryName);
	void OPERATION(StoreSubCategorySelected)(int subCatId);
	Routine UpdateItemsScrollerPanel(Ref<SceneObject> content);
	Ref<SceneObject> FetchStoreDynamicBtns(const std::vector<std::string>& ids);
	// An unknown kind must leave `target` as it was, so that another LessonTargets can still
	// answer. HasLessonItem isn't overridden, so this class answers false there.
	void FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) override;
	void FindLessonButton(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& button) override;
	void OnUpdateLevel();
	void UpdateStoreCartPanelVisibility();
	bool CanEnableStoreBtn();
	void EnablePlayerStoreBtn();
	void EnablePlayerStoreBtnOnTrashRemove();
	void OPERATION(DisablePlayerStoreBtn)();
	void OPERATION(EnablePlayerStoreTutorialBtn)();
	void ItemSelectedFromStoreScroll(Ref<ItemDatabase> itemData);

	// ---- cart and checkout (game/logistics/store/CartAndCheckout.cpp)

	Ref<SceneObject> FIELD(parentItemUnitPriceBar);
	Ref<SceneObject> FIELD(itemPriceUnitBar);
	Ref<SceneObject> FIELD(deliveryChargesCntnr);
	Ref<SceneObject> FIELD(directBuyDeliveryChargesCntnr);
	Ref<SceneObject> FIELD(checkOutPanel);
	Ref<SceneObject> FIELD(checkoutItemsCntnr);
	Ref<SceneObject> FIELD(checkOutItemBarRef);
	Ref<Label> FIELD(totalBillPriceText);
	Ref<Label> FIELD(directBuyTotalBillPriceText);
	Ref<Label> FIELD(deliveryChargesPriceText);
	Ref<Label> FIELD(directBuyDeliveryChargesPriceText);
	Ref<Label> FIELD(deliveryPercent);
	Ref<Label> FIELD(directBuyDeliveryPercent);
	Ref<Label> FIELD(checkOutCartPriceText);
	Ref<Label> FIELD(checkOutTotalPriceText);
	Ref<Label> FIELD(checkoutDeliveryPercentage);
	Ref<Label> FIELD(checkoutDeliveryCharges);
	Ref<Label> FIELD(checkoutUnloadingCharges);
	Ref<Label> FIELD(checkoutTruckCapacity);
	Ref<Image> FIELD(deliveryTruckFillBar);
	Ref<Image> FIELD(directBuyDeliveryTruckFillBar);
	Ref<Image> FIELD(checkoutTruckFillBar);
	Ref<Image> FIELD(deliveryTruckImg);
	Ref<DropDown> FIELD(truckSelectionDropDown);
	Ref<Toggle> FIELD(unloadingToggle);
	Ref<Toggle> FIELD(savingToggle);
	int barheight = 45;
	int itemsInCart = 0;

	void AdjustParentHeight(int childToAdd);
	void UpdateCart();
	void OPERATION(OnPressRemoveAllItems)();
	void OPERATION(OnPressBuyItems)();
	void OnPurchaseItem(Ref<ItemDatabase> item);
	int GetTotalRounds(int limit) const;
	void OPERATION(DisplayCheckoutPanel)();
	void UpdateCheckoutCartItems();
	void UpdateTruckDropDown();
	void UpdateCheckoutDeliveryTruck();
	void OPERATION(OnChangeTruck)(int index);
	void OPERATION(OnChangeAutoDelivery)(bool isOn);
	void OPERATION(OnChangeDeliverySaving)(bool isOn);
	void OPERATION(OnCloseDeliveryCheckout)();
	void OPERATION(PlaceChckoutDeliveryOrder)();
	void ProcessCartPurchasing(bool fromCheckoutPanel);

	// ---- the counters' payment panels (CounterPayment.cpp)

	Ref<SceneObject> FIELD(counterModePanel);
	Ref<SceneObject> FIELD(counterCheckOutContainer);
	// Open only while leaveCounterBtn is hidden: EnableCashExchangePanel sets the two to opposite
	// states, and EnableCardPanel does so for the card panel.
	Ref<SceneObject> FIELD(cashBillingPanel);
	Ref<SceneObject> FIELD(cardBillingPanel);
	// Both billing functions set it, and the last call wins. To go from cash to card, close cash
	// first and then open card; the other way round the button would be back while the card panel
	// is open.
	Ref<SceneObject> FIELD(leaveCounterBtn);
	// Shown for two seconds by AnimateCentsContainer, and hidden at once when the cash panel is
	// opened or closed.
	Ref<SceneObject> FIELD(centAnimationRef);
	Ref<SceneObject> FIELD(cardAnimationRef);
	Ref<Label> FIELD(cardEnterAmountText);
	// The index passed to GetCashBtnByIndex is the place in this list, counted from 0.
	std::vector<Ref<SceneObject>> FIELD(cashPaymentBtns);
	std::vector<Ref<SceneObject>> FIELD(cardPaymentBtns);

	// Swaps the walking view for the counter view and back. It opens no billing panel; that takes
	// a call of its own.
	void EnableCashCounterPanel(bool enable);
	void EnableCashExchangePanel(bool enable);
	void EnableCardPanel(bool enable);
	// Closes both billing panels and brings back the leave button, but the counter view stays.
	// EnableCashCounterPanel(false) ends that.
	void ResetCounterPanel();
	void UpdateCardEnteredText(const std::string& val);
	// Calling it again while the hint is shown is harmless to the timer: the first call's two
	// seconds still count.
	void AnimateCentsContainer();
	void AnimateCardDecimal();
	Ref<SceneObject> GetCashBtnByIndex(int index) const;
	// Gives none for an index outside the list, so test the result before using it.
	Ref<SceneObject> GetCardBtnByIndex(int index) const;

	Ref<Input> FIELD(gunShopNameField); // on the computer, the player types his shop's name here

	// The look of signs on locked places and on places for sale, for all signs in the world.
	SpriteName FIELD(lock3dBtnImg);
	SpriteName FIELD(unPurchase3dBtnImg);
	Colour FIELD(lock3dBtnTxtClr);
	Colour FIELD(unPurchasedBtnTxtClr);

	// ---- thieves (game/security/ThiefOffers.cpp)

	void OPERATION(OnPressThiefBusterRVMonetization)();
	void OPERATION(OnPressTheftMoneyRecoverRVMonetization)();
	void OnSuccessMonetizationRVTheifBuster(std::string message);
	void OnFailMonetizationRVThiefBuster(std::string message);
	void OnSuccessMonetizationRVTheftMoneyRecover(std::string message);
	void OnFailMonetizationRVTheftMoneyRecover(std::string message);

	// ---- presses on the payment panels (game/business/counter/TillPayment.cpp)

	void OPERATION(OnExchangeCurrencyPressed)(int index);
	void OPERATION(OnCardBtnPressed)(std::string val);
	void OPERATION(OnUndoExchangeCash)();
	void OPERATION(OnResetExchangeCurrency)();
	void OPERATION(OnConfirmCash)();

private:
	void SelectShopPage(int subPanel); // opens the computer's shop tab, if the player may use it
	// Expects that OnPressHome has started the save and put up the loading screen; it waits a
	// frame and then for the save to end.
	Routine LoadHome();
	// Shared by the normal tool button and the tutorial's, which differ in their tests and
	// reports.
	void ToggleToolPanel();
	void CollapseProgressTasks();
	void ListProgressTasks(const std::vector<Shared<AreaProgressTask>>& tasks);
	void ShowTab(const PCTabObjects& tab, bool isChosen);
	void OpenFirstPage();
	void ShowPage(const StorePanelReference& page, bool isChosen);
	void UpdateCards(const StorePanelReference& page);
	StorePanelReference MakeStorePage(const ItemSubCategories& subCategory, const CategoryUIData& category, Ref<SceneObject> buttons, Ref<SceneObject> pages, float& y);
	void ForgetCart();
	// Called by a timer rather than by a press. Besides hiding the hint it clears isCentAnimating,
	// without which the next hint would get no timer and stay.
	void HideCentsHint();
	void HideCardHint();
	// Start it only from EnablePopupNotification, which has set notificationRoutineRunning; the
	// routine clears it.
	Routine DisableNotification(float waitTime);
	// At most one may wait at a time, and waitingInstruction being filled is the sign that one
	// does.
	Routine ShowAfterReading();
	// This and the next two are started only when their flag in isPlayingCurrencyAnim,
	// isPlayingBlitzAnim or isPlayingXPAnim was false; each clears its own flag after the fade
	// begins.
	Routine AddCurrancy();
	Routine AddBlitz();
	Routine AddXP();
	Routine PlayQuestAnim();
	Routine EnableInGameRewardCloseBtn();
	Routine DisableBusinessContainerRoutine();
	Routine DisableTimerContainerRoutine();

	// Starts at a value that no countdown shows, so the first time from 0 up is always written.
	int shownAdsTime = -1;
	// The first is the latest text shown, kept even after the toast has gone so that
	// PostponeInstruction can repeat it. The second is empty unless a message waits, and setting
	// it without starting ShowAfterReading would block later messages.
	std::string shownInstruction, waitingInstruction;
	// True from the opening of a pop-up until its time is over; others are turned away meanwhile.
	bool notificationRoutineRunning = false;
	// One flag for each balance, so that a gain of XP can pop up while money is still being shown.
	bool isPlayingCurrencyAnim = false, isPlayingBlitzAnim = false, isPlayingXPAnim = false;
	bool areaProgressTasksDisplayed = false;
	Routine disableBusinessAlertRoutine, disableTimerContainerRoutine;
	// Separate actions for the different offers, so that opening one needn't overwrite what
	// another is waiting for.
	Action<> successRv, failRV, successRvMonetization, failRVMonetization, successRvGameBooster, failureRvGameBooster, successEnvCoinRv;
	Action<std::string> failEnvCoinRv;
	EmployeeType _typeEmp{};
	BoosterType boosterType{};
	std::string questAnimation, inGameRewardId;
	bool isQuestRoutineCalled = false, questDisplayed = false, inGameRewardRoutineEnabled = false;
	Action<std::string> successInGameRewardResponse;
	Action<> rewardPanelCloseAction;
	// True while a delayed call to hide the hint is pending. Closing the panel hides the hint but
	// leaves the flag set, and that call then clears it.
	bool isCentAnimating = false, isCardDecimalAnimating = false;
};
