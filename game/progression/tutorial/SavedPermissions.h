#pragma once
#include "engine/core/Behaviour.h"
#include "game/shell/Permissions.h"

// In the menu, which has no lessons, allows ads only if the lessons had opened them when the game was saved.
class SavedPermissions : public Behaviour, public GivesPermissions {
public:
	void OnCreated() override { GivesPermissions::instance = this; }
	bool Allows(Permission permission) const override;
};
