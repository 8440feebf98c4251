#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"
#include "game/staff/EmployeeType.h"

class Animator;
class Label;

// Somebody who stands at a free workplace and would work there for some days, for ads. He turns to the player who looks at him.
// His business shows and hides him.
class EmployeeRV : public Behaviour, public InteractableObjects {
public:
	std::string FIELD(employeeName);
	int FIELD(requiredRVToUnlock) = 1;
	int FIELD(employeeIndex) = 3; // among those that the department offers
	int FIELD(deptIndex) = 0;
	int FIELD(workPlaceIndex) = 0;
	float FIELD(dutyTime) = 1; // days
	EmployeeType FIELD(deptEmployeeType) = EmployeeType::DairyCowCaretaker;
	Ref<Label> FIELD(remaningAdsText);
	Ref<SceneObject> FIELD(playerTarget); // the player's eyes without this
	SoundName FIELD(hoverSound);
	float FIELD(lookAtSpeed) = 12;
	float FIELD(returnRotationSpeed) = 20;

	int totalRVWatched = 0;
	Ref<Animator> animator;
	Quat defaultRotation;
	bool isHovering = false, hoverSoundPlayed = false;

	void OnFirstFrame() override;
	void OnEveryFrame() override;

	void OnHoverItems() override;
	void OnInteract() override;
	void TurnOffOutline() override;

	void SetEmployeeToIdle();
	void EmployeeRVSuceess();
	void EmploeeRVFailure() {}
	void updateUI();
};
