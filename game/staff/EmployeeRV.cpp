/*
 * Runs the offer of a worker who stands at a workplace: he turns to the player who looks at him,
 * and a window leads to the ads. Each success callback from that window adds to totalRVWatched,
 * and once enough ads are seen EmployeeManager hires the worker for this department and workplace.
 * OnHoverItems and TurnOffOutline set and clear the flags by which OnEveryFrame chooses where he
 * faces.
 */
#include "game/staff/EmployeeRV.h"

#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/Model.h"
#include "engine/ui/Widgets.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/staff/EmployeeManager.h"
#include "game/ui/UIController.h"

REGISTER(EmployeeRV)

void EmployeeRV::OnFirstFrame() {
	updateUI();
	// OnEveryFrame turns him back to this rotation, so it is taken before he first turns.
	defaultRotation = Object()->Rotation();
	SetEmployeeToIdle();
}

void EmployeeRV::updateUI() { ShowPlain(remaningAdsText, ToText(AdsLeft())); }

void EmployeeRV::SetEmployeeToIdle() {
	animator = Object()->FindBelow<Animator>();
	IfThere(animator)->Set("AnimationState", 0);
}

// ---- hints

void EmployeeRV::OnHoverItems() {
	OfferOnLook::OnHoverItems();
	isHovering = true;
	// The exchange comes first, so the flag is set even without a sound. It stays set until
	// TurnOffOutline, which limits the sound to once per look.
	if (!std::exchange(hoverSoundPlayed, true) && !hoverSound.IsEmpty())
		SoundController::instance->PlayInGameSound(hoverSound);
}

static Shared<Departments> Department(int id) { return EmployeeManager::instance->departments.at(std::size_t(id)); }

// Returns the window with the offer. Restockers have one of their own.
Ref<SceneObject> EmployeeRV::Panel() const {
	const Ref<UIController> screen = UIController::instance;
	return Department(deptIndex)->deptEmployeeType == EmployeeType::StoreRestocker ? screen->storeRestokerHiringPanel : screen->hiringRvPanel;
}

void EmployeeRV::FillPanel() {
	UIController::instance->EnableHiringPanel(Department(deptIndex)->deptEmployeeType, employeeName, dutyTime, AdsLeft(),
		{this, &EmployeeRV::EmployeeRVSuceess}, {this, &EmployeeRV::EmploeeRVFailure});
	UIController::instance->hiringImage->Show(SpriteName{Object()->Find<Model>()->model.name}); // a portrait of this very worker
}

void EmployeeRV::TurnOffOutline() {
	isHovering = hoverSoundPlayed = false;
	OfferOnLook::TurnOffOutline();
}

void EmployeeRV::OnEveryFrame() {
	Quat facing = defaultRotation;
	if (isHovering) {
		if (!playerTarget)
			playerTarget = GameController::instance->gameMainCamera->Object();
		Vec3 way = playerTarget->Position() - Object()->Position();
		// Without the height he turns on the spot and doesn't tilt towards the camera.
		way.y = 0;
		// Straight above or below there is no direction to face, so he keeps his rotation.
		if (way.Length() < 1e-5f)
			return;
		facing = Quat::Facing(way);
	}
	// Covers a share of the remaining angle: at speed 12 and a frame of 1/60 s, a fifth of it.
	Object()->SetRotation(Slerp(Object()->Rotation(), facing, FrameTime() * (isHovering ? lookAtSpeed : returnRotationSpeed)));
}

// ---- hiring

void EmployeeRV::EmployeeRVSuceess() {
	totalRVWatched++;
	// With requiredRVToUnlock at 2, the first ad leaves 1 and the second hires. The count then
	// restarts, so the label shows 2 again.
	if (totalRVWatched >= requiredRVToUnlock) {
		totalRVWatched = 0;
		const Ref<EmployeeManager> staff = EmployeeManager::instance;
		staff->SpawnNewEmployee(deptIndex, employeeIndex, workPlaceIndex, dutyTime);
		if (!hiredText.empty())
			Say(Format(hiredText, employeeName));
		Report(Format("EmpHrRV_{0}", int(Department(deptIndex)->deptEmployeeType)));
	}
	updateUI();
}
