/*
 * Plays the button sound and passes taps on the two buttons to the car wash.
 */
#include "game/ui/UIController.h"

#include "game/roadside/carwash/CarWasherManager.h"

void UIController::ShowDustBtnClicked() {
	PlayButtonSound();
	IfThere(CarWasherManager::instance)->ShowCarDust();
}

void UIController::RotateWaterNozleBtnClicked() {
	PlayButtonSound();
	IfThere(CarWasherManager::instance)->OnRotateWaterNozle();
}
