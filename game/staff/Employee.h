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

// A hired worker, without what is special to a trade. Handles the workplace, the ways between work, rest and the road, the wait for a
// lesson or a locked workplace, the duty clock, and the release of all that the worker has reserved.
//
// A trade overrides LookForWork and Serve, RegisterWithWorkManager and UnRegisterWithWorkManager, and adds all that it takes to `reserved`.
// Work at several places is one routine, as in Gunsmith: LookForWork reserves what it needs and calls BeginJob, which runs Job from the
// first step to the last. Other work starts with ChangeEmployeeState(Serving) and ends with GoToWork().
class Employee : public Behaviour, public InteractableObjects {
public:
	std::string FIELD(employeeName);
	int FIELD(employeeId) = 0;
	Ref<SceneObject> FIELD(timerCanvas);        // over the worker's head, with the duty time that is left
	Ref<Label> FIELD(remaningutyTimeText);
	std::string FIELD(tutorialCompletionAreaId); // the worker begins after this lesson; "": at once
	std::string FIELD(waitingText) = "The {0} starts working after tutorial"; // the hint until then

	Ref<Animator> anim;
	Ref<NavAgent> agent;
	Employeestate employeestate = Employeestate::MovingToWorkPlace;
	int departmentId = 0;
	Ref<SceneObject> workPoint, restPoint, leavePoint;
	float servingTime = 0, managerCommunicationDelay = 0; // seconds, from the EmployeeData of this kind
	float servingTimer = 0, managerCommunicationDelayTimer = 0;
	Shared<EmployeeSavableData> savableData; // the save file's own record
	Shared<DepartmentsWorkPlace> deptWorkPlaceRefs;
	bool isPermanent = false;
	bool isHiredForSession = false; // not saved
	float workPlaceUnlockTimer = 3, tutorialCheckTimer = 3;
	Reservations reserved; // `reserved.owner` is unique to this worker, unlike employeeId

	void OnEveryFrame() override; // an override calls this one first

	void OnHoverItems() override; // shows the worker's name, and what it waits for
	void OnInteract() override {}
	void TurnOffOutline() override;

	// Called when the worker is hired, found in the save file, or moved to another workplace.
	virtual void OnSpawn(Shared<EmployeeSavableData> data, Shared<DepartmentsWorkPlace> workPlace, float servingTime, float managerCommunicationDelay);
	virtual void SetPosition(); // puts the worker at the point that fits its state
	void ArriveAtOnce();        // after a restart: puts the worker at its place, so that it doesn't come from the road again
	virtual void RegisterWithWorkManager() {}
	virtual void UnRegisterWithWorkManager() {}
	virtual void ResetServingCustomer() {}
	virtual void UpdateServingCustomer(Ref<SceneObject>) {}
	virtual void OnEndDuty();
	virtual void OnDutyEnded() {}
	virtual bool CanFire(bool) { return true; } // the flag: whether to tell the player why not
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
	bool IsOutOfReach(Ref<SceneObject> thing) const; // the worker couldn't get there a short while ago
	bool IsOnDuty() const { return employeestate != Employeestate::Leaving && employeestate != Employeestate::WaitingForTutorial; }

protected:
	std::string missing; // why the worker has no work, such as "needs an egg crate"; shown to the player who looks at it

	virtual void LookForWork() {} // called every managerCommunicationDelay seconds while the worker waits at the workplace
	void LookForWorkIfDue();      // call it in each frame in which the worker may find work
	virtual void Serve();         // called in every frame while the worker is Serving
	virtual void OnStuck();       // called when a worker who is Serving gets no closer to the goal; ends the job

	// EndJob is called when Job returns, the duty ends, or the worker is stuck. It releases `reserved`, and sends the worker back to work.
	void BeginJob();
	void EndJob();
	virtual Routine Job();
	virtual void OnJobEnd() {} // called by EndJob, such as to put down what the worker carries
	Routine GoTo(Ref<SceneObject> stand, float distance = 0.3f); // walks there, and turns as `stand` faces

	void Animate(int animationState);
	void WalkTo(Vec3 point); // call it once or in every frame; calls OnStuck if the worker gets no closer
	void WalkTo(Ref<SceneObject> point);
	bool WalkUpTo(Vec3 point, float distance); // call it in every frame; true: the worker has stopped there
	bool WalkAsNearAsPossible(Vec3 point, float distance); // like WalkUpTo, but also true if something blocks the last steps
	void Stop();
	void SettleAt(Ref<SceneObject> point); // turns the worker as the point faces, and moves it the last centimetres
	bool IsAt(Ref<SceneObject> point) const;
	bool IsNear(Vec3 point, float distance) const; // measured on the ground; false on another floor
	void TurnTowards(Vec3 point); // turns a little; call it in every frame

	void GiveUpOn(Ref<SceneObject> thing); // the worker can't get to it; IsOutOfReach is true for a while

private:
	void StandAt(Ref<SceneObject> point); // puts the worker there at once
	void Step();
	void WaitForWorkPlace();
	void WaitForLesson();
	void BeginAfterLesson();
	bool HasArrived(Ref<SceneObject> point); // if so, the worker stops and turns as the point faces
	bool IsAsNearAsPossible(Vec3 point) const;
	void WatchProgress();
	void JumpToGoal();
	void RunDutyClock();

	std::map<Ref<SceneObject>, double> outOfReach; // what the worker couldn't get to, with the time of the next try
	Routine job;
	bool hasJob = false;
	Vec3 goal;
	bool isWalking = false;
	Tween settling;
	float nearest = 0, secondsWithoutProgress = 0;
};
