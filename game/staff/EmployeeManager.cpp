/*
 * Keeps the workers of all departments: builds the list of workplaces from the scene, brings
 * workers back from the save file, hires new ones, and answers who works where. A worker is a
 * scene object in `spawnedEmployees` plus a record in `saveData`, and its workplace is known by
 * two numbers, department and index. Both hiring and restoring end in Place, which spawns the
 * object and hands it the record. OnCreated has to run before InitializeEmployeeData, because
 * saved workers are matched to workplaces by index. ShowStands brings the locks and hiring stands
 * up to date after such changes.
 */
#include "game/staff/EmployeeManager.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/render/Model.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/save/Saved.h"
#include "game/staff/Employee.h"
#include "game/staff/EmployeeRV.h"
#include "game/staff/Workplace.h"
#include "game/staff/ui/EmployeesUIManager.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(EmployeeData)
REGISTER(DepartmentsWorkPlace)
REGISTER(Departments)
REGISTER(EmployeeManager)

static constexpr int permanentEmployee = 2; // index of the kind that is hired for good, unless the department offers only one kind

// A department with one kind gives 0, one with three kinds gives 2. The result is an index in
// avlEmployees and is also stored as employeeId in the save record.
static int PermanentIndex(const Departments& department) {
	return department.avlEmployees.size() == 1 ? 0 : permanentEmployee;
}

// Gives the worker at every other workplace a second face, if there is one: a model of the same name with a B. The first worker of each
// department looks like the card on which he is offered, and all keep their faces over a restart.
static void ChooseFace(Ref<SceneObject> person, int workPlaceIndex) {
	// The choice depends on the index alone, and the stand and the hired worker both pass the
	// index of their workplace. So workplaces 0 and 2 keep the model as it is, while 1 and 3 get
	// the B model if it exists.
	const Ref<Model> model = person->Find<Model>();
	const std::string other = model ? model->model.name + "B" : "";
	if (workPlaceIndex % 2 == 1 && ModelName::Exists(other))
		model->Show(other);
}

// The position in `departments` serves as deptId everywhere here, and the order of the children in
// a group sets the workplace index. Both numbers are written to the save file, so reordering
// either would send saved workers to other places.
void EmployeeManager::OnCreated() {
	instance = this;
	for (int i = 0; i < int(departments.size()); i++)
		if (const Ref<SceneObject> group = departments[std::size_t(i)]->workplaces)
			for (const Ref<SceneObject>& points : group->Children())
				AddWorkplace(points->Find<Workplace>(), i);
}

void EmployeeManager::AddWorkplace(Ref<Workplace> workplace, int deptId) {
	std::vector<Shared<DepartmentsWorkPlace>>& known = Department(deptId)->departmentsWorkPlaces;
	workplace->departmentId = deptId;
	// Taken before the push_back below, so the first workplace of a department gets 0 and the
	// index matches its position in `known`. ShowStands relies on that match.
	workplace->index = int(known.size());
	if (const Ref<EmployeeRV> stand = workplace->stand) {
		stand->deptIndex = deptId;
		stand->workPlaceIndex = workplace->index;
		ChooseFace(stand->Object(), workplace->index);
	}
	places.push_back(workplace);

	const Ref<SceneObject> points = workplace->Object();
	const Shared<DepartmentsWorkPlace> place = New<DepartmentsWorkPlace>();
	// The points are found by their order under the workplace: work, rest, spawn, leave. Changing
	// the order of these children in the scene changes where workers go.
	place->workPoint = points->Child(0);
	place->restPoint = points->Child(1);
	place->spawnPoint = points->Child(2);
	place->leavingPoint = points->Child(3);
	place->place = workplace->place;
	known.push_back(place);
}

// ---- saving

Routine EmployeeManager::InitializeEmployeeData() {
	// The order matters. The records must be loaded before RestoreEach walks through them, and
	// ShowStands sets isUnlocked before a worker is placed. ReturnToWork is subscribed only once
	// the saved workers have been spawned.
	LoadData();
	Await(NextFrame());
	ShowStands();
	Await(RestoreEach(saveData->savedEmployees, {this, &EmployeeManager::SpawnSavedEmployee}));
	GameController::instance->onTutorialInitialization.Subscribe({this, &EmployeeManager::ReturnToWork});
	GameController::instance->onProgress.Subscribe({this, &EmployeeManager::ShowStands});
}

// Puts workers from the save file at their places. Runs once it is known which lessons are done, since some workers wait for one.
void EmployeeManager::ReturnToWork() {
	// Find needs no check here, since Place adds an object to the list only if it has an Employee.
	for (const Ref<SceneObject>& worker : spawnedEmployees)
		worker->Find<Employee>()->ArriveAtOnce();
}

void EmployeeManager::LoadData() {
	saveData = Saved<EmplayeesSaveData>("EmployeesData", this);
}

// Returns the department of a worker from the save file, or -1. If the saved department has another type of worker now, it is the first
// one with this type.
int EmployeeManager::DepartmentOf(const EmployeeSavableData& data) const {
	// For example, a record says department 3, but 3 now has another type, while 1 and 5 have the
	// right one: the result is 1. The saved department wins if its type still fits, even when an
	// earlier one fits too.
	const auto hasTrade = [&](const Shared<Departments>& department) { return department && int(department->deptEmployeeType) == data.employeeType; };
	if (hasTrade(Department(data.departmentID)))
		return data.departmentID;
	const auto first = std::find_if(departments.begin(), departments.end(), hasTrade);
	return first == departments.end() ? -1 : int(first - departments.begin());
}

// Spawns a worker from the save file. If the department, kind or workplace doesn't exist, the record stays in the file.
void EmployeeManager::SpawnSavedEmployee(Shared<EmployeeSavableData> data) {
	const int deptId = DepartmentOf(*data);
	const Shared<Departments> department = Department(deptId);
	if (!department) {
		LogInfo("Invalid Department");
	} else if (!At(department->avlEmployees, data->employeeId)) {
		LogInfo("Invalid Employe ID");
	} else if (!At(department->departmentsWorkPlaces, data->workPointIndex)) {
		LogInfo("Invalid Work Place");
	} else {
		// The record is corrected only after all three checks have passed, so one that can't be
		// used stays as it was. employeeId and workPointIndex keep their numbers and are read as
		// indexes in the department that was found.
		data->departmentID = deptId;
		Place(department, data);
	}
}

// ---- hiring

void EmployeeManager::SpawnNewEmployee(int deptId, int employeeIndex, int workPlaceIndex, float dutyDays) {
	// Hires a worker for a limited time. The caller must pass an existing department, kind and
	// workplace, as nothing is checked here, and dutyDays is turned into seconds for the duty
	// clock.
	const Shared<Departments> department = Department(deptId);
	const Shared<EmployeeSavableData> data = New<EmployeeSavableData>();
	data->departmentID = deptId;
	data->employeeType = int(department->deptEmployeeType);
	data->employeeId = employeeIndex;
	data->workPointIndex = workPlaceIndex;
	data->employeeState = int(department->defaultState);
	data->remDutyTime = GameController::instance->SecondsOf(dutyDays);
	Hire(data);
}

void EmployeeManager::SpawnPermanentEmployee(int deptId) {
	const Shared<Departments> department = Department(deptId);
	if (!department) {
		LogInfo("Invalid dept");
		return;
	}
	// This may be a locked workplace or one held by a temporary worker. The next steps deal with
	// both cases: the temporary worker is dismissed, and a locked place makes the new worker wait.
	const int workPlace = GetWorkplaceIndexByDeptId(deptId);
	if (workPlace < 0) {
		Say("No More Workplace Available!");
		LogInfo("No available workplace for a permanent employee.");
		return;
	}
	promotedDepartments.insert(deptId); // or the player would be offered the worker that he is just getting
	FireNonPermanentEmployee(deptId, workPlace);

	const Shared<EmployeeSavableData> data = New<EmployeeSavableData>();
	data->departmentID = deptId;
	data->employeeType = int(department->deptEmployeeType);
	data->employeeId = PermanentIndex(*department);
	data->workPointIndex = workPlace;
	data->employeeState = int(IsWorkplaceUnlocked(deptId, workPlace) ? department->defaultState : Employeestate::WaitingForWorkPlaceToUnlock);
	// A permanent worker has no duty time to count down, so -1 stands in place of seconds,
	// together with isPermanent. ReassignData writes the same pair.
	data->remDutyTime = -1;
	data->isPermanent = true;
	Hire(data);
}

// Hires a new worker. In any department, this completes the lesson about hiring, if that is shown.
void EmployeeManager::Hire(Shared<EmployeeSavableData> data) {
	// The record joins the save data only after Place has succeeded, so a failed spawn leaves
	// nothing behind in the file. Restored workers go straight to Place instead, because their
	// record is already there and would be added twice.
	const Shared<Departments> department = Department(data->departmentID);
	const Ref<SceneObject> worker = Place(department, data);
	if (!worker)
		return;
	saveData->savedEmployees.push_back(data);
	IfThere(EmployeesUIManager::instance)->OnSpawnNewEmployee(At(department->avlEmployees, data->employeeId), worker);

	const Ref<GameTutorialManager> tutorial = GameTutorialManager::instance;
	if (tutorial && tutorial->GetActiveTutorialId() == "Cashier")
		tutorial->SetSubTaskToComplete("Cashier", "Hire_Cashier", true);
}

// The kind must exist, since it is used without a check; SpawnSavedEmployee tests for this first.
// Returns none if the prefab has no Employee, after destroying the object.
Ref<SceneObject> EmployeeManager::Place(Shared<Departments> department, Shared<EmployeeSavableData> data) {
	const Shared<EmployeeData> kind = At(department->avlEmployees, data->employeeId);
	const Ref<SceneObject> object = Spawn(kind->emplyeePrefab, Object());
	object->Activate();
	const Ref<Employee> worker = object->Find<Employee>();
	if (!worker) {
		LogInfo("Failed to find Employee component on the instantiated object.");
		Destroy(object);
		return none;
	}
	ChooseFace(object, data->workPointIndex);
	// The worker gets the record itself to work with. ShowStands comes after this call, so that
	// the stands are judged with the worker already set up.
	worker->OnSpawn(data, At(department->departmentsWorkPlaces, data->workPointIndex), kind->servingTime, kind->managerCommunicationDelay);
	spawnedEmployees.push_back(object);
	ShowStands();
	return object;
}

Shared<EmployeeData> EmployeeManager::GetPermanentHiringEmployeeData(int deptId) const {
	const Shared<Departments> department = Department(deptId);
	return department ? At(department->avlEmployees, PermanentIndex(*department)) : none;
}

// Only permanent workers count against the number of workplaces. With two workplaces, one
// permanent and one temporary worker, 1 < 2 allows the purchase, and the temporary worker makes
// room. Locked workplaces count as well.
bool EmployeeManager::CanPurchaseEmployee(int deptId) const {
	const Shared<Departments> department = Department(deptId);
	if (!department)
		return false;
	if (department->departmentsWorkPlaces.empty()) {
		LogInfo("No workplaces available in department");
		return false;
	}
	if (PermanentCount(deptId) < int(department->departmentsWorkPlaces.size()))
		return true;
	LogInfo("Maximum permanent employees reached in department");
	return false;
}

// Does nothing if the workplace is free or its worker is permanent. Workers returns a list of its
// own, so the loop doesn't depend on `spawnedEmployees` staying unchanged while the duty ends.
void EmployeeManager::FireNonPermanentEmployee(int deptId, int workPlaceIndex) {
	for (const Ref<Employee>& worker : Workers(deptId))
		if (!worker->isPermanent && worker->savableData->workPointIndex == workPlaceIndex) {
			worker->OnEndDuty();
			return;
		}
}

// Removes the object only; the save record goes separately through OnRemoveEmployeeData.
// isOccupied isn't cleared here, so it must already be false for the stand to reappear in this
// call.
void EmployeeManager::OnRemoveEmployee(Ref<SceneObject> worker) {
	std::erase(spawnedEmployees, worker);
	ShowStands();
}

void EmployeeManager::OnRemoveEmployeeData(Shared<EmployeeSavableData> data) { std::erase(saveData->savedEmployees, data); }

// ---- workplaces

void EmployeeManager::ShowStands() {
	for (const Ref<Workplace>& workplace : places) {
		const Shared<Departments> department = Department(workplace->departmentId);
		const Shared<DepartmentsWorkPlace> place = department->departmentsWorkPlaces[std::size_t(workplace->index)];
		// The lock state is refreshed even for a workplace without a stand, since hiring and the
		// search for a free place read it.
		place->isUnlocked = workplace->IsOpen();
		if (workplace->stand)
			workplace->stand->Object()->Activate(!place->isOccupied && workplace->IsOffered(department->reqLevel));
	}
}

// The value holds until the next ShowStands, which sets it again from the workplace's IsOpen. An
// unknown department or index is ignored.
void EmployeeManager::SetDeptWorkPlaceLockState(int deptId, int workPlaceIndex, bool unlocked) {
	const Shared<Departments> department = Department(deptId);
	if (const Shared<DepartmentsWorkPlace> place = department ? At(department->departmentsWorkPlaces, workPlaceIndex) : none)
		place->isUnlocked = unlocked;
}

bool EmployeeManager::IsWorkplaceUnlocked(int deptId, int workPlaceIndex) const {
	const Shared<Departments> department = Department(deptId);
	const Shared<DepartmentsWorkPlace> place = department ? At(department->departmentsWorkPlaces, workPlaceIndex) : none;
	return place && place->isUnlocked;
}

int EmployeeManager::GetWorkplaceIndex(int deptId) const { return FindFreeWorkPlace(deptId, true); }

// Returns the lowest index that fits, or -1, also for an unknown department. If 0 is occupied, 1
// is free but locked and 2 is free and unlocked, the result is 2 with mustBeUnlocked and 1
// without.
int EmployeeManager::FindFreeWorkPlace(int deptId, bool mustBeUnlocked) const {
	const Shared<Departments> department = Department(deptId);
	for (int i = 0; department && i < int(department->departmentsWorkPlaces.size()); i++) {
		const DepartmentsWorkPlace& place = *department->departmentsWorkPlaces[std::size_t(i)];
		if (!place.isOccupied && (place.isUnlocked || !mustBeUnlocked))
			return i;
	}
	return -1;
}

// Finds a place for a permanent worker: a free one first, locked or not, and otherwise that of the
// first temporary worker in the list. With a permanent worker at 0 and a temporary one at 1, the
// result is 1.
int EmployeeManager::GetWorkplaceIndexByDeptId(int deptId) const {
	if (const int free = FindFreeWorkPlace(deptId, false); free >= 0)
		return free;
	for (const Ref<Employee>& worker : Workers(deptId))
		if (!worker->isPermanent)
			return At(Department(deptId)->departmentsWorkPlaces, worker->savableData->workPointIndex) ? worker->savableData->workPointIndex : -1;
	return -1;
}

// More than a question: if a free, unlocked workplace exists, the worker is moved there and made
// permanent. The search runs while the old place is still marked as occupied, so it can't be
// chosen again. The old place must be released before OnSpawn hands the worker the new one.
bool EmployeeManager::isWorkPlaceFreeAndUnlockYet(int deptId, Ref<Employee> worker) {
	const int place = GetWorkplaceIndex(deptId);
	if (place < 0)
		return false;
	worker->UnRegisterWithWorkManager();
	worker->deptWorkPlaceRefs->isOccupied = false;
	ReassignData(deptId, place, worker);
	return true;
}

// Changes the worker's existing record in place, so the list of saved employees needs no new
// entry. The worker also takes on the times of the permanent kind.
void EmployeeManager::ReassignData(int deptId, int workPlaceIndex, Ref<Employee> worker) {
	const Shared<Departments> department = Department(deptId);
	const Shared<EmployeeData> kind = GetPermanentHiringEmployeeData(deptId);
	const Shared<EmployeeSavableData> data = worker->savableData;
	data->isPermanent = true;
	data->departmentID = deptId;
	data->workPointIndex = workPlaceIndex;
	data->employeeId = PermanentIndex(*department);
	data->employeeType = int(department->deptEmployeeType);
	data->remDutyTime = -1;
	data->employeeState = int(department->defaultState);
	worker->OnSpawn(data, At(department->departmentsWorkPlaces, workPlaceIndex), kind->servingTime, kind->managerCommunicationDelay);
	ShowStands();
}

// ---- who works here

Shared<Departments> EmployeeManager::Department(int deptId) const { return At(departments, deptId); }

// Built anew for each call, in the order of spawning, and skips objects that are gone. The
// department is read from the worker, not from the save record.
std::vector<Ref<Employee>> EmployeeManager::Workers(int deptId) const {
	std::vector<Ref<Employee>> workers;
	for (const Ref<SceneObject>& object : spawnedEmployees)
		if (const Ref<Employee> worker = object ? object->Find<Employee>() : none; worker && worker->departmentId == deptId)
			workers.push_back(worker);
	return workers;
}

int EmployeeManager::PermanentCount(int deptId) const {
	const std::vector<Ref<Employee>> workers = Workers(deptId);
	return int(std::count_if(workers.begin(), workers.end(), [](const Ref<Employee>& worker) { return worker->isPermanent; }));
}

bool EmployeeManager::IsEmployeePurchased(int deptId) const { return isPermanentEmployexist(deptId); }
bool EmployeeManager::isPermanentEmployexist(int deptId) const { return PermanentCount(deptId) > 0; }
bool EmployeeManager::IsAnyEmployeeExist(int deptId) const { return GetDeptEmployeesCount(deptId) > 0; }
int EmployeeManager::GetDeptEmployeesCount(int deptId) const { return int(Workers(deptId).size()); }

Ref<Employee> EmployeeManager::GetEmployeeByDeptIdAndWorkPlace(int deptId, int workPlaceIndex) const {
	for (const Ref<Employee>& worker : Workers(deptId))
		if (worker->savableData->workPointIndex == workPlaceIndex)
			return worker;
	return none;
}

// Also ends the duty of the temporary worker it finds, so it isn't a plain lookup. Returns -1 and
// dismisses nobody if the workplace has no worker or a permanent one.
int EmployeeManager::GetEmployeeIdByDeptId(int deptId, int workPlaceIndex) {
	const Ref<Employee> worker = GetEmployeeByDeptIdAndWorkPlace(deptId, workPlaceIndex);
	if (!worker || worker->isPermanent) {
		LogInfo("No temp employee found in the dept");
		return -1;
	}
	worker->OnEndDuty();
	return worker->employeeId;
}

// Counts save records over all departments, so a record whose worker couldn't be spawned counts
// too. Needs LoadData to have run.
int EmployeeManager::GetHiredEmployeeCount(EmployeeType type) const {
	return int(std::count_if(saveData->savedEmployees.begin(), saveData->savedEmployees.end(),
		[&](const Shared<EmployeeSavableData>& data) { return data->employeeType == int(type); }));
}

bool EmployeeManager::isAlreadyEmployeedSpawnedWithId(int deptId, int employeeId) const {
	const std::vector<Ref<Employee>> workers = Workers(deptId);
	return std::any_of(workers.begin(), workers.end(), [&](const Ref<Employee>& worker) { return worker->employeeId == employeeId; });
}

// Returns whether to offer a permanent worker now: once in a session for each department that has none. Restockers have offers of their own.
bool EmployeeManager::CanDisplayIAPPermotionPanel(int deptId) {
	static constexpr int restockers = 4, promotedDepartmentsCount = 14;
	if (deptId < 0 || deptId >= promotedDepartmentsCount || deptId == restockers || isPermanentEmployexist(deptId))
		return false;
	// Asking uses up the offer: insert succeeds the first time, so department 3 without a
	// permanent worker gives true, then false. A call refused above leaves the offer unused.
	return promotedDepartments.insert(deptId).second;
}
