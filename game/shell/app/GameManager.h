#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"
#include "game/catalogue/ItemDatabase.h"

class AnimalItemData;
struct AnalyticsParameter;
class Button;
class DropDown;
class Image;
class Label;
class Slider;

// The application object: loads the catalogue, the save file and the profile when the game starts, shows
// the loading screen, holds the settings panel, and passes on what remote configuration sets.
// The object exists as long as the program runs. Its functions are defined in game/start, since they use all rooms.
class GameManager : public Behaviour {
public:
	static inline Ref<GameManager> instance;

	// ---- start-up and catalogue (GameManager.cpp)

	// Set by each map's first scene
	std::string FIELD(gameplayScene) = "Farm";
	std::string FIELD(goods) = "DataLoad"; // the templates of what the store sells, a folder for each category
	std::vector<CategoryUIData> FIELD(categoriesUIData);

	std::string menuScene; // the map's first scene
	std::vector<std::string> FIELD(qualityLevels);
	Ref<SceneObject> FIELD(loadingPanel);
	Ref<Label> FIELD(loadingIns);
	Ref<SceneObject> FIELD(notificationMsgBar);
	Ref<Label> FIELD(notificationMsgText);

	std::map<CategoryName, ItemCategories> itemCategories;
	bool isDataLoaded = false;
	int deviceQltyIndex = 0;
	float inGameAdsTimer = 180; // seconds between interstitials during play
	float interDalayTime = 100; // least seconds between any two interstitials
	int minimumTheftAmount = 50;
	int theftPercent = 5;
	int FIELD(selectedDeliveryMode) = 0; // 0: a cart, 1: straight into the hand
	std::string requiredVersion, latestVersion;
	std::string tournament_end_date;
	bool tournamentEnabled = false, rewardDelivered = false;
	int showLarkfieldPromo = -1, showQuillmartPromo = -1;
	bool welcomeBackRewardDisplayed = false;
	bool isAuthComplete = false, isServiceDataLoad = false, isSignInBtnClicked = false;
	bool isVibrationOn = false;

	void OnCreated() override;
	void OnFirstFrame() override;

	Routine InitializeGameData();
	Routine LoadItems(CategoryName category, std::string path);
	Ref<ItemDatabase> GetItem(CategoryName mainCat, int subCatId, int itemId) const; // none when there is no such item
	Ref<ItemDatabase> GetItem(const ItemKey& key) const { return GetItem(key.category, key.subCategory, key.item); }
	const SubCategoryUIData& PageOf(CategoryName category, int subCategory) const { return categoriesUIData.at(std::size_t(category)).subCategoriesUIData.at(std::size_t(subCategory)); }
	Ref<AnimalItemData> GetAnimalData(int mainCatId, int subCatId, int itemId) const;

	void EnableLoadingScreen(bool enable, const std::string& msg);
	void CallFireBase(const std::string& eventName, const std::string& paramName = "", int val = 1);
	void CallFireBase(const std::string& eventName, const std::vector<AnalyticsParameter>& parameters);

	void DecideQualitySettings();
	bool IsGraphicsCapable() const;
	void SetGameQuality(int quality);
	void UpdateInGameAdsTimer(long long val);
	void UpdateInterstitialDelayTimer(long long val);
	void UpdateCustomNotification(const std::string& msg);
	Routine LetNotificationGo(); // call when play begins; hides it after some seconds
	void LightVibration();
	void OnDiscordLinkPressed();
	void OPERATION(OnSignInBtnClicked)();
	void OnAuthComplete();
	void OnServicesDataLoaded();
	Routine LoadMenu(int scene);

	// ---- settings, languages, reset, tips (SettingsPanel.cpp)

	Ref<SceneObject> FIELD(SettingPanel);
	Ref<SceneObject> FIELD(ResetDataPanel);
	Ref<Label> FIELD(resetGameText);
	Ref<Label> FIELD(confirmResetText);
	Ref<Label> FIELD(languageLoadingTxt);
	Ref<DropDown> FIELD(availableLanguages);
	Ref<SceneObject> FIELD(noInternetPanel);
	Ref<SceneObject> FIELD(selectLanguagePanel);
	Ref<SceneObject> FIELD(languageBtnCntnr);
	Ref<SceneObject> FIELD(languageBtnRef);
	std::vector<SpriteName> FIELD(initialLnguageBtnImgs); // not chosen, chosen
	std::vector<Colour> FIELD(languageBtnTextColors) = {{1, 0.97f, 0.9f}, {0.29f, 0.19f, 0.13f}};
	Ref<Label> FIELD(qualitySelectedTxt);
	Ref<SceneObject> FIELD(qualityDownButton);
	Ref<SceneObject> FIELD(qualityUpButton);
	Ref<SceneObject> FIELD(privacy);
	Ref<Label> FIELD(versionText);
	Ref<Label> FIELD(restoreText);
	Ref<Slider> FIELD(sensitivitySlider);
	Ref<SceneObject> FIELD(soundBtn);
	Ref<Image> FIELD(soundBtnImg);
	std::vector<SpriteName> FIELD(soundBtnSprites);
	Ref<SceneObject> FIELD(musicBtn);
	Ref<Image> FIELD(musicBtnImg);
	std::vector<SpriteName> FIELD(musicBtnSprites);
	Ref<SceneObject> FIELD(vibrationBtn);
	Ref<Image> FIELD(vibrationBtnImg);
	std::vector<SpriteName> FIELD(vibrationBtnSprites);
	Ref<Label> FIELD(loadingTips);
	std::vector<std::string> FIELD(gameTips);
	float FIELD(maximumTipsTime) = 7;

	void OPERATION(OnPressSettings)();
	void OPERATION(OnCloseSetting)();
	void OpenPanelWithAnimation(Ref<SceneObject> panel); // the panel grows and fades in
	void ClosePanelWithAnimation(Ref<SceneObject> panel);
	void ToggleAnim(Ref<SceneObject> button);
	void ButtonClickAnim(Ref<SceneObject> button);
	void OPERATION(OnUpdateSlider)();
	void OPERATION(OnChangeSound)();
	void OPERATION(OnChangeMusic)();
	void OPERATION(OnVibrationBtnClick)();
	void UpdateVibrationImg();
	void OPERATION(UpdateQualitySettings)(int direction);
	void OnChangeQualityFromInitialPanel(int quality);
	void UpdateQualityBtnTxtInSettingPanel();
	void SetLocalizationDropdown();
	void SetLocalization(bool sceneUpdated);
	void SetInitialLanguageSelectPanel(const std::vector<std::string>& names);
	void OPERATION(OnContinueInitialLanguagePanel)();
	void OPERATION(OnChangeLanguage)(int index);
	void OnLanguageFetchingFailed();
	void OPERATION(OnContinueFailedFetching)();
	void OPERATION(OnRestorePressed)();
	Routine AnswerRestore(std::string answer);
	void OPERATION(OnPrivacyPress)();
	void OPERATION(OpenResetDataPanel)(bool show);
	void OPERATION(OnUpdateResetText)(bool removeAllProgress);
	void OPERATION(OnClearDataBtnClicked)();
	void ClearDataDelay();
	void OnDeleteDataSuccess();
	void OnDeleteDataFailure();
	Routine ShowTipsRoutine();
	void UpdateLoadingTips();
	void StartTipsRoutine();
	void StopTipsRoutine();

private:
	void ApplyQuality(); // uses deviceQltyIndex, and puts it into the profile
	void SelectLanguage(int index);
	void TakeNextTip();
	void MarkLanguage(Ref<SceneObject> button, bool isChosen);

	int soundCounter = 1, musicCounter = 1;
	bool isProfileReset = true; // false: a reset only clears what belongs to this map
	Routine tipsRoutine;
};
