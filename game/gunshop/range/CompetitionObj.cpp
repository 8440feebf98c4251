/*
 * Runs a game of shooting at targets against the clock, from the tap on the stand to win or loss.
 * The bet panel opens with a target and a time worked out from the player's points, and
 * StartCompetition then swaps the normal controls for the shooting camera. A hit scores and brings
 * either the next target or the win, while the clock brings the loss. Both ends pass through
 * StopShooting, but the camera stays active until OnLeaveBtnClick, so that another game can
 * follow.
 */
#include "game/gunshop/range/CompetitionObj.h"

#include "engine/core/Register.h"
#include "engine/data/Numbers.h"
#include "engine/physics/Physics.h"
#include "engine/render/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/Model.h"
#include "game/gunshop/range/ShootingAreaManager.h"
#include "game/gunshop/range/ShootingAreaUI.h"
#include "game/gunshop/range/TargetDot.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(CompetitionObj)

static constexpr float reach = 25; // metres that a shot flies
static constexpr int usualBets[] = {50, 100, 250};
static constexpr int leastTarget = 30, mostTarget = 700, leastSeconds = 30, mostSeconds = 200;
static constexpr float lastSeconds = 5;

static const Lesson lesson{"ShootingArea", "ShootingChallenge"};

// ---- the stand

void CompetitionObj::OnHoverItems() {
	if (!IsPlayerHere())
		OfferTap(Object(), "Tap To Start Shooting!");
}

bool CompetitionObj::IsPlayerHere() const {
	// The camera, not isStartShooting, is tested: it stays active after a game, so the stand
	// offers no tap behind the result panel.
	return shootingCamera->Object()->IsActive();
}

void CompetitionObj::OnInteract() {
	CalculateBetPrice();
	lesson.Teach("GotoCompetitionObj");
}

// Offers the usual bets. In the lesson, a player with less money than the highest of them is offered parts of what he has.
void CompetitionObj::CalculateBetPrice() {
	// This goes first because the bet panel's rules show the target and time set here.
	SetTargetPoint();
	const int money = PlayerDataManager::instance->playerData->Money();
	// The arguments are bet, least and most: normally 100, 50 and 250. In the lesson, a player
	// with 200 gets 80, 40 and 200. After the lesson the usual bets are offered whatever he has,
	// and the money is compared with the bet when he presses start.
	if (lesson.IsDone() || money >= usualBets[2])
		ShootingAreaUI::instance->SetShootingBetPanel(this, usualBets[1], usualBets[0], usualBets[2]);
	else
		ShootingAreaUI::instance->SetShootingBetPanel(this, RoundHalfToEven(float(money) * 0.4f), RoundHalfToEven(float(money) * 0.2f), money);
}

// ---- a game

void CompetitionObj::StartCompetition(int shootingGunIndex) {
	// A second start during a game would add another target and replace the running timer.
	if (isStartShooting)
		return;
	gun = ShootingAreaManager::instance->shootingGun.at(std::size_t(shootingGunIndex));
	hands->FindBelow<Model>()->HoldOnJoint("item", gun->Find<Model>()->model.name);
	Controlsmanager::instance->ActivateControls(false);
	UIController::instance->EnableFPSPanel(false);
	UIController::instance->EnableCashContainer(true);
	// Must come before ShootingTouchpad is enabled: it takes its starting angles from this
	// rotation and then overwrites the rotation in every frame.
	shootingCamera->Object()->SetLocalRotation({});
	shootingCamera->Object()->Activate();
	ShootingAreaUI::instance->EnableShootingUI(true);
	StartShooting();
}

void CompetitionObj::SetTargetPoint() {
	const auto points = float(ShootingAreaManager::instance->GetPlayerPoint());
	// With 200 points the target is 30 + 60 = 90, and the time below is 30 + 20 = 50 seconds. The
	// cap is applied before the conversion to int, so a huge total can't overflow it.
	targetShootingPoint = int(std::clamp(float(RoundHalfToEven(std::min(leastTarget + 0.3f * points, float(mostTarget)))), float(leastTarget), float(mostTarget)));
	totalChallengeTime = currentChallengeTime = std::clamp(leastSeconds + 0.1f * points, float(leastSeconds), float(mostSeconds));
	currentChallengeShootingPoint = 0;
	ShootingAreaUI::instance->UpdateShotTargetTxt(0, targetShootingPoint);
	ShootingAreaUI::instance->UpdateShootingTimerUI(currentChallengeTime);
}

// Starts targets and clock. In the lesson, the clock waits for the first shot.
void CompetitionObj::StartShooting() {
	// Set before the timer starts, because the timer's loop runs only while this is true.
	isStartShooting = true;
	ShootingAreaManager::instance->PlaySound(startSound);
	if (lesson.IsDone())
		timer = ShootingTimerRoutine();
	SpawnTargetDot();
}

void CompetitionObj::StopShooting() {
	isStartShooting = false;
	timer.Stop();
	// The list is emptied before the dots are destroyed, so it never holds a destroyed one.
	for (const Ref<TargetDot>& dot : std::exchange(targetObjs, {}))
		Destroy(dot->Object());
	// With every rail free, the first spawn of the next game can't be turned down.
	for (PathGroup& path : targetPaths)
		path.isOccupied = false;
	UIController::instance->DisplayQuest();
	IfThere(GameTutorialManager::instance)->SetSubTaskToComplete(lesson.area, lesson.task, false); // false: don't begin the next lesson yet
}

// Counts the seconds down, and hides the instruction of another lesson until the game is over.
Routine CompetitionObj::ShootingTimerRoutine() {
	UIController::instance->RemoveQuestInstruction(false);
	// A time of 30 shows 29 after the first second, ticks at 5, 4, 3, 2 and 1, and fails at 0. A
	// fraction costs a whole second more: 35.5 ends at -0.5, after 36 steps.
	while (isStartShooting && currentChallengeTime > 0) {
		Await(Seconds(1));
		currentChallengeTime--;
		ShootingAreaUI::instance->UpdateShootingTimerUI(currentChallengeTime);
		if (currentChallengeTime <= 0)
			ChallengeFailed();
		else if (currentChallengeTime <= lastSeconds)
			ShootingAreaManager::instance->PlaySound(tickSound);
	}
}

// ---- targets and shots

void CompetitionObj::SpawnTargetDot() {
	const int track = RandomInt(0, int(targetPaths.size()));
	PathGroup& path = targetPaths.at(std::size_t(track));
	// No other rail is tried, so callers must free a hit target's rail first.
	if (path.isOccupied)
		return;
	path.isOccupied = true;
	const Ref<TargetDot> dot = Spawn(targetDotSinglePrefab);
	dot->Init(path.waypoints, track);
	targetObjs.push_back(dot);
}

void CompetitionObj::OnFireBtnClick() {
	gun->OnFireGun();
	hands->FindBelow<ClipPlayer>()->PlayOnce("use", 0);
	GameManager::instance->LightVibration();

	Vec3 from, direction;
	// The shot follows the crosshair on the screen, not the gun model in the hands.
	shootingCamera->ScreenRay(ShootingAreaUI::instance->Crosshair(), from, direction);
	const RayHit hit = CastRay(from, direction, reach);
	const Ref<TargetDot> dot = hit ? hit.object->Find<TargetDot>() : none;
	// Striking the dot's object isn't enough: the point must also lie within the radius around its
	// position. Anything else, even another object, counts as a miss.
	if (const float distance = dot ? Distance(hit.point, dot->Object()->Position()) : 0; dot && distance <= dot->radius)
		Hit(dot, distance);
	else
		ShootingAreaManager::instance->PlaySound(missSound);

	// The lesson's first shot starts the clock that StartShooting held back, unless the game is no
	// longer running.
	if (!lesson.IsDone("FireBtn")) {
		lesson.Teach("FireBtn");
		if (isStartShooting)
			timer = ShootingTimerRoutine();
	}
}

int CompetitionObj::CalculatePoints(float distance) const {
	return distance <= centerThreshold ? 10 : distance <= outerThreshold ? 7 : 3;
}

void CompetitionObj::Hit(Ref<TargetDot> dot, float distance) {
	const int points = CalculatePoints(distance);
	// The rail is freed before the next spawn. Otherwise SpawnTargetDot could pick this rail and
	// return, leaving the game without a target.
	targetPaths.at(std::size_t(dot->currentPathIndex)).isOccupied = false;
	// Once out of the list, the hit dot is no longer among those that StopShooting destroys.
	std::erase(targetObjs, dot);
	dot->OnFireHit(points);
	ShootingAreaManager::instance->PlaySound(hitSound, points == 10 ? 1.12f : points == 7 ? 1 : 0.9f);
	ShootingAreaUI::instance->ShowHit();
	currentChallengeShootingPoint += points;
	ShootingAreaUI::instance->UpdateShotTargetTxt(currentChallengeShootingPoint, targetShootingPoint);
	// The score may pass the target: 27 + 10 = 37 wins a game for 30.
	if (currentChallengeShootingPoint >= targetShootingPoint)
		ChallengeComplete();
	else
		SpawnTargetDot();
}

// ---- end of a game

void CompetitionObj::ChallengeComplete() {
	// Stopping the timer first keeps a loss from following the win.
	StopShooting();
	ShootingAreaUI::instance->EnableShootingUI(false);
	ShootingAreaUI::instance->SetChallengeWinPanel();
}

void CompetitionObj::ChallengeFailed() {
	ShootingAreaManager::instance->PlaySound(overSound);
	StopShooting();
	ShootingAreaUI::instance->EnableShootingUI(false);
	ShootingAreaUI::instance->SetChallengeLossPanel();
}

// Undoes what StartCompetition switched. It also runs when the player cancels the bet before any
// game, when the camera is still inactive.
void CompetitionObj::OnLeaveBtnClick() {
	ShootingAreaUI::instance->EnableShootingUI(false);
	shootingCamera->Object()->Deactivate();
	Controlsmanager::instance->ActivateControls(true);
	UIController::instance->EnableFPSPanel(true);
	// EnableShootingUI(false) shows the points in any case; this hides them again if the player is
	// off the deck.
	ShootingAreaUI::instance->ShowPlayerPoint(ShootingAreaManager::instance->isTriggerWithShootingArea);
}
