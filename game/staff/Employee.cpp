#include "game/staff/Employee.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/Navigation.h"
#include "engine/render/Animator.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/app/Report.h"
#include "game/staff/DutyTime.h"
#include "game/staff/EmployeeManager.h"
#include "game/ui/UIController.h"

#include <cmath>
#include <limits>

REGISTER(Employee)

static constexpr float arrivalDistance = 0.2f; // metres
static constexpr float checkInterval = 3; // seconds between two looks at an unfinished lesson or a locked workplace
static constexpr float settlingTime = 0.2f; // seconds to turn and step exactly onto a point
static constexpr float turningRate = 8;
static constexpr float storey = 2; // metres; a place that lies higher or lower is on another floor
static constexpr float secondsUntilNextTry = 120;
static constexpr float lastSteps = 1.5f;          // metres from the goal; a worker who is blocked there has come near enough
static constexpr float leastProgress = 0.1f;      // metres; a worker who gets this much closer to the goal makes progress
static constexpr float secondsUntilSqueezing = 3; // without progress; then the worker squeezes past others
static constexpr float secondsAtPathEnd = 1;      // without progress, if the path ends before the goal; then the worker gives up
static constexpr float secondsUntilStuck = 8;     // without progress on any path; then the worker gives up

// Returns whether the timer has run out, and starts it again if so.
static bool IsDue(float& timer, float interval) {
	timer -= FrameTime();
	if (timer > 0)
		return false;
	timer = interval;
	return true;
}

// ---- hiring

void Employee::OnSpawn(Shared<EmployeeSavableData> data, Shared<DepartmentsWorkPlace> workPlace, float servingTime, float managerCommunicationDelay) {
	const bool isNew = !deptWorkPlaceRefs; // a worker who moves to another workplace walks there from where it is
	if (!tutorialCompletionAreaId.empty() && !GameTutorialManager::instance->IsAreaTutorialComplete(tutorialCompletionAreaId))
		data->employeeState = int(Employeestate::WaitingForTutorial);

	workPlace->isOccupied = true;
	workPoint = workPlace->workPoint;
	restPoint = workPlace->restPoint;
	leavePoint = workPlace->leavingPoint;
	savableData = data;
	deptWorkPlaceRefs = workPlace;
	this->servingTime = servingTimer = servingTime;
	this->managerCommunicationDelay = managerCommunicationDelayTimer = managerCommunicationDelay;
	isPermanent = data->isPermanent;
	departmentId = data->departmentID;
	employeestate = Employeestate(data->employeeState);
	anim = Object()->FindBelow<Animator>();
	agent = Find<NavAgent>();
	DisableTimerCanvas();

	if (isNew) {
		DisableAgent();
		if (workPlace->spawnPoint)
			Object()->SetPosition(workPlace->spawnPoint->Position());
		SetPosition();
	}
	RegisterWithWorkManager();
	SetWorkerToWalking();
}

void Employee::SetPosition() {
	Ref<SceneObject> place;
	switch (employeestate) {
	case Employeestate::MovingToWorkPlace:
	case Employeestate::MovingToRestingPlace:
	case Employeestate::WaitingForTutorial: place = deptWorkPlaceRefs->spawnPoint; break;
	case Employeestate::Waiting:
	case Employeestate::Serving: place = workPoint; break;
	case Employeestate::Rest: place = restPoint; break;
	case Employeestate::Leaving: place = leavePoint; break;
	default: break;
	}
	StandAt(place);
}

void Employee::ArriveAtOnce() {
	if (employeestate == Employeestate::WaitingForTutorial)
		BeginAfterLesson();
	const bool waits = employeestate == Employeestate::WaitingForWorkPlaceToUnlock || employeestate == Employeestate::WaitingForTutorial;
	if (!waits && employeestate != Employeestate::MovingToWorkPlace)
		return;
	Stop();
	StandAt(waits ? restPoint : workPoint);
	SetWorkerToIdle();
}

void Employee::StandAt(Ref<SceneObject> point) {
	if (!point)
		return;
	settling.Stop();
	Object()->SetPosition(point->Position());
	Object()->SetRotation(point->Rotation());
}

// ---- the working day

void Employee::OnEveryFrame() {
	if (!deptWorkPlaceRefs)
		return;
	Step();
	WatchProgress();
	const bool isAtWork = employeestate == Employeestate::Waiting || employeestate == Employeestate::Serving || employeestate == Employeestate::Rest;
	if (isAtWork && !isPermanent && !isHiredForSession && CanFire(false))
		RunDutyClock();
}

void Employee::LookForWorkIfDue() {
	if (IsDue(managerCommunicationDelayTimer, managerCommunicationDelay))
		LookForWork();
}

void Employee::Step() {
	switch (employeestate) {
	case Employeestate::MovingToWorkPlace:
		WalkTo(workPoint);
		if (HasArrived(workPoint))
			employeestate = Employeestate::Waiting;
		break;
	case Employeestate::Waiting:
		LookForWorkIfDue();
		break;
	case Employeestate::Serving: Serve(); break;
	case Employeestate::MovingToRestingPlace:
		WalkTo(restPoint);
		if (HasArrived(restPoint))
			employeestate = Employeestate::Rest;
		break;
	case Employeestate::WaitingForWorkPlaceToUnlock: WaitForWorkPlace(); break;
	case Employeestate::WaitingForTutorial: WaitForLesson(); break;
	case Employeestate::Leaving:
		timerCanvas->Deactivate();
		WalkTo(leavePoint);
		if (IsAt(leavePoint))
			Destroy(Object());
		break;
	default: break;
	}
}

void Employee::GoToWork() {
	employeestate = Employeestate::MovingToWorkPlace;
	SetWorkerToWalking();
}

void Employee::GoToRest() {
	employeestate = Employeestate::MovingToRestingPlace;
	SetWorkerToWalking();
}

void Employee::WaitForWorkPlace() {
	WorkPlaceIsLocked();
	if (!IsDue(workPlaceUnlockTimer, checkInterval))
		return;
	const Ref<EmployeeManager> staff = EmployeeManager::instance;
	if (staff->IsWorkplaceUnlocked(departmentId, savableData->workPointIndex) || staff->isWorkPlaceFreeAndUnlockYet(departmentId, this))
		GoToWork();
}

void Employee::WaitForLesson() {
	WaitingForTutorialComplete();
	if (IsDue(tutorialCheckTimer, checkInterval))
		BeginAfterLesson();
}

void Employee::BeginAfterLesson() {
	if (!GameTutorialManager::instance->IsAreaTutorialComplete(tutorialCompletionAreaId))
		return;
	if (EmployeeManager::instance->IsWorkplaceUnlocked(departmentId, savableData->workPointIndex))
		GoToWork();
	else
		employeestate = Employeestate::WaitingForWorkPlaceToUnlock;
}

void Employee::WorkPlaceIsLocked() {
	if (!IsAt(restPoint)) {
		SetWorkerToWalking();
		WalkTo(restPoint);
	} else if (isWalking) {
		HasArrived(restPoint);
	}
}

void Employee::WaitingForTutorialComplete() { WorkPlaceIsLocked(); }

// ---- a job

void Employee::BeginJob() {
	employeestate = Employeestate::Serving;
	hasJob = true;
	job = Job();
}

Routine Employee::Job() { co_return; }

void Employee::Serve() {
	if (!job.IsRunning())
		EndJob();
}

void Employee::EndJob() {
	if (!std::exchange(hasJob, false))
		return;
	StopRoutines(); // stops the job, and the routines that the job waits for
	OnJobEnd();
	reserved.ReleaseAll();
	if (employeestate == Employeestate::Serving)
		GoToWork();
}

Routine Employee::GoTo(Ref<SceneObject> stand, float distance) {
	while (stand && !WalkAsNearAsPossible(stand->Position(), distance))
		Await(NextFrame());
	if (stand)
		SettleAt(stand);
}

// ---- duty

void Employee::RunDutyClock() {
	savableData->remDutyTime -= FrameTime();
	if (savableData->remDutyTime > 0) {
		timerCanvas->Activate();
		remaningutyTimeText->Show(DutyTime(savableData->remDutyTime));
		return;
	}
	OnEndDuty();
	Report(Format("EmpLeav_{0}_{1}", savableData->employeeType, savableData->employeeId));
}

// Frees the workplace at once, and sends the worker home.
void Employee::OnEndDuty() {
	if (employeestate == Employeestate::Leaving)
		return;
	const Ref<EmployeeManager> staff = EmployeeManager::instance;
	deptWorkPlaceRefs->isOccupied = false;
	staff->OnRemoveEmployee(Object());
	staff->OnRemoveEmployeeData(savableData);
	EndJob();
	OnDutyEnded();
	reserved.ReleaseAll();
	employeestate = Employeestate::Leaving;
	SetWorkerToWalking();
	UnRegisterWithWorkManager();
	if (staff->CanDisplayIAPPermotionPanel(departmentId))
		staff->onWorthOffering.Raise(departmentId);
}

void Employee::OnHireForSession() {
	isHiredForSession = true;
	if (savableData)
		savableData->remDutyTime = 0;
	DisableTimerCanvas();
}

void Employee::MakeEmployeeNonPermanenet() {
	isPermanent = false;
	savableData->remDutyTime = 0;
}

void Employee::DisableTimerCanvas() {
	if (isPermanent || isHiredForSession)
		timerCanvas->Deactivate();
}

// ---- walking

void Employee::WalkTo(Ref<SceneObject> point) { WalkTo(point->Position()); }

void Employee::WalkTo(Vec3 point) {
	if (!isWalking || Distance(point, goal) > arrivalDistance) {
		isWalking = true;
		settling.Stop();
		goal = point;
		nearest = std::numeric_limits<float>::max();
		secondsWithoutProgress = 0;
		agent->avoidsOthers = true;
	}
	EnableAgent();
	if (agent->IsOnMesh())
		agent->GoTo(point);
}

bool Employee::WalkUpTo(Vec3 point, float distance) {
	WalkTo(point);
	if (!IsNear(point, distance))
		return false;
	Stop();
	return true;
}

bool Employee::WalkAsNearAsPossible(Vec3 point, float distance) {
	if (WalkUpTo(point, distance))
		return true;
	if (!IsAsNearAsPossible(point))
		return false;
	Stop();
	return true;
}

// Returns whether the worker gets no closer and is only a few steps away: something may stand at the point itself.
bool Employee::IsAsNearAsPossible(Vec3 point) const {
	const bool isWayOver = isWalking && (agent->HasArrived() || agent->IsPathPartial()) && secondsWithoutProgress > secondsAtPathEnd / 2;
	return isWayOver && IsNear(point, lastSteps);
}

// Stops the worker, who then stays exactly there, also beside walkable ground. Others walk around it.
void Employee::Stop() {
	isWalking = false;
	agent->Forget();
	agent->isLed = true;
	agent->Enable();
}

bool Employee::HasArrived(Ref<SceneObject> point) {
	if (!IsAt(point) && !IsAsNearAsPossible(point->Position()))
		return false;
	Stop();
	SetWorkerToIdle();
	SettleAt(point);
	return true;
}

// Turns the worker the way the point faces. If the worker stands at the point, also moves it the last few centimetres.
void Employee::SettleAt(Ref<SceneObject> point) {
	settling = BringTo(Object(), {IsAt(point) ? point->Position() : Object()->Position(), point->Rotation()}, settlingTime);
}

// Checks whether a walking worker gets closer to the goal. If not, it first squeezes past the others, and then gives up.
void Employee::WatchProgress() {
	if (!isWalking)
		return;
	const float left = agent->HasDestination() ? agent->RemainingDistance() : Distance(Object()->Position(), goal);
	if (left < nearest - leastProgress) {
		nearest = left;
		secondsWithoutProgress = 0;
		return;
	}
	const float limit = agent->IsPathPartial() ? secondsAtPathEnd : secondsUntilStuck; // partial: the path ends before the goal
	const float before = std::exchange(secondsWithoutProgress, secondsWithoutProgress + FrameTime());
	if (before < secondsUntilSqueezing && secondsWithoutProgress >= secondsUntilSqueezing) {
		agent->avoidsOthers = false;
		agent->Forget();
	} else if (secondsWithoutProgress >= limit) {
		isWalking = false;
		employeestate == Employeestate::Serving ? OnStuck() : JumpToGoal();
	}
}

void Employee::OnStuck() { EndJob(); }

// Puts a worker without work at its goal, so that no box in a doorway keeps it from its workplace, or from leaving.
void Employee::JumpToGoal() {
	LogInfo(Format("{0} found no way to {1}, {2}, and was put there", Title(), goal.x, goal.z));
	Object()->SetPosition(goal);
}

bool Employee::IsAt(Ref<SceneObject> point) const { return IsNear(point->Position(), arrivalDistance); }

bool Employee::IsNear(Vec3 point, float distance) const {
	const Vec3 way = point - Object()->Position();
	return std::hypot(way.x, way.z) <= distance && std::abs(way.y) < storey;
}

void Employee::TurnTowards(Vec3 point) {
	const Vec3 way = point - Object()->Position();
	if (std::hypot(way.x, way.z) > arrivalDistance)
		Object()->SetRotation(Slerp(Object()->Rotation(), Quat::Facing({way.x, 0, way.z}), turningRate * FrameTime()));
}

void Employee::GiveUpOn(Ref<SceneObject> thing) {
	if (!thing)
		return;
	LogInfo(Format("{0} doesn't get to {1}", Title(), thing->name));
	std::erase_if(outOfReach, [](const auto& other) { return other.second < GameTime(); });
	outOfReach[thing] = GameTime() + secondsUntilNextTry;
}

bool Employee::IsOutOfReach(Ref<SceneObject> thing) const {
	const auto found = outOfReach.find(thing);
	return found != outOfReach.end() && found->second > GameTime();
}

void Employee::EnableAgent() {
	agent->isLed = false;
	agent->Enable();
}
void Employee::DisableAgent() { agent->Disable(); }
void Employee::Animate(int animationState) { IfThere(anim)->Set("AnimationState", float(animationState)); }
void Employee::SetWorkerToIdle() { Animate(0); }
void Employee::SetWorkerToWalking() { Animate(1); }
void Employee::SetWorkerToWorking() { Animate(2); }

int Employee::GetAgentId(int index) const {
	if (index >= 0 && index < int(NavKindNames().size()))
		return index;
	LogError("Invalid Agent Index!");
	return -1;
}

// ---- hints

void Employee::OnHoverItems() {
	const bool lacksWork = employeestate == Employeestate::Waiting && !missing.empty();
	if (employeestate == Employeestate::WaitingForTutorial)
		UIController::instance->ShowHoverInstructionPanel(employeeName, Format(waitingText, employeeName));
	else if (employeestate == Employeestate::WaitingForWorkPlaceToUnlock)
		Warn(Format("{0} waits: the workplace is still locked", employeeName));
	else
		Hint(lacksWork ? Format("{0} {1}", employeeName, missing) : employeeName);
}

void Employee::TurnOffOutline() { UIController::instance->CloseHoverInstructionPanel(); }
