#pragma once
#include "engine/core/Behaviour.h"

// A page of the computer's staff screen.
class ManagementTabUI : public Behaviour {
public:
	virtual void InitializeTab() {}
	virtual void SetMangementTabBtns() {} // shows which buttons are locked at the player's level
	virtual void OnSelectBtn(int) {}      // selects a department
	virtual void OnSetPanelBtns() {}      // shows which cards are locked
	virtual void ResetPopUpPanels() {}
};
