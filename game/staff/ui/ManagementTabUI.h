#pragma once
#include "engine/core/Behaviour.h"

// A page of the computer's staff screen.
class ManagementTabUI : public Behaviour {
public:
	virtual void InitializeTab() {}
	virtual void SetMangementTabBtns() {} // which buttons are locked at the player's level
	virtual void OnSelectBtn(int) {}      // a department
	virtual void OnSetPanelBtns() {}      // which cards are locked
	virtual void ResetPopUpPanels() {}
};
