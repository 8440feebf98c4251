#include "game/leisure/gym/GymReceptionComputer.h"

#include "engine/core/Register.h"
#include "game/leisure/gym/GymReceptionUI.h"

REGISTER(GymReceptionComputer)

void GymReceptionComputer::OnPlayerThere() { GymReceptionUI::instance->EnableReceptionUIPanel(true); }
void GymReceptionComputer::OnPlayerLeaves() { GymReceptionUI::instance->EnableReceptionUIPanel(false); }
