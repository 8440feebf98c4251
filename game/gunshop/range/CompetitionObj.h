#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

class Camera;
class ShootingGun;
class TargetDot;

// A rail on which one target runs.
struct PathGroup {
	std::vector<Ref<SceneObject>> FIELD(waypoints);
	bool isOccupied = false;
};

// The stand at which the player bets and shoots against the clock.
class CompetitionObj : public Behaviour, public InteractableObjects {
public:
	Ref<Camera> FIELD(shootingCamera); // where the player shoots from; inactive between games
	Ref<SceneObject> FIELD(hands);     // the player's hands with the gun, in front of the camera
	float FIELD(centerThreshold) = 1;  // metres from the middle; a hit up to here gives 10 points
	float FIELD(outerThreshold) = 3;   // metres from the middle; a hit up to here gives 7 points, and one farther out 3
	Ref<TargetDot> FIELD(targetDotSinglePrefab);
	std::vector<PathGroup> FIELD(targetPaths);
	SoundName FIELD(startSound){"range_go"};
	SoundName FIELD(hitSound){"target_hit"};
	SoundName FIELD(missSound){"target_miss"};
	SoundName FIELD(tickSound){"range_tick"}; // played in each of the last seconds
	SoundName FIELD(overSound){"range_over"};

	std::vector<Ref<TargetDot>> targetObjs;
	bool isStartShooting = false;
	int targetShootingPoint = 0, currentChallengeShootingPoint = 0;
	float totalChallengeTime = 0, currentChallengeTime = 0;

	void OnHoverItems() override;
	void OnInteract() override;

	void CalculateBetPrice(); // opens the panel on which the player bets on the next game
	void StartCompetition(int shootingGunIndex);
	void OnFireBtnClick();
	int CalculatePoints(float distance) const;
	void OnLeaveBtnClick();

private:
	bool IsPlayerHere() const;
	void SetTargetPoint();
	void StartShooting();
	void StopShooting();
	void SpawnTargetDot();
	void Hit(Ref<TargetDot> dot, float distance);
	void ChallengeComplete();
	void ChallengeFailed();
	Routine ShootingTimerRoutine();

	Ref<ShootingGun> gun;
	Pose cameraDefaultPos;
	Routine timer;
};
