#pragma once
#include "game/business/Business.h"
#include "game/business/BusinessName.h"
#include "game/business/Upgrades.h"
#include "game/progression/GameObjectiveManager.h"
#include "game/ui/LessonTargets.h"

class Label;
class Room;

struct MotelSavableData : Record {
	Shared<BusinessRecord> FIELD(state);
	std::string FIELD(motelName);
	int FIELD(servedCustomers) = 0;
};

// The motel with all its rooms. Its own area is the reception, since each room is a business of its own.
class RoomManager : public Business, public OffersUpgrades, public KnowsGoals, public LessonTargets {
public:
	static inline Ref<RoomManager> instance;

	std::vector<Ref<Room>> FIELD(rooms); // in the order of their numbers
	std::vector<Ref<Label>> FIELD(motelNameTexts);
	SoundName FIELD(roomRentSound);

	Shared<MotelSavableData> motelData;
	BusinessName name;
	bool isDataInitialized = false;
	Event<Ref<Room>> onRoomChange; // raised when a room's status, boost or worth has changed

	void OnCreated() override;
	Routine InitlizeLoadingRoomProperties();
	bool CanOpen() const override;

	Ref<Room> GetEmptyRoom() const; // the first one that is ready for a guest; none: no room is ready
	Ref<Room> GetDirtyRoom() const; // the first one without a cleaner and without the player; none: there is no such room
	bool IsAnyRoomReady() const;    // true also if a room is let or dirty
	bool IsAnyCustomerServed() const;
	bool IsFirstRoomDirty() const;
	bool IsItemPlacedInAnyRoom() const;
	bool IsPaintAppliedToAnything() const;

	void OnRoomChange(Ref<Room> room);
	void OnMotelCustomerServed();
	void DisplayDirtyRoomNotification(); // shows the notice only without a cleaner; call it also when the last cleaner leaves
	void DisplayEmptyRoomNotification();
	void SetMotelName(const std::string& newName);
	void OPERATION(OnUpdateMotelName)(); // called when the player has written a name on the computer
	void ResetRoom(int index);

	std::vector<UpgradeGroup> Upgrades() const override;
	int CountDone(const std::string& task) const override;
	void FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) override;

protected:
	std::string ReadyLine() const override;
	void OnOpen(bool open, bool byPlayer) override;

private:
	Ref<SceneObject> SweptRoom() const;
	Ref<SceneObject> GuestDirt() const;
	Ref<SceneObject> DirtBeforeNextGuest() const;
	Ref<SceneObject> NextToClean() const;
};
