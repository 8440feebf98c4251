#pragma once
#include "engine/core/Behaviour.h"
#include "game/shell/Permissions.h"

// In the menu nobody is taught: there it counts what the lessons had opened when the game was saved.
class SavedPermissions : public Behaviour, public GivesPermissions {
public:
	void OnCreated() override { GivesPermissions::instance = this; }
	bool Allows(Permission permission) const override;
};
