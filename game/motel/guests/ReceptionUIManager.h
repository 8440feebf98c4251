#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"
#include "game/ui/LessonTargets.h"

class Room;

struct RoomssManagementInterface {
	SpriteName FIELD(roomStateImage); // the background of the plate of a room in this state
	Colour FIELD(textColor);          // colour of the room's number
};

// The panel at the reception: a plate for each room tells its state and its rent, and a tap on a free one gives the guest at
// the counter his key.
class ReceptionUIManager : public Behaviour, public LessonTargets {
public:
	static inline Ref<ReceptionUIManager> instance;

	std::vector<RoomssManagementInterface> FIELD(roomsManagementInterfaceList); // looks of the plates, one for each RoomStatus
	Ref<SceneObject> FIELD(ReceptionRoomManagerPanel);
	Ref<SceneObject> FIELD(roomButton);
	Ref<SceneObject> FIELD(dataParent); // parent of the buttons, which stand in the order of the rooms

	void OnCreated() override { instance = this; }

	Routine InitializeRoomManagement();
	Routine DestroyDataAndPapulateNew(); // call it when the list of rooms has changed
	void EnableReceptionRoomManagementPanel(bool enable);
	void OnSelectRoom(int index);
	void OPERATION(OnPressNoRoom)(); // sends the guest away

	Colour GetRoomButtonTextColor(int status) const { return roomsManagementInterfaceList.at(std::size_t(status)).textColor; }
	Ref<SceneObject> GetRoomButton(int index) const { return dataParent->Child(index); }
	void FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) override;
	void FindLessonButton(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& button) override;

private:
	Ref<SceneObject> ButtonOf(Ref<Room> room) const; // none: the room has no button yet
	void UpdateRoomImageAndState(Ref<Room> room);
	void OnUpdateLevel();
};
