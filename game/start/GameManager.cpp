/*
 * Prepares what the menu and the game share, and keeps it across scene changes. InitializeGameData
 * loads the item catalogue and the save data first, then the profile, quality, store, ads and
 * analytics, and sets up the menu last. It can run again: isDataLoaded then skips the catalogue,
 * and ads and analytics are skipped if they are already initialized. The remaining methods look up
 * items, show the loading screen and messages, and take settings from the device or remote
 * configuration.
 */
#include "game/shell/app/GameManager.h"

#include "engine/core/Register.h"
#include "engine/data/Device.h"
#include "engine/ui/Widgets.h"
#include "game/catalogue/AnimalItemData.h"
#include "game/services/shop/StoreManager.h"
#include "game/shell/Configuration.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/ads/AdsMediationManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/MainMenu.h"
#include "game/shell/language/LocalizationManager.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/shell/remote/FirebaseManager.h"
#include "game/shell/save/PlayServicesManager.h"
#include "game/start/Remoteconfig.h"

#include <algorithm>

REGISTER(GameManager)

static constexpr int highQuality = int(Quality::High);
static constexpr long long shortestAdsTimer = 60, shortestInterstitialDelay = 30; // seconds
static constexpr float notificationSecondsInPlay = 12;

void GameManager::OnCreated() {
	// An object that doesn't become the instance leaves here, before it notes a scene or touches
	// widgets.
	if (!BecomeInstance(instance))
		return;
	// Read while the object is still in the scene that created it, because LoadMenu returns there
	// later.
	menuScene = SceneName();
	Object()->SurviveSceneLoads();
	FindWidgets(*this);
	loadingPanel->Deactivate();
}

Routine GameManager::InitializeGameData() {
	EnableLoadingScreen(true, "");
	Await(NextFrame());

	// Kept in a local because isDataLoaded changes below, while the remote configuration step near
	// the end still has to know.
	const bool isFirstPass = !isDataLoaded;
	if (isFirstPass) {
		notificationMsgBar->Deactivate();
		EnableLoadingScreen(true, "Loading Files");
		for (const CategoryName category : {CategoryName::Animal, CategoryName::Food, CategoryName::Furniture, CategoryName::Packaging, CategoryName::Machine}) {
			Await(LoadItems(category, goods + "/" + ToText(category)));
			Await(NextFrame());
		}
		PlayServicesManager::instance->InitializeGameData();
		isDataLoaded = true;
		Await(NextFrame());
		if (const Ref<LocalizationManager> languages = LocalizationManager::instance) {
			// Both callbacks are set before InitializeLocalization is called below, so that its
			// outcome finds them in place.
			languages->uiUpdateAction = {this, &GameManager::SetLocalizationDropdown};
			languages->fetchingFailedAction = {this, &GameManager::OnLanguageFetchingFailed};
		}
	}

	// Runs on each pass, and before the quality steps, which read the profile.
	PlayerDataManager::instance->LoadPlayerData();
	if (const Ref<LocalizationManager> languages = LocalizationManager::instance)
		languages->IsLocalizationDataFethced() ? SetLocalizationDropdown() : languages->InitializeLocalization();
	DecideQualitySettings();
	const Shared<PlayerData> player = PlayerDataManager::instance->playerData;
	// Uses the player's choice, or high in a new profile, instead of the quality that suits the device.
	deviceQltyIndex = player->selectedQualitySettings = std::clamp(player->selectedQualitySettings, 0, highQuality);
	UpdateQualityBtnTxtInSettingPanel();
	SetGameQuality(deviceQltyIndex);

	EnableLoadingScreen(true, "Loading Store Data");
	IfThere(StoreManager::instance)->InitializeStore();
	Await(Seconds(0.5));

	if (const Ref<AdsMediationManager> ads = AdsMediationManager::instance; ads && !ads->IsAdsInitialized()) {
		EnableLoadingScreen(true, "Loading Game Ads..");
		ads->InitializeMediationAds(0);
		Await(Seconds(0.5));
	}
	if (const Ref<FirebaseManager> analytics = FirebaseManager::instance; analytics && !analytics->isInitialized) {
		EnableLoadingScreen(true, "Connecting With Remote..");
		analytics->InitializeFirebase();
		Await(Seconds(0.1));
	}
	if (isFirstPass)
		IfThere(Remoteconfig::instance)->InitializeRemoteConfig();

	IfThere(MainMenu::instance)->InitializeMainMenu();
	Await(NextFrame());
}

// ---- the catalogue

Routine GameManager::LoadItems(CategoryName category, std::string path) {
	const std::vector<SubCategoryUIData> pages = categoriesUIData.at(std::size_t(category)).subCategoriesUIData;
	ItemCategories loaded;
	int count = 0;
	for (const std::string& name : TemplatesIn(path)) {
		const Ref<ItemDatabase> item = Template(name)->Find<ItemDatabase>();
		if (!item || item->mainCatID != category)
			continue;
		// subCatId is a position in pages: with 3 pages, 0 to 2 are valid and an item with 3 is
		// skipped.
		if (item->subCatId < 0 || item->subCatId >= int(pages.size())) {
			LogWarning("Invalid SubCategoryID {0} on item {1}", item->subCatId, item->Object()->name);
			continue;
		}
		// The first item loaded under an ID keeps it; later ones are logged and left out.
		if (const Ref<ItemDatabase> other = loaded.GetItem(item->subCatId, item->itemID)) {
			LogError("{0} and {1} are both {2}: give one another itemID", other->Object()->name, item->Object()->name, ToText(item->Key()));
			continue;
		}
		ItemSubCategories& subCategory = loaded.subCategories[item->subCatId];
		subCategory.subCatId = item->subCatId;
		subCategory.reqLevel = pages[std::size_t(item->subCatId)].reqLevel;
		subCategory.items.push_back(item);
		// Counts accepted items only, so the waits come after the 5th, the 10th and so on.
		if (++count % 5 == 0)
			Await(NextFrame());
	}
	// Stored only once complete: until then, GetItem doesn't see the items loaded so far in this
	// pass.
	itemCategories[category] = loaded;
}

Ref<ItemDatabase> GameManager::GetItem(CategoryName mainCat, int subCatId, int itemId) const {
	const auto category = itemCategories.find(mainCat);
	return category == itemCategories.end() ? none : category->second.GetItem(subCatId, itemId);
}

Ref<AnimalItemData> GameManager::GetAnimalData(int mainCatId, int subCatId, int itemId) const {
	return GetItem(CategoryName(mainCatId), subCatId, itemId).As<AnimalItemData>();
}

// ---- loading screen, messages, analytics

void GameManager::EnableLoadingScreen(bool enable, const std::string& msg) {
	ShowLocalized(loadingIns, msg);
	loadingPanel->Activate(enable);
	// StartTipsRoutine has to bear repeated calls, since each new loading text comes through here
	// with the screen already shown.
	enable ? StartTipsRoutine() : StopTipsRoutine();
}

// An empty message hides the bar and leaves the old text in its label.
void GameManager::UpdateCustomNotification(const std::string& msg) {
	notificationMsgBar->Activate(!msg.empty());
	if (!msg.empty())
		ShowLocalized(notificationMsgText, msg);
}

Routine GameManager::LetNotificationGo() {
	Await(Seconds(notificationSecondsInPlay));
	// Clears whichever message is showing by then, even one set during the wait.
	UpdateCustomNotification("");
}

void GameManager::CallFireBase(const std::string& eventName, const std::string&, int) {
	IfThere(FirebaseManager::instance)->CallFirebasEvent(eventName);
}

void GameManager::CallFireBase(const std::string& eventName, const std::vector<AnalyticsParameter>& parameters) {
	IfThere(FirebaseManager::instance)->CallAdImpressionEvent(eventName, parameters);
}

// ---- the device

void GameManager::DecideQualitySettings() {
	const int memory = MemoryInMegabytes();
	// Either shortage is enough for the lowest level: 3000 MB of memory gives 1 with 1024 MB of
	// graphics memory, but 0 with 512.
	if (memory < 2000 || GraphicsMemoryInMegabytes() < 513)
		deviceQltyIndex = 0;
	else
		deviceQltyIndex = memory < 4000 ? 1 : highQuality;
}

bool GameManager::IsGraphicsCapable() const {
	// The same limit as in DecideQualitySettings: 512 fails and 513 passes.
	return GraphicsMemoryInMegabytes() > 512;
}

void GameManager::SetGameQuality(int quality) {
	SetQuality(Quality(quality));
	// Without a GameController the camera part is skipped here; GameController applies the
	// profile's setting itself when it starts.
	IfThere(GameController::instance)->UpdateGameQualitySettings(quality);
}

void GameManager::LightVibration() {
	if (isVibrationOn)
		Vibrate(Vibration::Light);
}

// ---- what remote configuration sets

void GameManager::UpdateInGameAdsTimer(long long val) {
	// A remote value can lengthen the timer but not take it below the minimum: 20 becomes 60, and
	// 300 stays 300.
	inGameAdsTimer = float(std::max(val, shortestAdsTimer));
}

void GameManager::UpdateInterstitialDelayTimer(long long val) {
	interDalayTime = float(std::max(val, shortestInterstitialDelay));
	// Has to follow the assignment, as the call passes no value itself.
	IfThere(AdsMediationManager::instance)->UpdateDelayTimer();
}

// ---- community and the dormant sign-in

void GameManager::OnDiscordLinkPressed() {
	OpenAddress(GameConfiguration().communityAddress);
}

// Goes through the start-up again; once the catalogue is loaded, this mainly reloads the profile
// and sets up the menu anew.
void GameManager::OnSignInBtnClicked() {
	isSignInBtnClicked = true;
	isAuthComplete = isServiceDataLoad = false;
	InitializeGameData();
}

void GameManager::OnAuthComplete() {
	LogInfo("Authentication procedure complete");
	isAuthComplete = true;
}

void GameManager::OnServicesDataLoaded() {
	LogInfo("Services Data Loaded complete");
	isServiceDataLoad = true;
	CallFireBase("DataDecided");
}

Routine GameManager::LoadMenu(int) {
	Await(Seconds(0.2));
	// Uses the name noted in OnCreated, so the menu's scene can be renamed without a change here.
	GoToScene(menuScene);
}
