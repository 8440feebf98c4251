/*
 * Runs the settings screen and the panels around it: switches, quality, languages, restoring
 * purchases, resetting progress and the tips of the loading screen. A handler changes a member, a
 * preference or the player's profile, then redraws the widget and tells the manager concerned. A
 * reset takes several steps: OnUpdateResetText chooses its kind, OnClearDataBtnClicked saves and
 * gathers the purchases, ClearDataDelay builds the new table, and OnDeleteDataSuccess or
 * OnDeleteDataFailure deals with the outcome.
 */
#include "game/shell/app/GameManager.h"

#include "engine/core/Tween.h"
#include "engine/data/Device.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Widgets.h"
#include "game/services/shop/StoreManager.h"
#include "game/shell/Configuration.h"
#include "game/shell/GamePlaySound.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/SoundController.h"
#include "game/shell/ads/AdsMediationManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/language/LocalizationManager.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/shell/save/PlayServicesManager.h"
#include "game/start/RestoreDataManager.h"

#include <algorithm>

static constexpr int lastQuality = int(Quality::High);
static constexpr double answerSeconds = 2;

// Returns a stored switch: 1 is on, any other value is off.
static int ReadSwitch(const char* key) {
	// A key that was never stored counts as on.
	return GetPreference(key, 1) == 1 ? 1 : 0;
}

static SpriteName SwitchSprite(const std::vector<SpriteName>& sprites, int value) {
	// Each list holds the picture for off first and the one for on second; `at` throws if one is
	// missing.
	return sprites.at(value == 1 ? 1 : 0);
}

void GameManager::OnFirstFrame() {
	ShowPlain(versionText, "v " + GameVersion());
	SettingPanel->Deactivate();
	privacy->Activate(!GameConfiguration().privacyAddress.empty());
	sensitivitySlider->Set(GetPreference("Sensitivity", GameController::usualSensitivity));

	soundCounter = ReadSwitch("Sound");
	musicCounter = ReadSwitch("Music");
	soundBtnImg->Show(SwitchSprite(soundBtnSprites, soundCounter));
	musicBtnImg->Show(SwitchSprite(musicBtnSprites, musicCounter));
	// The controller gets both stored values at the start, since the buttons report only later
	// changes.
	IfThere(SoundController::instance)->OnMusicChanged(musicCounter);
	IfThere(SoundController::instance)->OnSoundChanged(soundCounter);

	isVibrationOn = ReadSwitch("Vibration") == 1;
	UpdateVibrationImg();
}

// ---- the panel

void GameManager::OnPressSettings() {
	ShowPlain(versionText, "v " + GameVersion());
	OpenPanelWithAnimation(SettingPanel);
	CallFireBase("OnSettingPrs");
	IfThere(AdsMediationManager::instance)->OfferInterstitial();
	// The banner stays away while the settings are open; OnCloseSetting brings it back.
	IfThere(AdsMediationManager::instance)->RemoveBannerAd();
}

void GameManager::OnCloseSetting() {
	// Sets normal speed whatever it was before, so a game that was paused under the settings runs
	// on.
	SetTimeScale(1);
	ClosePanelWithAnimation(SettingPanel);
	IfThere(AdsMediationManager::instance)->OfferInterstitial();
	IfThere(AdsMediationManager::instance)->DisplayBanner();
}

static Ref<Fade> FadeOf(Ref<SceneObject> panel) {
	// The Fade is added on first use, so a panel needn't be prepared with one, and later calls
	// find the same one.
	const Ref<Fade> fade = panel->Find<Fade>();
	return fade ? fade : panel->Add<Fade>();
}

static void FadePanel(Ref<SceneObject> panel, float to, float seconds, Action<> whenDone) {
	const Ref<Fade> fade = FadeOf(panel);
	// Starts from the present opacity, so a panel that is closed while still opening fades from
	// where it is. Real time lets it run while the time scale is 0.
	Change(panel, fade->opacity, to, seconds, {fade, [fade](float opacity) { fade->opacity = opacity; }}).InRealTime().Then(whenDone);
}

void GameManager::OpenPanelWithAnimation(Ref<SceneObject> panel) {
	IfThere(SoundController::instance)->OnPlayInteractionSound({"panel_open"});
	// A closing that still runs would end by deactivating the panel, so it has to be stopped
	// before the panel is shown again.
	StopTweens(panel);
	panel->Activate();
	panel->SetLocalScale(Vec3::All(0.85f));
	// Must be set before FadePanel, which takes the present opacity as its start.
	FadeOf(panel)->opacity = 0;
	ScaleTo(panel, Vec3::All(1), 0.3f).With(Ease::OutBack).InRealTime();
	FadePanel(panel, 1, 0.25f, none);
}

void GameManager::ClosePanelWithAnimation(Ref<SceneObject> panel) {
	StopTweens(panel);
	ScaleTo(panel, Vec3::All(0.85f), 0.25f).With(Ease::InBack).InRealTime();
	// The fade ends after 0.2 seconds and turns the panel off while the shrinking still has 0.05
	// seconds to go. By then the panel is invisible, and the next opening sets its scale anew.
	FadePanel(panel, 0, 0.2f, {FadeOf(panel), [panel] { panel->Deactivate(); }});
}

// Scales a button and back again, in real time.
static void Bounce(Ref<SceneObject> button, float scale, float away, float back, Ease ease) {
	// The way back goes to scale 1 and not to the size before, so this suits only buttons that
	// normally stand at 1.
	ScaleTo(button, Vec3::All(scale), away).With(ease).InRealTime().Then({button->Find<Button>(), [button, back] {
		ScaleTo(button, Vec3::All(1), back).InRealTime();
	}});
}

void GameManager::ToggleAnim(Ref<SceneObject> button) {
	Bounce(button, 1.15f, 0.12f, 0.1f, Ease::OutBack);
}

void GameManager::ButtonClickAnim(Ref<SceneObject> button) {
	Bounce(button, 0.9f, 0.08f, 0.08f, Ease::Linear);
}

// ---- sensitivity, sound, vibration

void GameManager::OnUpdateSlider() {
	SetPreference("Sensitivity", sensitivitySlider->Value());
	// Where no GameController exists, only the preference changes; OnFirstFrame sets the slider
	// from it.
	IfThere(GameController::instance)->UpdatePlayerSensitivity(sensitivitySlider->Value());
}

void GameManager::OnChangeSound() {
	// Flips between 0 and 1: (1 + 1) % 2 gives 0. This comes first, since the picture and the
	// controller both take the new value from the counter.
	soundCounter = (soundCounter + 1) % 2;
	soundBtnImg->Show(SwitchSprite(soundBtnSprites, soundCounter));
	SoundController::instance->OnSoundChanged(soundCounter);
	IfThere(GamePlaySound::instance)->OnChangeMusicGamePlay();
	ToggleAnim(soundBtn);
}

void GameManager::OnChangeMusic() {
	musicCounter = (musicCounter + 1) % 2;
	musicBtnImg->Show(SwitchSprite(musicBtnSprites, musicCounter));
	SoundController::instance->OnMusicChanged(musicCounter);
	IfThere(GamePlaySound::instance)->OnChangeMusicGamePlay();
	ToggleAnim(musicBtn);
}

void GameManager::OnVibrationBtnClick() {
	isVibrationOn = !isVibrationOn;
	// Stored as 1 or 0, because ReadSwitch takes only 1 for on.
	SetPreference("Vibration", isVibrationOn ? 1 : 0);
	SavePreferences();
	UpdateVibrationImg();
	ToggleAnim(vibrationBtn);
}

void GameManager::UpdateVibrationImg() {
	vibrationBtnImg->Show(SwitchSprite(vibrationBtnSprites, isVibrationOn ? 1 : 0));
}

// ---- quality

void GameManager::ApplyQuality() {
	// Goes first because it looks the level up with `at`: an index without a name throws here,
	// before it gets into the profile.
	UpdateQualityBtnTxtInSettingPanel();
	PlayerDataManager::instance->playerData->selectedQualitySettings = deviceQltyIndex;
	SetGameQuality(deviceQltyIndex);
	CallFireBase(Format("PlyrQlty_{0}", deviceQltyIndex));
}

void GameManager::UpdateQualitySettings(int direction) {
	// Any direction but 1 is a step down. At level 0 that gives -1, which the clamp turns back
	// into 0, and the level is then applied once more.
	deviceQltyIndex = std::clamp(deviceQltyIndex + (direction == 1 ? 1 : -1), 0, lastQuality);
	ApplyQuality();
}

void GameManager::OnChangeQualityFromInitialPanel(int quality) {
	// Nothing limits the value here, so it must lie between 0 and lastQuality.
	deviceQltyIndex = quality;
	ApplyQuality();
}

void GameManager::UpdateQualityBtnTxtInSettingPanel() {
	ShowLocalized(qualitySelectedTxt, qualityLevels.at(std::size_t(deviceQltyIndex)));
	// At either end of the range, the button that would lead out of it is hidden.
	qualityDownButton->Activate(deviceQltyIndex > 0);
	qualityUpButton->Activate(deviceQltyIndex < lastQuality);
}

// ---- languages

void GameManager::SetLocalizationDropdown() {
	const Shared<PlayerData> player = PlayerDataManager::instance->playerData;
	const std::vector<std::string> names = LocalizationManager::instance->GetLanguagesList();
	languageLoadingTxt->Object()->Deactivate();
	availableLanguages->Object()->Activate();
	availableLanguages->SetOptions(names);
	// The stored index may not fit the present list: with five names, both 5 and -1 become 0. This
	// has to happen before the two uses below, the dropdown and SetLocalization, which reads the
	// index from the profile.
	if (player->selectedLanguage < 0 || player->selectedLanguage >= int(names.size()))
		player->selectedLanguage = 0;
	availableLanguages->Set(player->selectedLanguage);
	SetLocalization(true);
	// The first choice is offered until OnContinueInitialLanguagePanel sets this flag.
	if (!player->initialLocalizationSet)
		SetInitialLanguageSelectPanel(names);
}

void GameManager::SetLocalization(bool sceneUpdated) {
	LocalizationManager::instance->OnUpdateLocalization(PlayerDataManager::instance->playerData->selectedLanguage, sceneUpdated);
}

void GameManager::SetInitialLanguageSelectPanel(const std::vector<std::string>& names) {
	CallFireBase("InitLngPnlDsply");
	selectLanguagePanel->Activate();
	// The buttons stand in the order of the names. SelectLanguage relies on this when it compares
	// a button's place with the language index, so the container must hold nothing else.
	for (int i = 0; i < int(names.size()); i++) {
		const Ref<SceneObject> button = Spawn(languageBtnRef, languageBtnCntnr);
		button->SetLocalScale(Vec3::All(1));
		ShowPlain(button->FindBelow<Label>(), names[std::size_t(i)]);
		// `i` is captured by value, so each button keeps its own index after the loop has moved
		// on.
		button->Find<Button>()->onPress.Subscribe({this, [this, i] { SelectLanguage(i); }});
		MarkLanguage(button, i == PlayerDataManager::instance->playerData->selectedLanguage);
	}
}

void GameManager::MarkLanguage(Ref<SceneObject> button, bool isChosen) {
	button->Find<Image>()->Show(initialLnguageBtnImgs.at(isChosen ? 1 : 0));
	button->FindBelow<Label>()->colour = languageBtnTextColors.at(isChosen ? 1 : 0);
}

void GameManager::SelectLanguage(int index) {
	// Only the profile and the marks change here. The texts follow when
	// OnContinueInitialLanguagePanel calls SetLocalization.
	PlayerDataManager::instance->playerData->selectedLanguage = index;
	for (const Ref<SceneObject>& button : languageBtnCntnr->Children())
		MarkLanguage(button, button->Order() == index);
}

void GameManager::OnContinueInitialLanguagePanel() {
	selectLanguagePanel->Deactivate();
	PlayerDataManager::instance->playerData->initialLocalizationSet = true;
	SetLocalization(false);
	// Brings the dropdown of the settings in line with the choice made in this panel.
	availableLanguages->Set(PlayerDataManager::instance->playerData->selectedLanguage);
	CallFireBase("InintLngPnlCls");
}

void GameManager::OnChangeLanguage(int index) {
	const Shared<PlayerData> player = PlayerDataManager::instance->playerData;
	// The language already in use isn't loaded again, also when the dropdown is merely set to the
	// stored index.
	if (index == player->selectedLanguage)
		return;
	player->selectedLanguage = index;
	SetLocalization(false);
}

void GameManager::OnLanguageFetchingFailed() {
	noInternetPanel->Activate();
}

void GameManager::OnContinueFailedFetching() {
	noInternetPanel->Deactivate();
	CallFireBase("Lclztn_FlPnl");
}

// ---- purchases, privacy, reset

void GameManager::OnRestorePressed() {
	IfThere(StoreManager::instance)->OnRequestRestore();
	// The request is made in both cases. The answer tells only whether payments are possible, not
	// how the request ended.
	AnswerRestore(StoreManager::AcceptsPayments() ? "One moment..." : "Unable To Restore!");
}

// Shows the answer on the button itself, since the settings cover all other messages.
Routine GameManager::AnswerRestore(std::string answer) {
	ShowLocalized(restoreText, answer);
	// Counted in real time, so the button gets its usual text back even if the game stands still.
	Await(RealSeconds(answerSeconds));
	ShowLocalized(restoreText, "Restore purchases");
}

void GameManager::OnPrivacyPress() {
	OpenAddress(GameConfiguration().privacyAddress);
}

void GameManager::OpenResetDataPanel(bool show) {
	ResetDataPanel->Activate(show);
}

void GameManager::OnUpdateResetText(bool removeAllProgress) {
	// ClearDataDelay reads this later, so the kind of reset must be chosen before the player
	// confirms.
	isProfileReset = removeAllProgress;
	ShowLocalized(resetGameText, removeAllProgress ? "Reset All Game Progress" : "Reset Map Progress");
	ShowLocalized(confirmResetText, removeAllProgress ? "Tapping Yes Will Remove All Your Game Progress" : "Tapping Yes Will Remove Progress Of This Map");
}

void GameManager::OnClearDataBtnClicked() {
	EnableLoadingScreen(true, "Please Wait...");
	IfThere(GameController::instance)->SaveData(true); // the next call reads the saved records
	IfThere(RestoreDataManager::instance)->SaveDataForRestore();
	SetTimeScale(1);
	CallAfter(0.2, &GameManager::ClearDataDelay);
}

// Deletes the progress. If only the map is reset, the player keeps his profile, and has at least the money with which a new player begins.
void GameManager::ClearDataDelay() {
	// Serves two purposes: it is the new profile of a full reset, and for a map reset it tells the
	// starting money.
	Shared<PlayerData> player = New<PlayerData>();
	if (!isProfileReset) {
		// Listeners may still give money back to the profile, so they are called before the
		// amounts are compared.
		IfThere(RestoreDataManager::instance)->onMapReset.Raise();
		const int startMoney = player->playerCoin;
		player = PlayerDataManager::instance->playerData;
		// If a new player had 500, then 120 would rise to 500 while 900 would stay.
		player->playerCoin = std::max(player->playerCoin, startMoney);
	}
	RecordTable kept;
	// Comes before RecoverRestoredData, which writes the purchase flag into this record.
	kept.Put("Player", player);
	IfThere(RestoreDataManager::instance)->RecoverRestoredData(kept);
	IfThere(PlayServicesManager::instance)->DeleteAllData(kept);
}

// Removes this object and returns to the menu, which creates a new one.
void GameManager::OnDeleteDataSuccess() {
	ResetDataPanel->Deactivate();
	SettingPanel->Deactivate();
	if (SceneName() == gameplayScene)
		IfThere(GameController::instance)->ClearSavedActions();
	CallFireBase("gamedatacleared");
	// Loaded again so that the profile in memory matches what the deletion left in the save.
	PlayerDataManager::instance->LoadPlayerData();
	// Cleared before the object goes, so that nobody reaches it through `instance` and the next
	// one can take its place.
	instance = none;
	Destroy(Object());
	GoToScene(menuScene);
}

void GameManager::OnDeleteDataFailure() {
	// Takes away the screen that OnClearDataBtnClicked put up, so that the message can be read.
	EnableLoadingScreen(false, "");
	ShowLocalized(confirmResetText, "Nothing was reset. Is there room on your device?");
}

// ---- tips

Routine GameManager::ShowTipsRoutine() {
	// The panel is checked once a turn, so a tip can still be taken up to one wait after it has
	// closed, unless StopTipsRoutine ends the routine first.
	while (loadingPanel && loadingPanel->IsActive()) {
		Await(Seconds(maximumTipsTime));
		TakeNextTip();
		UpdateLoadingTips();
	}
}

// Returns the stored number of the next tip, limited to `count` tips.
static int StoredTip(std::size_t count) {
	// `count` must be at least 1, as std::clamp doesn't allow an upper limit below the lower one;
	// both callers check for an empty list. A stored 7 with five tips gives 4.
	return std::clamp(GetPreference("TipsCount", 0), 0, int(count) - 1);
}

void GameManager::TakeNextTip() {
	// After the last tip comes the first: with five tips, (4 + 1) % 5 is 0.
	if (!gameTips.empty())
		SetPreference("TipsCount", (StoredTip(gameTips.size()) + 1) % int(gameTips.size()));
}

void GameManager::UpdateLoadingTips() {
	if (!gameTips.empty())
		ShowLocalized(loadingTips, "<color=#FFAE00>TIPS:</color> " + gameTips[std::size_t(StoredTip(gameTips.size()))]);
}

void GameManager::StartTipsRoutine() {
	// A second start leaves the running routine and its tip as they are.
	if (tipsRoutine.IsRunning())
		return;
	UpdateLoadingTips();
	tipsRoutine = ShowTipsRoutine();
}

// Stops the tips, and chooses another one for the next loading screen.
void GameManager::StopTipsRoutine() {
	// Only a running routine moves on to another tip, so repeated stops don't skip any.
	if (tipsRoutine.IsRunning())
		TakeNextTip();
	tipsRoutine.Stop();
}
