#pragma once
#include "game/FutureManager.h"

// Still to come: the panel at which guests get their rooms.
class ReceptionUIManager : public FutureManager<ReceptionUIManager> {
public:
	virtual Ref<SceneObject> GetRoomButton(int) const { return none; }
};
