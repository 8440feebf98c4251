#pragma once
#include "engine/core/Behaviour.h"
#include "engine/core/Tween.h"
#include "engine/ui/Widgets.h"
#include "game/player/interaction/InteractableObjects.h"
#include "game/staff/Departments.h"
#include "game/staff/EmployeeSavableData.h"
#include "game/staff/Reservations.h"

#include <map>

class Animator;
class NavAgent;

// What every hired worker shares, whatever the trade: the hire and its workplace, the ways between work, rest and the road,
// the wait for a lesson or a locked workplace, the duty clock, and letting go of everything.
//
// A trade overrides LookForWork and Serve, RegisterWithWorkManager and UnRegisterWithWorkManager. What it takes for its work
// goes into `reserved`. Work that leads about is one routine: LookForWork reserves what it needs and calls BeginJob, and Job tells it from
// the first step to the last: see Gunsmith. Other work starts with ChangeEmployeeState(Serving) and ends with GoToWork().
class Employee : public Behaviour, public InteractableObjects {
public:
	std::string FIELD(employeeName);
	int FIELD(employeeId) = 0;
	Ref<SceneObject> FIELD(timerCanvas);        // over its head
	Ref<Label> FIELD(remaningutyTimeText);
	std::string FIELD(tutorialCompletionAreaId); // it begins after this lesson,
	std::string FIELD(waitingText) = "The {0} starts working after tutorial"; // of which the player reads

	Ref<Animator> anim;
	Ref<NavAgent> agent;
	Employeestate employeestate = Employeestate::MovingToWorkPlace;
	int departmentId = 0;
	Ref<SceneObject> workPoint, restPoint, leavePoint;
	float servingTime = 0, managerCommunicationDelay = 0; // of its kind
	float servingTimer = 0, managerCommunicationDelayTimer = 0;
	Shared<EmployeeSavableData> savableData; // the save file's own record
	Shared<DepartmentsWorkPlace> deptWorkPlaceRefs;
	bool isPermanent = false;
	bool isHiredForSession = false; // not saved
	float workPlaceUnlockTimer = 3, tutorialCheckTimer = 3;
	Reservations reserved; // `reserved.owner` is its own number; many workers share an employeeId

	void OnEveryFrame() override; // a trade that needs its own begins with this one

	void OnHoverItems() override; // who it is, and what it waits for
	void OnInteract() override {}
	void TurnOffOutline() override;

	// Hired, found again in the save file, or moved to another workplace.
	virtual void OnSpawn(Shared<EmployeeSavableData> data, Shared<DepartmentsWorkPlace> workPlace, float servingTime, float managerCommunicationDelay);
	virtual void SetPosition(); // at the point that fits its state
	void SkipTheWay();          // whoever worked here before a restart doesn't come from the road again
	virtual void RegisterWithWorkManager() {}
	virtual void UnRegisterWithWorkManager() {}
	virtual void ResetServingCustomer() {}
	virtual void UpdateServingCustomer(Ref<SceneObject>) {}
	virtual void OnEndDuty();
	virtual void OnDutyEnded() {}
	virtual bool CanFire(bool) { return true; } // the flag: may it tell the player why not
	virtual int GetAgentId(int index) const;

	void EnableAgent();
	void DisableAgent();
	void SetWorkerToIdle();
	void SetWorkerToWalking();
	void SetWorkerToWorking();
	void ChangeEmployeeState(Employeestate state) { employeestate = state; }
	void GoToWork();
	void GoToRest();
	void WorkPlaceIsLocked();
	void WaitingForTutorialComplete();
	void OnHireForSession();
	void DisableTimerCanvas();
	void MakeEmployeeNonPermanenet();
	bool IsOutOfReach(Ref<SceneObject> thing) const; // it didn't get there a while ago
	bool IsOnDuty() const { return employeestate != Employeestate::Leaving && employeestate != Employeestate::WaitingForTutorial; }

protected:
	std::string missing; // "needs an egg crate": why it has no work, shown to the player who looks at it

	virtual void LookForWork() {} // at its workplace, every managerCommunicationDelay seconds
	virtual void Serve();         // every frame while it is Serving
	virtual void OnStuck();       // it gets no nearer to where it walks, and no other way helped

	// A job ends by itself, with the duty, and when it gets stuck. In any case it then puts down what it carries, lets go of what was reserved, and goes back to its workplace.
	void BeginJob();
	void EndJob();
	virtual Routine Job();
	virtual void OnJobEnd() {} // puts it down
	Routine GoTo(Ref<SceneObject> stand, float distance = 0.3f); // and stand as it does

	void Animate(int animationState);
	void WalkTo(Vec3 point); // call it every frame or once; it watches its own progress
	void WalkTo(Ref<SceneObject> point);
	bool WalkUpTo(Vec3 point, float distance); // true: it is that near, and stands
	bool ComeNear(Vec3 point, float distance); // also where something stands on the last steps: as near as it gets
	void Stop();
	bool IsAt(Ref<SceneObject> point) const;
	bool IsNear(Vec3 point, float distance) const; // on the same floor, whatever the height
	void TurnTowards(Vec3 point); // a little every frame

	void GiveUpOn(Ref<SceneObject> thing); // leaves alone for a while what it couldn't get to

private:
	void StandAt(Ref<SceneObject> point); // at once
	void Step();
	void WaitForWorkPlace();
	void WaitForLesson();
	void BeginAfterLesson();
	bool HasArrived(Ref<SceneObject> point); // and stands there from then on
	bool IsAsNearAsItGets(Vec3 point) const;
	void WatchProgress();
	void RunDutyClock();
	void SettleAt(Ref<SceneObject> point);

	std::map<Ref<SceneObject>, double> outOfReach; // until when
	Routine job;
	bool hasJob = false;
	Vec3 goal;
	bool isWalking = false;
	Tween settling;
	float nearest = 0, secondsWithoutProgress = 0;
};
