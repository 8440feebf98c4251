/*
 * Leads the player from the bet through the choice of a gun and the game to the result.
 * SetShootingBetPanel must come first, because it stores the stand that later steps use to start,
 * fire and leave. The bet stays in the slider until the result is settled, and no money is taken
 * at the start. From a result the player either returns to the bet panel through the stand's
 * CalculateBetPrice, or leaves through LeaveFrom, which forgets the stand.
 */
#include "game/gunshop/range/ShootingAreaUI.h"

#include "engine/core/Register.h"
#include "engine/data/Numbers.h"
#include "engine/ui/Widgets.h"
#include "game/gunshop/range/CompetitionObj.h"
#include "game/gunshop/range/ShootingAreaManager.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/ads/AdsMediationManager.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/Hud.h"

#include <cmath>

REGISTER(ShootingAreaUI)

static constexpr double loadingSeconds = 0.6, hitSeconds = 0.18;
static constexpr int rewardPoints = 30;

static const Lesson lesson{"ShootingArea", "ShootingChallenge"};

void ShootingAreaUI::OnCreated() {
	instance = this;
	FindWidgets(*this);
}

// ---- the bet

int ShootingAreaUI::Bet() const {
	// The fraction is cut off, so a slider at 73.9 means a bet of 73.
	return int(betPanelSlider->Value());
}

void ShootingAreaUI::SetShootingBetPanel(Ref<CompetitionObj> stand, int bet, int least, int most) {
	competitionObj = stand;
	// The minimum drops to 0 first so that the new maximum can't fall below the old minimum, as a
	// maximum of 30 would after a range from 50 to 250.
	betPanelSlider->SetMin(0);
	betPanelSlider->SetMax(float(most));
	betPanelSlider->SetMin(float(least));
	betPanelSlider->Set(float(bet));
	BetPanelSliderValueUpdate(float(bet));
	ShowPlain(betPanelSliderMinAmountTxt, Format("${0}", least));
	ShowPlain(betPanelSliderMaxAmountTxt, Format("${0}", most));
	// The seconds are cut to a whole number: 35.5 is shown as 35.
	ShowLocalized(betPanelRulesTxt, Format("Get {0} points in {1} seconds and win what you bet. If not, you lose it.", stand->targetShootingPoint, int(stand->totalChallengeTime)));
	betPanel->Activate();
}

void ShootingAreaUI::BetPanelSliderValueUpdate(float value) {
	ShowPlain(betPanelAmountTxt, Format("${0}", int(value)));
}

void ShootingAreaUI::StepBet(int step) {
	betPanelSlider->Set(float(Bet() + step));
	// The text is taken from the slider, not from the sum, so it shows the value that the slider
	// really holds.
	BetPanelSliderValueUpdate(betPanelSlider->Value());
}

void ShootingAreaUI::BetPanelIncreaseAmountBtnClick() {
	StepBet(1);
}

void ShootingAreaUI::BetPanelDecreaseAmountBtnClick() {
	StepBet(-1);
}

void ShootingAreaUI::BetPanelOKBtnClicked() {
	betPanel->Deactivate();
	SetWeaponPanel();
	lesson.Teach("BetAmount");
}

void ShootingAreaUI::LeaveFrom(Ref<SceneObject> panel) {
	panel->Deactivate();
	// The stand is cleared before it is told, so competitionObj must be set on entry and is none
	// afterwards. A new bet panel has to set it again.
	std::exchange(competitionObj, none)->OnLeaveBtnClick();
	// A finished lesson completes its whole area. A player who leaves midway has to start the
	// lesson over.
	if (lesson.IsDone())
		Lesson{lesson.area}.Complete();
	else
		lesson.BeginAnew();
}

void ShootingAreaUI::BetPanelCancelBtnClicked() {
	LeaveFrom(betPanel);
}

// ---- the gun

void ShootingAreaUI::SetWeaponPanel() {
	const Ref<ShootingAreaManager> range = ShootingAreaManager::instance;
	for (int index = 0; index < int(range->shootingGun.size()); index++) {
		const Ref<ShootingGun> gun = range->shootingGun[std::size_t(index)];
		Ref<SceneObject>& button = playerWeaponsDict[index];
		// A button is made once for each gun and kept. Later visits refresh only lock and price,
		// since guns may have been earned in between.
		if (!button) {
			button = Spawn(playerWeaponPrefab, playerWeaponPrefabContent);
			button->name = gun->itemName;
			button->Find<Button>()->value = ToText(index);
			ShowLocalized(button->Child("name")->Find<Label>(), gun->itemName);
			button->Child("picture")->Find<Image>()->Show(gun->shootingGunData.shootingGunSprite);
			ShowPlain(button->Child("price/points")->Find<Label>(), ToText(gun->shootingGunData.pointsRequiredToUnlock));
		}
		button->Child("lock")->Activate(!range->IsGunOwned(index));
		button->Child("price")->Activate(!range->IsGunOwned(index));
	}
	// Runs after the loop, because it marks the chosen gun on buttons that the loop may just have
	// made.
	OnPlayerWeaponBtnClicked(selectedGunIndex);
	playerWeaponPanel->Activate();
}

void ShootingAreaUI::OnPlayerWeaponBtnClicked(int index) {
	selectedGunIndex = index;
	for (const auto& [other, button] : playerWeaponsDict)
		button->Child("chosen")->Activate(other == index);
}

void ShootingAreaUI::StartBtnClickOnPlayerWeapon() {
	playerWeaponPanel->Deactivate();
	lesson.Teach("WeaponSelect");
	// A bet of all the money is accepted: 100 of 100 starts the game. The money is only compared
	// here, not taken.
	if (PlayerDataManager::instance->playerData->Money() < Bet())
		noCashShootingPanel->Activate();
	else
		competitionObj->StartCompetition(selectedGunIndex);
}

void ShootingAreaUI::PlayerWeaponLeaveBtnClicked() {
	LeaveFrom(playerWeaponPanel);
}

// ---- a bet that the player can't pay

// Shows an ad that lets the player shoot without the money. The panel stays open until the ad was watched to its end.
void ShootingAreaUI::NoCashRVBtnClick() {
	AdsMediationManager::instance->ShowRewardedVideo({this, &ShootingAreaUI::OnAdSuccessForNoCash}, {this, &ShootingAreaUI::OnAdFailedForNoCash});
}

void ShootingAreaUI::OnAdSuccessForNoCash(std::string) {
	noCashShootingPanel->Deactivate();
	// Gun and bet are still those chosen before the ad.
	competitionObj->StartCompetition(selectedGunIndex);
}

void ShootingAreaUI::OnAdFailedForNoCash(std::string message) {
	Say(message);
}

void ShootingAreaUI::CloseBtnOnNoCashShootingPanel() {
	LeaveFrom(noCashShootingPanel);
}

// ---- shooting

void ShootingAreaUI::EnableShootingUI(bool enable) {
	for (const Ref<SceneObject>& part : {firingUIObj, shootingTimerObj, challengeShootingPointObj})
		part->Activate(enable);
	// The total of points gives way to the game's score and clock, and returns when they go.
	ShowPlayerPoint(!enable);
}

void ShootingAreaUI::FireBtnClick() {
	// The exchange gives the old value: the first tap sets the flag and fires, and further taps
	// return here until EndCoolDown clears it after 0.6 seconds.
	if (std::exchange(isInteracting, true))
		return;
	CallAfter(loadingSeconds, &ShootingAreaUI::EndCoolDown);
	competitionObj->OnFireBtnClick();
}

void ShootingAreaUI::UpdateShotTargetTxt(int current, int target) {
	ShowPlain(challengeShootingPointTxt, Format("{0}/{1}", current, target));
}

void ShootingAreaUI::UpdateShootingTimerUI(float remaining) {
	ShowPlain(shootingTimerTxt, ClockText(int(remaining)));
}

void ShootingAreaUI::SetShootingPointInUI(unsigned long long points) {
	ShowPlain(shootingPointTxt, ToText(points));
}

void ShootingAreaUI::ShowPlayerPoint(bool show) {
	shootingPointObj->Activate(show);
}

void ShootingAreaUI::ShowHit() {
	hitMark->Activate();
	// Drops a pending call, which would otherwise hide the mark of a newer hit too early.
	CancelCalls(&ShootingAreaUI::HideHit);
	CallAfter(hitSeconds, &ShootingAreaUI::HideHit);
}

void ShootingAreaUI::HideHit() {
	hitMark->Deactivate();
}

Vec2 ShootingAreaUI::Crosshair() const {
	return shootingCrosshair->Find<Rect>()->OnScreen();
}

// ---- winning

// Opens the panel, and pays the reward at once, in case the game ends before the player closes the panel.
void ShootingAreaUI::SetChallengeWinPanel() {
	ShowPlain(challengeBetTxt, ToText(Bet()));
	ShowPlain(challengeTargetPointTxt, ToText(rewardPoints));
	challengeWinPanel->Activate();
	ShootingAreaManager::instance->PlaySound(SoundName{"range_won"});
	PayReward();
}

void ShootingAreaUI::PayReward() {
	// Since the bet wasn't taken at the start, a player with 300 who bets 100 ends with 400 after
	// a win, and with 200 after a loss.
	Earn(Bet());
	ShootingAreaManager::instance->UpdatePlayerPoint(rewardPoints);
}

void ShootingAreaUI::LeaveWinPanel(const std::string& message) {
	challengeWinPanel->Deactivate();
	Say(message);
	// Opens the next bet with a target that reflects the points just won: going from 200 to 230
	// points raises it from 90 to 99.
	competitionObj->CalculateBetPrice();
}

void ShootingAreaUI::AcceptRewardBtnClick() {
	// Nothing is paid here, because the reward was paid when the panel opened.
	LeaveWinPanel("Reward Has been Added");
}

void ShootingAreaUI::DoubleRewardBtnClick() {
	AdsMediationManager::instance->ShowRewardedVideo({this, &ShootingAreaUI::OnAdSuccess}, {this, &ShootingAreaUI::OnAdFailed});
}

void ShootingAreaUI::OnAdSuccess(std::string) {
	// A second payment on top of the first: a bet of 100 brings 200 and 60 points in all.
	PayReward();
	LeaveWinPanel("2x Reward Has been Added");
}

void ShootingAreaUI::OnAdFailed(std::string message) {
	// The win panel stays open, so the player can still accept or try another ad.
	Say(message);
}

// ---- losing

void ShootingAreaUI::SetChallengeLossPanel() {
	// The bet is taken only now, while the slider still holds it.
	Pay(Bet());
	Say("Lost The Bet Amount");
	challengeLosePanel->Activate();
	ShootingAreaManager::instance->PlaySound(SoundName{"range_lost"});
}

void ShootingAreaUI::OnLosePanelPlayAgainBtnClick() {
	challengeLosePanel->Deactivate();
	// Playing again goes through a new bet, which also resets the score and the clock.
	competitionObj->CalculateBetPrice();
}

void ShootingAreaUI::OnLosePanelLeaveBtnClick() {
	LeaveFrom(challengeLosePanel);
}
