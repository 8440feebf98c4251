/*
 * Holds the range's widgets and the steps between its screens. CompetitionObj opens the bet panel
 * and reports score, time, hits and the end of a game, while the button handlers here call the
 * stand back. Three things carry the player's choices from one panel to the next: the slider's
 * value as the bet, selectedGunIndex, and competitionObj.
 */
#pragma once
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"

#include <map>

class CompetitionObj;
class Label;
class Slider;

// The range's screens: bet, choice of a gun, the shooting itself, and how it ended.
class ShootingAreaUI : public Behaviour {
public:
	// Set in OnCreated, so it can't be used before that has run.
	static inline Ref<ShootingAreaUI> instance;

	// The player's total points, hidden during a game.
	Ref<SceneObject> FIELD(shootingPointObj);
	Ref<Label> FIELD(shootingPointTxt);
	Ref<SceneObject> FIELD(betPanel);
	Ref<Label> FIELD(betPanelAmountTxt);
	Ref<Slider> FIELD(betPanelSlider); // its value is the bet
	Ref<Label> FIELD(betPanelSliderMinAmountTxt);
	Ref<Label> FIELD(betPanelSliderMaxAmountTxt);
	Ref<Label> FIELD(betPanelRulesTxt); // how many points in how many seconds win the bet
	Ref<SceneObject> FIELD(playerWeaponPanel);
	Ref<SceneObject> FIELD(playerWeaponPrefabContent);
	// Needs the children "name", "picture", "lock", "chosen" and "price", the last with a child
	// "points", because SetWeaponPanel looks them up by these names.
	Ref<SceneObject> FIELD(playerWeaponPrefab);
	// Opened at the start of a game if the bet is higher than the player's money.
	Ref<SceneObject> FIELD(noCashShootingPanel);
	Ref<SceneObject> FIELD(shootingTimerObj);
	Ref<Label> FIELD(shootingTimerTxt);
	Ref<SceneObject> FIELD(challengeShootingPointObj);
	Ref<Label> FIELD(challengeShootingPointTxt);
	Ref<SceneObject> FIELD(firingUIObj);
	Ref<SceneObject> FIELD(shootingCrosshair);
	Ref<SceneObject> FIELD(hitMark); // shown around the crosshair after a hit
	Ref<SceneObject> FIELD(challengeWinPanel);
	Ref<Label> FIELD(challengeTargetPointTxt);
	Ref<Label> FIELD(challengeBetTxt);
	Ref<SceneObject> FIELD(challengeLosePanel);

	// A position in ShootingAreaManager's shootingGun. It outlasts a game, so the last choice is
	// marked again.
	int selectedGunIndex = 0;
	// Set by SetShootingBetPanel and cleared on leaving. ShootingTouchpad also reads it when
	// enabled.
	Ref<CompetitionObj> competitionObj;

	void OnCreated() override;

	// ---- the bet

	void SetShootingBetPanel(Ref<CompetitionObj> stand, int bet, int least, int most);
	// Only rewrites the text; the bet itself is read from the slider.
	void OPERATION(BetPanelSliderValueUpdate)(float value);
	void OPERATION(BetPanelIncreaseAmountBtnClick)();
	void OPERATION(BetPanelDecreaseAmountBtnClick)();
	void OPERATION(BetPanelOKBtnClicked)();
	void OPERATION(BetPanelCancelBtnClicked)();

	// ---- the gun

	void SetWeaponPanel();
	void OPERATION(OnPlayerWeaponBtnClicked)(int index);
	void OPERATION(StartBtnClickOnPlayerWeapon)();
	void OPERATION(PlayerWeaponLeaveBtnClicked)();
	void OPERATION(NoCashRVBtnClick)();
	void OPERATION(CloseBtnOnNoCashShootingPanel)();

	// ---- shooting

	void EnableShootingUI(bool enable);
	// Ignores taps while isInteracting is set.
	void OPERATION(FireBtnClick)();
	void UpdateShotTargetTxt(int current, int target);
	void UpdateShootingTimerUI(float remaining);
	void SetShootingPointInUI(unsigned long long points);
	void ShowPlayerPoint(bool show);
	void ShowHit();
	Vec2 Crosshair() const; // in pixels

	// ---- winning and losing

	void SetChallengeWinPanel();
	void OPERATION(AcceptRewardBtnClick)();
	void OPERATION(DoubleRewardBtnClick)();
	void SetChallengeLossPanel();
	void OPERATION(OnLosePanelPlayAgainBtnClick)();
	void OPERATION(OnLosePanelLeaveBtnClick)();

private:
	int Bet() const;
	void StepBet(int step);
	// Closes the panel and ends the visit; competitionObj must be set.
	void LeaveFrom(Ref<SceneObject> panel);
	// Runs a second time for the same win if the player watches the ad.
	void PayReward();
	void LeaveWinPanel(const std::string& message);
	void OnAdSuccess(std::string message);
	void OnAdFailed(std::string message);
	void OnAdSuccessForNoCash(std::string message);
	void OnAdFailedForNoCash(std::string message);
	void EndCoolDown() { isInteracting = false; }
	void HideHit();

	bool isInteracting = false; // the gun is being loaded
	// The gun buttons by position in shootingGun, filled when the weapon panel first opens.
	std::map<int, Ref<SceneObject>> playerWeaponsDict;
};
