#pragma once
#include "engine/core/Asset.h"
#include "game/player/interaction/OfferOnLook.h"

class Animator;
class Label;

// A worker who stands at a free workplace and can be hired for some days by watching ads. Turns to the player who looks at him.
// EmployeeManager shows him while the workplace is free.
class EmployeeRV : public OfferOnLook {
public:
	std::string FIELD(employeeName);
	int FIELD(requiredRVToUnlock) = 1;
	int FIELD(employeeIndex) = 3; // index in the department's avlEmployees
	float FIELD(dutyTime) = 1; // days
	std::string FIELD(hiredText) = "{0} hired"; // message to the player; "": none
	Ref<Label> FIELD(remaningAdsText);
	Ref<SceneObject> FIELD(playerTarget); // what the worker turns to when looked at; none: the player's eyes
	SoundName FIELD(hoverSound);
	float FIELD(lookAtSpeed) = 12;
	float FIELD(returnRotationSpeed) = 20;

	int deptIndex = 0, workPlaceIndex = 0; // of the Workplace where the worker stands
	int totalRVWatched = 0;
	Ref<Animator> animator;
	Quat defaultRotation;
	bool isHovering = false, hoverSoundPlayed = false;

	void OnFirstFrame() override;
	void OnEveryFrame() override;

	void OnHoverItems() override;
	void TurnOffOutline() override;

	void SetEmployeeToIdle();
	void EmployeeRVSuceess();
	void EmploeeRVFailure() {}
	void updateUI();

protected:
	std::string Name() const override { return "Hire A " + employeeName; }
	Ref<SceneObject> Panel() const override;
	void FillPanel() override;

private:
	int AdsLeft() const { return requiredRVToUnlock - totalRVWatched; }
};
