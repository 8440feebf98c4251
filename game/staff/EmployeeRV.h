#pragma once
#include "engine/core/Asset.h"
#include "game/player/interaction/OfferOnLook.h"

class Animator;
class Label;

// Somebody who stands at a free workplace and would work there for some days, for ads. He turns to the player who looks at him.
// EmployeeManager shows him while his Workplace is free.
class EmployeeRV : public OfferOnLook {
public:
	std::string FIELD(employeeName);
	int FIELD(requiredRVToUnlock) = 1;
	int FIELD(employeeIndex) = 3; // among those that the department offers
	float FIELD(dutyTime) = 1; // days
	std::string FIELD(hiredText) = "{0} hired"; // tells the player that he begins
	Ref<Label> FIELD(remaningAdsText);
	Ref<SceneObject> FIELD(playerTarget); // the player's eyes without this
	SoundName FIELD(hoverSound);
	float FIELD(lookAtSpeed) = 12;
	float FIELD(returnRotationSpeed) = 20;

	int deptIndex = 0, workPlaceIndex = 0; // of his Workplace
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
