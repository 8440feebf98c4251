#pragma once
#include "game/FutureManager.h"
#include "game/ui/LessonTargets.h"

// Still to come: the panel at which guests get their rooms.
class ReceptionUIManager : public FutureManager<ReceptionUIManager>, public LessonTargets {
public:
	void InitializeRoomManagement() {}
	virtual Ref<SceneObject> GetRoomButton(int) const { return none; }
	void FindLessonButton(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& button) override {
		if (int room = 0; kind == "MotelReception" && ReadText(ids[0], room))
			button = GetRoomButton(room);
	}
};
