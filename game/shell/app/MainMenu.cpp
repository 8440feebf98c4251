/*
 * Loads the game's data from the menu scene, then shows the player's balances and leaves for the
 * map. The first frame hands start-up to GameManager. InitializeMainMenu needs a loaded profile,
 * because it reads the balances and the quality setting from PlayerDataManager. It starts the
 * entrance animations and then calls Play itself, so play begins without a press; the play button
 * takes the same path.
 */
#include "game/shell/app/MainMenu.h"

#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/data/Device.h"
#include "engine/ui/Widgets.h"
#include "game/shell/Configuration.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/ads/AdsMediationManager.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"

REGISTER(MainMenu)

void MainMenu::OnCreated() {
	instance = this;
	FindWidgets(*this);
	community->Activate(!GameConfiguration().communityAddress.empty());
	otherGame->Activate(!GameConfiguration().promotedGameAddress.empty());
}

void MainMenu::OnFirstFrame() {
	GameManager::instance->InitializeGameData().HostedBy(this);
}

void MainMenu::InitializeMainMenu() {
	const Shared<PlayerData> player = PlayerDataManager::instance->playerData;
	ShowPlain(coinTxt, ToText(player->Money()));
	ShowPlain(cashTxt, Format("${0}", player->Vavod()));
	if (!player->qualityPnlDisplayed)
		DisplayInitialQualityPanel();
	PlayAnimations();
	IfThere(AdsMediationManager::instance)->RemoveBannerAd();
	Play();
}

void MainMenu::OnPressPlay() {
	Play();
}

// The tweens are stopped first, because they work on widgets of the scene that is about to be
// left. The loading screen goes up before the scene change.
void MainMenu::Play() {
	StopTweens();
	GameManager::instance->EnableLoadingScreen(true, "Please Wait...");
	GoToScene(GameManager::instance->gameplayScene);
	Report("OnPlay_1");
	IfThere(AdsMediationManager::instance)->ShowInterstitial();
}

// ---- the first run's choice of quality

void MainMenu::DisplayInitialQualityPanel() {
	const Shared<PlayerData> player = PlayerDataManager::instance->playerData;
	// Set on opening, not on closing, so the panel counts as shown even if the player never
	// answers it.
	player->qualityPnlDisplayed = true;
	Report("InitQltyPnlDsply");
	qualityPanel->Activate();
	const int quality = player->selectedQualitySettings;
	const char* const name = quality == 0 ? "Low" : quality == 1 ? "Medium" : "High";
	ShowLocalized(qltyInsText, Format("We recommend the {0} quality settings for your device", name));
	for (int i = 0; i < int(qltyToggles.size()); i++)
		qltyToggles[std::size_t(i)]->Set(i == quality);
}

void MainMenu::OnCloseQltyPnael() {
	qualityPanel->Deactivate();
	const int stored = PlayerDataManager::instance->playerData->selectedQualitySettings;
	int chosen = stored;
	// Counting down lets the lowest switched-on toggle win: with 0 and 2 on, chosen ends as 0.
	// With none on, the stored quality stays.
	for (int i = int(qltyToggles.size()) - 1; i >= 0; i--)
		if (qltyToggles[std::size_t(i)]->on)
			chosen = i;
	Report(Format("InitQltyPnlCls_{0}", chosen));
	if (chosen != stored)
		GameManager::instance->OnChangeQualityFromInitialPanel(chosen);
}

// ---- buttons

void MainMenu::OnPressSettingBtn() {
	GameManager::instance->OnPressSettings();
}

void MainMenu::OnDiscordLinkPressed() {
	GameManager::instance->OnDiscordLinkPressed();
}

void MainMenu::OsprinGameLink() {
	Report("QuillmartAdClicked");
	OpenAddress(GameConfiguration().promotedGameAddress);
}

// ---- how the menu comes in

void MainMenu::PlayAnimations() {
	FadeIn();
	AnimateLogo();
	AnimateTopButton(coinBtn, 0.2f);
	AnimateTopButton(cashBtn, 0.35f);
	AnimateSettings();
	AnimateStartButton();
}

void MainMenu::FadeIn() {
	const Ref<Fade> fade = mainCanvasGroup->Find<Fade>();
	fade->opacity = 0;
	Change(mainCanvasGroup, 0, 1, 0.5f, {fade, [fade](float opacity) { fade->opacity = opacity; }});
}

// The idle movement starts from the callback, once the logo has its full size.
void MainMenu::AnimateLogo() {
	logo->SetLocalScale({0, 0, 0});
	ScaleTo(logo, Vec3::All(1), 0.6f).With(Ease::OutBack).Then({this, [this] { FloatingIdle(logo); }});
}

// Puts the widget at `from` at once, so it waits there during a delay. The offset then follows t:
// from {40, 90} to {40, -30}, t = 0.5 gives {40, 30}. An easing that overshoots 1 carries it past
// `to`.
static Tween MoveWidget(Ref<SceneObject> object, Vec2 from, Vec2 to, float seconds) {
	const Ref<Rect> rect = object->Find<Rect>();
	rect->offset = from;
	return Change(object, 0, 1, seconds, {rect, [rect, from, to](float t) { rect->offset = from + (to - from) * t; }});
}

// Takes the current offset as the resting place, so call this only while the button stands there.
// Scale 0 hides it through the delay; with a delay of 0.2 the growth ends at 0.5 s and the slide
// at 0.65 s.
void MainMenu::AnimateTopButton(Ref<SceneObject> button, float delay) {
	const Vec2 place = button->Find<Rect>()->offset;
	button->SetLocalScale({0, 0, 0});
	MoveWidget(button, place + Vec2{0, 120}, place, 0.45f).With(Ease::OutCubic).After(delay);
	ScaleTo(button, Vec3::All(1), 0.3f).With(Ease::OutBack).After(delay);
}

void MainMenu::AnimateSettings() {
	const Ref<Rect> rect = settingBtn->Find<Rect>();
	settingBtn->SetLocalScale({0, 0, 0});
	rect->turn = -180;
	ScaleTo(settingBtn, Vec3::All(1), 0.4f).With(Ease::OutBack);
	// Has the length and easing of the growth, so both end together.
	Change(settingBtn, -180, 0, 0.4f, {rect, [rect](float turn) { rect->turn = turn; }}).With(Ease::OutBack);
}

void MainMenu::AnimateStartButton() {
	startBtn->SetLocalScale({0, 0, 0});
	ScaleTo(startBtn, Vec3::All(1), 0.5f).With(Ease::OutBounce).Then({this, [this] { PulseButton(startBtn); }});
}

void MainMenu::FloatingIdle(Ref<SceneObject> object) {
	const Vec2 place = object->Find<Rect>()->offset;
	MoveWidget(object, place, place + Vec2{0, 15}, 1.5f).With(Ease::InOutSine).Loop(-1, true);
}

void MainMenu::PulseButton(Ref<SceneObject> button) {
	ScaleTo(button, Vec3::All(1.1f), 0.8f).With(Ease::InOutSine).Loop(-1, true);
}
