/*
 * Shows the gym's reception panel when the player takes the desk and hides it when he leaves.
 */
#include "game/leisure/gym/GymReceptionComputer.h"

#include "engine/core/Register.h"
#include "game/leisure/gym/GymReceptionUI.h"

REGISTER(GymReceptionComputer)

void GymReceptionComputer::OnPlayerEntered() { GymReceptionUI::instance->EnableReceptionUIPanel(true); }
void GymReceptionComputer::OnPlayerLeaving() { GymReceptionUI::instance->EnableReceptionUIPanel(false); }
