/*
 * Builds the store's pages from the catalogue and leads the player through the tabs, categories
 * and pages of the computer. InitializeUIController fills categoryPanels through
 * SetGameStorePanel, and the choosing of pages, the locks and the tutorial's lookups all read that
 * map. Opening the store tab runs from OnPcTabPressed through OpenFirstPage and
 * StoreCategorySelected to StoreSubCategorySelected. currentCategory and currentSubCatId remember
 * the page on show, so that the next choice can hide it.
 */
#include "game/ui/UIController.h"

#include "engine/ui/Widgets.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/logistics/store/StoreItemUIBase.h"
#include "game/logistics/store/UpgradesUIManager.h"
#include "game/logistics/trucks/DeliveryTruckManager.h"
#include "game/logistics/trucks/DeliveryTruckUIManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/services/shop/IAPUiManager.h"
#include "game/shell/Permissions.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/ads/AdsMediationManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/staff/ui/ManagementTabUIManager.h"
#include "game/ui/effects/OpenWindow.h"

#include <algorithm>
#include <cmath>

static constexpr float tabHeight = 55, chosenTabHeight = 65;
static constexpr float buttonGap = 5, firstSubCategoryY = -10, subCategoryListEnd = 40;

static Ref<Rect> RectOf(const Ref<SceneObject>& object) {
	return object->Find<Rect>();
}

// The cards lie here in the order MakeStorePage made them, and FetchStoreDynamicBtns finds a card
// by its place.
static Ref<SceneObject> CardsOf(const StorePanelReference& page) {
	return page.storePanel->Child("viewport/grid");
}

// Shows the mark while the level is too low: level 4 sees it on a page for level 5, level 5 does
// not. It is only a mark, and the page can still be opened.
static void ShowLock(const StorePanelReference& page, int reqLevel) {
	page.storeBtn->Child("marks/lock")->Activate(PlayerDataManager::instance->playerData->playerLevel < reqLevel);
}

// Looks through the whole store, not just the open category. One page above the player's level is
// enough.
static bool HasLockedPage(const std::map<CategoryName, CategoryPanel>& store) {
	for (const auto& [category, panel] : store)
		for (const auto& [id, page] : panel.subPanelRefs)
			if (PlayerDataManager::instance->playerData->playerLevel < GameManager::instance->PageOf(category, id).reqLevel)
				return true;
	return false;
}

// Returns whether a tab has anything to show. A map may lack trucks, staff, upgrades or the shop.
static bool IsInUse(int tab) {
	switch (tab) {
	case ShopTab: return bool(IAPUiManager::instance);
	case ManagementTab: return bool(ManagementTabUIManager::instance);
	case UpgradesTab: return UpgradesUIManager::instance->IsAnythingOffered();
	case TrucksTab: return bool(DeliveryTruckManager::instance);
	default: return true;
	}
}

Routine UIController::InitializeUIController() {
	UpdateStoreCartPanelVisibility();
	// Building takes several frames, so the steps below wait until every page is there.
	Await(SetGameStorePanel());
	if (const auto management = ManagementTabUIManager::instance)
		Await(management->InitializeManagementTabs());
	ShowPlain(BlitzText, Format("${0}", PlayerDataManager::instance->playerData->Vavod()));
	UpdateGameLevelAndXPBar();
	Report(GameManager::instance->selectedDeliveryMode != 0 ? "InHandMode" : "DeliveryMode");
	// Called for its effect on the button, not for the answer.
	CanEnableStoreBtn();
}

// ---- opening and closing

bool UIController::IsAtComputer() const { return pcClickPanel && pcClickPanel->IsActive(); }

void UIController::ShowComputer() {
	// A tab's number is also its place in pcTabs. Tabs before ShopTab are not touched here, and
	// the others are asked again at each opening.
	for (int tab = ShopTab; tab < int(pcTabs.size()); tab++) {
		pcTabs[std::size_t(tab)].tabBtn->Object()->Activate(IsInUse(tab));
		IfThere(pcTabs[std::size_t(tab)].tile)->Activate(IsInUse(tab));
	}
	GameManager::instance->OpenPanelWithAnimation(pcClickPanel);
	IfThere(AdsMediationManager::instance)->RemoveBannerAd();
	GameTutorialManager::instance->OnActionBtnPressed("PC_Press");
}

void UIController::OnPressPC() {
	if (OpenWindow::HasJustCome()) // that window would cover the computer
		return;
	ShowComputer();
	OnPcTabPressed(HomeTab);
}

void UIController::OnPressPcTutorial() {
	OnPressPC();
}

void UIController::OnInteractWithComputer() {
	OnPressPC();
	// OnPressPC may have given up because of another window, and then no tab should be chosen.
	if (IsAtComputer())
		OnPcTabPressed(StoreTab);
}

void UIController::OpenGameStorePanel(int tabPressed, int mainCat, int subCatId) {
	// Does not open the screen itself. The order matters, as choosing a category also chooses its
	// sub category 0, which the last step then replaces. A negative number skips its step.
	OnPcTabPressed(tabPressed);
	if (mainCat >= 0)
		StoreCategorySelected(CategoryName(mainCat));
	if (subCatId >= 0)
		StoreSubCategorySelected(subCatId);
}

void UIController::OnClosePCPanel() {
	pcClickPanel->Deactivate();
	GameTutorialManager::instance->OnWindowClosed(*pcClickPanel);
	CanEnableStoreBtn(); // a lesson may have shown a button of its own in its place
	IfThere(AdsMediationManager::instance)->DisplayBanner();
	GameTutorialManager::instance->OnSubTaskComplete("OpenGunShopComplete", "GunMarketPanelClose", "Open_GunMarket");
}

// ---- straight to the shop

void UIController::SelectShopPage(int subPanel) {
	if (!May(Permission::UsePages)) {
		DisplayInstructions("Follow Tutorial Steps!");
		return;
	}
	// Goes past OnPressPC, so neither the home page nor the check for another window comes in
	// between. The permission is checked first, so a refusal leaves the screen closed.
	ShowComputer();
	OnPcTabPressed(ShopTab);
	// Opening the tab has already chosen sub panel 2, so the wanted one must be chosen afterwards.
	IfThere(IAPUiManager::instance)->OnSubPanelBtnPressed(subPanel);
}

void UIController::OnPressCashContainer() {
	SelectShopPage(2);
}

void UIController::OnPressBlitzContainer() {
	SelectShopPage(4);
}

void UIController::OnCloseNoCashPanel() {
	OnPressCashContainer();
	notEnoughCashPanel->Deactivate();
}

void UIController::OnCloseNoBlitzPanel() {
	OnPressBlitzContainer();
	notEnoughBlitzPanel->Deactivate();
}

// ---- tabs

void UIController::OnPcTabPressed(int tabId) {
	if (tabId < 0 || tabId >= int(pcTabs.size())) {
		LogError("Invalid TabId Pressed!");
		return;
	}
	// Home is open to everybody. For the store, CanEnableStoreBtn also brings the HUD's button up
	// to date. A refusal leaves the open tab as it is.
	const bool mayOpen = tabId == HomeTab || (tabId == StoreTab ? CanEnableStoreBtn() : May(Permission::UsePages));
	if (!mayOpen) {
		DisplayInstructions(followTutorial);
		return;
	}

	// Closes every tab first, so the one opened below is the only one on show whichever was open
	// before.
	for (const PCTabObjects& tab : pcTabs) {
		ShowTab(tab, false);
		ShowLocalized(tab.tabNameText, tab.tabName);
	}
	GameTutorialManager::instance->OnActionBtnPressed(Format("Tab_Press_{0}", tabId));
	ShowTab(pcTabs[std::size_t(tabId)], true);

	switch (tabId) {
	case StoreTab:
		// The store starts at its first page on each visit and does not return to the one seen
		// last.
		OpenFirstPage();
		UpdateStoreCartPanelVisibility();
		UpdateCart(); // another truck may have been chosen
		break;
	case ShopTab: IfThere(IAPUiManager::instance)->OnSubPanelBtnPressed(2); break;
	case ManagementTab: IfThere(ManagementTabUIManager::instance)->OnPressManagementTab(0); break;
	case UpgradesTab: IfThere(UpgradesUIManager::instance)->OnUpgradeCatBtnPressed(0); break;
	case TrucksTab: IfThere(DeliveryTruckUIManager::instance)->OnDeliveryTabPressed(); break;
	}
	Report(Format("TabBtnPressed_{0}", tabId));
}

// Opens the first category that the player's level allows.
void UIController::OpenFirstPage() {
	const int level = PlayerDataManager::instance->playerData->playerLevel;
	// Sub category 0 stands for its whole category here. Categories are tried in the order of the
	// map, and if the level allows none of them, the first is opened anyway.
	const auto first = std::ranges::find_if(categoryPanels, [&](const auto& one) { return GameManager::instance->PageOf(one.first, 0).reqLevel <= level; });
	if (categoryPanels.empty())
		return;
	StoreCategorySelected(first == categoryPanels.end() ? categoryPanels.begin()->first : first->first);
	// StoreCategorySelected has just set both values, the second to 0. Each category therefore
	// needs a sub category with the id 0, or at() throws.
	const Ref<SceneObject> chosen = categoryPanels.at(currentCategory).subPanelRefs.at(currentSubCatId).storeBtn;
	IfThere(chosen->FindAbove<Scroll>())->ScrollTo(chosen);
}

// The pairs of sprites, icons and colours hold the plain look at 0 and the chosen one at 1, as
// isChosen is used as the index.
void UIController::ShowTab(const PCTabObjects& tab, bool isChosen) {
	tab.tabPanel->Activate(isChosen);
	tab.tabBtn->Show(tabBtnsSprites.at(isChosen));
	tab.tabBtn->Find<Rect>()->size.y = isChosen ? chosenTabHeight : tabHeight;
	tab.tabIconImage->Show(tab.tabIcons.at(isChosen));
	tab.tabNameText->colour = tabTextColors.at(isChosen);
}

// ---- the store, built once from the catalogue

Routine UIController::SetGameStorePanel() {
	float x = 0;
	// Goes through a copy, because the loop waits for frames in between and the catalogue might
	// change meanwhile.
	for (const auto& [category, content] : std::map(GameManager::instance->itemCategories)) {
		if (content.subCategories.empty())
			continue; // this map has no such goods
		const CategoryUIData display = GameManager::instance->categoriesUIData.at(std::size_t(category));
		const std::string name = ToText(category);
		CategoryPanel panel;

		const Ref<SceneObject> button = panel.panelRefs.storeBtn = Spawn(storeCatBtnTemplate, storeCatBtnsContent);
		button->name = name;
		button->Activate();
		// Buttons are placed by hand from left to right: with a width of 100 they stand at 0, 105
		// and 210.
		RectOf(button)->offset = {x, 0};
		x += RectOf(button)->size.x + buttonGap;
		// Keeps the category by value, since the press comes long after the loop has moved on.
		button->Find<Button>()->onPress.Subscribe({this, [this, category = category] { StoreCategorySelected(category); }});
		ShowLocalized(button->Child("label")->Find<Label>(), display.catName);

		const Ref<SceneObject> page = panel.panelRefs.storePanel = Spawn(storeSubCatsTemplate, storeSubCatsParent);
		page->name = name + "_Panel";
		page->Deactivate();
		Await(NextFrame());

		std::vector<ItemSubCategories> subCategories;
		for (const auto& [id, subCategory] : content.subCategories)
			subCategories.push_back(subCategory);
		// Pages needing the lowest level come first, and those of the same level keep the
		// catalogue's order. The map below is still keyed by id, so an id does not tell a button's
		// place.
		std::stable_sort(subCategories.begin(), subCategories.end(), [](const auto& a, const auto& b) { return a.reqLevel < b.reqLevel; });

		const Ref<SceneObject> buttons = page->Child("side/scroll/viewport/list");
		float y = firstSubCategoryY;
		for (const ItemSubCategories& subCategory : std::vector(subCategories)) {
			panel.subPanelRefs.emplace(subCategory.subCatId, MakeStorePage(subCategory, display, buttons, page->Child("pages"), y));
			Await(NextFrame());
		}
		// y has moved down with each button. Two buttons of height 60 take it from -10 to -140,
		// and the list becomes 180 high.
		RectOf(buttons)->size.y = std::abs(y - subCategoryListEnd);
		// Entered once all its pages are made, so code that runs between the frames finds no
		// half-built category in the map.
		categoryPanels.emplace(category, panel);
	}
	RectOf(storeCatBtnsContent)->size.x = std::abs(x);
}

StorePanelReference UIController::MakeStorePage(const ItemSubCategories& subCategory, const CategoryUIData& category, Ref<SceneObject> buttons, Ref<SceneObject> pages, float& y) {
	// The id is used as an index, so the display data needs an entry for each sub category, or
	// at() throws. The caller's y says where the button goes and is left at the place for the next
	// one.
	const SubCategoryUIData& display = category.subCategoriesUIData.at(std::size_t(subCategory.subCatId));
	StorePanelReference made;

	made.storeBtn = Spawn(storeSubCatBtnTemplate, buttons);
	made.storeBtn->name = display.subName;
	made.storeBtn->Activate();
	RectOf(made.storeBtn)->offset = {0, y};
	y -= RectOf(made.storeBtn)->size.y + buttonGap;
	// Copies the id, because subCategory is a reference that is gone by the time of the press.
	made.storeBtn->Find<Button>()->onPress.Subscribe({this, [this, id = subCategory.subCatId] { StoreSubCategorySelected(id); }});
	ShowLocalized(made.storeBtn->Child("label")->Find<Label>(), display.subName);
	ShowLock(made, subCategory.reqLevel);
	made.storeBtn->Child("marks/mustHave")->Activate(display.mustHave);
	made.storeBtn->Child("marks")->Activate();

	made.storePanel = Spawn(storeSubCatScrollTemplate, pages);
	made.storePanel->name = display.subName + "_Panel";
	made.storePanel->Deactivate();

	// Sorts a copy by price and leaves the catalogue's own order alone. Items of the same price
	// keep their order.
	std::vector<Ref<ItemDatabase>> items = subCategory.items;
	std::stable_sort(items.begin(), items.end(), [](const auto& a, const auto& b) { return a->buyPrice < b->buyPrice; });
	for (int i = 0; i < int(items.size()); i++) {
		const Ref<SceneObject> card = Spawn(display.itemUIPrefab, CardsOf(made));
		card->name = items[std::size_t(i)]->itemName;
		card->Activate();
		items[std::size_t(i)]->uiItemObject = card;
		card->Find<StoreItemUIBase>()->SetItemUI(items[std::size_t(i)], i);
	}
	return made;
}

// ---- choosing a page

void UIController::StoreCategorySelected(CategoryName categoryName) {
	// The old page must be hidden before the two current values are overwritten. Nothing may have
	// been chosen yet, so a category or page that is not found is simply passed over.
	if (const auto previous = categoryPanels.find(currentCategory); previous != categoryPanels.end()) {
		ShowPage(previous->second.panelRefs, false);
		if (const auto page = previous->second.subPanelRefs.find(currentSubCatId); page != previous->second.subPanelRefs.end())
			ShowPage(page->second, false);
	}
	CategoryPanel& panel = categoryPanels.at(categoryName);
	ShowPage(panel.panelRefs, true);
	currentCategory = categoryName;
	// No page has this id. Without it, going from sub category 0 of one category to 0 of another
	// would look like no change to StoreSubCategorySelected, and no page would appear.
	currentSubCatId = -1;
	GameTutorialManager::instance->OnActionBtnPressed(ToText(categoryName));
	// The level may have risen since the pages were built, so the locks are set again.
	for (const auto& [id, page] : panel.subPanelRefs) {
		ShowLock(page, GameManager::instance->PageOf(categoryName, id).reqLevel);
		page.storeBtn->Child("label")->Find<Label>()->colour = subCatTabTextColors.at(0);
	}
	StoreSubCategorySelected(0);
}

void UIController::ShowPage(const StorePanelReference& page, bool isChosen) {
	// The button of the page on show cannot be pressed again until another page is chosen.
	page.storeBtn->Find<Button>()->isUsable = !isChosen;
	page.storePanel->Activate(isChosen);
}

void UIController::StoreSubCategorySelected(int subCatId) {
	// Told before the early return, so a lesson also hears of a choice that is already on show.
	GameTutorialManager::instance->OnActionBtnPressed(Format("{0}_{1}", currentCategory, subCatId));
	if (subCatId == currentSubCatId)
		return;
	const std::map<int, StorePanelReference>& pages = categoryPanels.at(currentCategory).subPanelRefs;
	if (const auto previous = pages.find(currentSubCatId); previous != pages.end()) {
		ShowPage(previous->second, false);
		previous->second.storeBtn->Child("label")->Find<Label>()->colour = subCatTabTextColors.at(0);
	}
	// Remembered even if the category has no such page. Then none is shown, and the next choice
	// finds nothing to hide.
	currentSubCatId = subCatId;
	if (const auto page = pages.find(subCatId); page != pages.end()) {
		ShowPage(page->second, true);
		page->second.storeBtn->Child("label")->Find<Label>()->colour = subCatTabTextColors.at(1);
		// Cards are refreshed when their page is shown, which is why OnUpdateLevel can leave
		// hidden pages alone.
		UpdateCards(page->second);
		UpdateItemsScrollerPanel(CardsOf(page->second)).HostedBy(CardsOf(page->second)->Find<Grid>());
	}
}

void UIController::UpdateCards(const StorePanelReference& page) {
	for (const Ref<StoreItemUIBase>& card : CardsOf(page)->FindAllOnChildren<StoreItemUIBase>())
		card->UpdateItemUI();
}

// Makes the list as high as its cards need, again whenever the window gets another width.
Routine UIController::UpdateItemsScrollerPanel(Ref<SceneObject> content) {
	Await(NextFrame());
	// A page that is found hidden ends the loop. StoreSubCategorySelected starts a new one the
	// next time it is shown.
	while (content && content->IsActiveInScene()) {
		const Ref<Grid> grid = content->Find<Grid>();
		const float listWidth = RectOf(content)->Extent().x, width = listWidth - grid->insets.left - grid->insets.right;
		const float step = grid->cell.x + grid->spacing.x;
		// The last card in a row needs no gap after it, which the division does not know. With
		// cells of 100, gaps of 10 and a width of 320 it gives 2, but 100 + 2 * 110 is 320, so a
		// third card fits.
		int columns = int(width / step);
		if (width >= grid->cell.x + step * float(columns))
			columns++;
		// A window narrower than one card still gets a column, as the next line divides by the
		// number.
		columns = std::max(1, columns);
		// Rounds up: 7 cards in 3 columns need 3 rows.
		const int rows = (content->ChildCount() + columns - 1) / columns;
		RectOf(content)->size.y = float(rows) * (grid->cell.y + grid->spacing.y) + grid->insets.top;

		const Ref<SceneObject> page = content->FindAbove<Scroll>()->Object(), greeting = page->Child("wall/greeting");
		// The greeting appears only while some page of the store is locked and there is room for
		// it besides the cards.
		greeting->Activate(HasLockedPage(categoryPanels) && RectOf(content)->size.y + RectOf(greeting)->size.y <= RectOf(page)->Extent().y);
		// Sleeps until the width differs from the one just used. A change in the number of cards
		// does not wake it.
		Await(Until([content, listWidth] { return RectOf(content)->Extent().x != listWidth; }));
	}
}

// ---- what the tutorial's hand points at

Ref<SceneObject> UIController::FetchStoreDynamicBtns(const std::vector<std::string>& ids) {
	// One id finds a category's button, two a sub category's, three the button that puts a card
	// into the cart. An id that cannot be read or is not in the store gives none.
	static constexpr float rowShift = 750, farInRow = 1000, listShift = 30, farInList = 200;
	CategoryName category{};
	if (ids.empty() || !ReadText(ids[0], category) || !categoryPanels.contains(category))
		return none;
	const CategoryPanel& panel = categoryPanels.at(category);
	if (ids.size() == 1) {
		const float x = std::abs(RectOf(panel.panelRefs.storeBtn)->offset.x);
		// Brings a far button into view by moving the row: one at 1200 moves it to -450, so the
		// button stands at 750.
		if (x > farInRow)
			RectOf(storeCatBtnsContent)->offset.x = -(x - rowShift);
		return panel.panelRefs.storeBtn;
	}

	int subCatId = 0, index = 0;
	if (!ReadText(ids[1], subCatId) || !panel.subPanelRefs.contains(subCatId))
		return none;
	const StorePanelReference& page = panel.subPanelRefs.at(subCatId);
	if (ids.size() > 2) {
		// The index counts from 0 in the order of price, so a change of prices can make it mean
		// another item.
		if (!ReadText(ids[2], index) || index < 0 || index >= CardsOf(page)->ChildCount())
			return none;
		return CardsOf(page)->Child(index)->Find<StoreItemUIBase>()->GetAddToCartButton();
	}

	const Ref<SceneObject> list = page.storeBtn->Parent();
	// For a long list the button is moved near the top: one at -310 gives 280, the list moves up
	// by that, and the button ends 30 below the top. Lists of fewer than 6 buttons stay where they
	// are.
	const float y = std::abs(RectOf(page.storeBtn)->offset.y) - listShift;
	if (y > farInList && list->ChildCount() >= 6)
		RectOf(list)->offset.y = y;
	return page.storeBtn;
}

// Finds something as "OpenComputer" or "ClosedComputer", whichever is true. An open computer needs no lesson that asks to open it, and a closed
// one ends the lessons that only show the player around there.
void UIController::FindLessonItem(const std::string& kind, const std::vector<std::string>&, Ref<SceneObject>& target) {
	// The target stays as it was for any other kind.
	if (kind == (IsAtComputer() ? "OpenComputer" : "ClosedComputer"))
		target = pcClickPanel;
}

void UIController::FindLessonButton(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& button) {
	// For this kind the button is replaced even if nothing was found, and the caller then gets
	// none.
	if (kind == "Store")
		button = FetchStoreDynamicBtns(ids);
}

// ---- levels, layout, the HUD's button

void UIController::OnUpdateLevel() {
	// A closed computer needs nothing, since opening the store sets locks and cards again.
	if (!IsAtComputer())
		return;
	// The open tab is not stored anywhere, so it is found by its active panel. -1 matches no tab.
	int openTab = -1;
	for (int i = 0; i < int(pcTabs.size()); i++)
		if (pcTabs[std::size_t(i)].tabPanel->IsActive())
			openTab = i;
	if (openTab == UpgradesTab)
		IfThere(UpgradesUIManager::instance)->UpdateLockStatus();
	else if (openTab == ManagementTab)
		IfThere(ManagementTabUIManager::instance)->OnLeveUpgrade();
	if (openTab != StoreTab || !categoryPanels.contains(currentCategory))
		return;
	const CategoryPanel& panel = categoryPanels.at(currentCategory);
	for (const auto& [id, page] : panel.subPanelRefs)
		ShowLock(page, GameManager::instance->PageOf(currentCategory, id).reqLevel);
	if (const auto page = panel.subPanelRefs.find(currentSubCatId); page != panel.subPanelRefs.end())
		UpdateCards(page->second);
}

void UIController::UpdateStoreCartPanelVisibility() {
	// Only mode 0 has a cart. Without it, the pages below become 300 wider.
	const bool hasCart = GameManager::instance->selectedDeliveryMode == 0;
	storeCartPanel->Activate(hasCart);
	// The offset is half of the width in both modes, so change the two together.
	RectOf(storeSubCatsParent)->size = {hasCart ? -400.f : -100.f, -160};
	RectOf(storeSubCatsParent)->offset = {hasCart ? -200.f : -50.f, 0};
}

// Does two things: it shows or hides the HUD's store button and returns the answer, which
// OnPcTabPressed uses to open the tab.
bool UIController::CanEnableStoreBtn() {
	const bool can = May(Permission::UseStore);
	playerStoreBtn->Activate(can);
	return can;
}

// Shows the button without asking for the permission. The next call of CanEnableStoreBtn may hide
// it again.
void UIController::EnablePlayerStoreBtn() {
	playerStoreBtn->Activate();
}

void UIController::EnablePlayerStoreBtnOnTrashRemove() {
	CanEnableStoreBtn();
}

void UIController::DisablePlayerStoreBtn() {
	playerStoreBtn->Deactivate();
}

void UIController::EnablePlayerStoreTutorialBtn() {
	playerStoreTutorialBtn->Activate();
}

void UIController::ItemSelectedFromStoreScroll(Ref<ItemDatabase>) {
	if (GameController::instance->IsAlreadyPickedItem())
		DisplayInstructions("You Already Have An Item!");
}
