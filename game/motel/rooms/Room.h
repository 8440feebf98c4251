#pragma once
#include "engine/core/Asset.h"
#include "game/business/Business.h"
#include "game/business/furniture/Reservable.h"

#include <map>

struct RoomSaveable;

enum class RoomStatus { Locked, NotPurchased, NotReady, Ready, Dirty, Occopied };

// A guest who stays in a room.
class IRoomGuest {
public:
	virtual ~IRoomGuest() = default;
	virtual void SaveStay(RoomSaveable& room) const = 0;     // writes the guest's looks and the car's bay, for after a restart
	virtual void OnLeavingArea(int roomDisplayNumber) = 0; // called when the stay is over
};

// A room of the motel. Bought, swept, mopped, painted and furnished, it is let to guests, who pay by what it is worth and
// leave it dirty.
class Room : public Business, public Reservable {
public:
	int FIELD(roomDisplayNumber) = 101;
	int FIELD(maximumAllowedItems) = 35;
	float FIELD(rentShare) = 0.0225f; // the rent for half a day, as a share of the room's worth
	int FIELD(cleaningCompleteXps) = 20; // earned once, when the trash and dust from before the purchase are gone
	SpriteName FIELD(displayImg);
	std::vector<Ref<SceneObject>> FIELD(customerRoamPoints); // where guests walk; a cleaner begins at the first
	std::vector<Ref<SceneObject>> FIELD(interior);           // hidden while the door is shut and the player is outside
	Ref<SceneObject> FIELD(dirtyTrashParent);                // the trash that guests leave
	Ref<SceneObject> FIELD(dirtyDustParent);
	Ref<SceneObject> FIELD(occupiedTag);
	Ref<SceneObject> FIELD(dirtyTag);
	Ref<SceneObject> FIELD(cleaningTag);
	Ref<SceneObject> FIELD(playerLockCollider); // blocks the door for the player while a guest or a cleaner has the room

	Shared<RoomSaveable> roomSaveable;
	Ref<IRoomGuest> currentCustomer;

	void LoadSavedData(int index);
	void ResetRoom(); // puts the room back to its first state: for sale, bare and full of trash
	void OnEveryFrame() override;
	void CheckProgress(bool isNews) override;
	void OnRemoveDirt(Ref<BusinessDirt> dirt) override;
	bool MayPlace(Ref<ItemPickandPlace> item) override;

	RoomStatus Status() const;
	int GetRoomTotalExpense() const; // what the furniture and paints in the room cost
	int DailyRent() const;           // the rent for 24 hours, as the screens show it
	std::optional<ComputerPage> NextPage() const override;

	// ---- letting the room to guests

	std::vector<Ref<SceneObject>> AssignCustomer(Ref<IRoomGuest> guest, float stay); // takes the rent; stay: in half days
	void CustomerEntersRoom(); // call it when a guest or a cleaner enters; closes the door
	void CustomerLeaveRoom(); // unlocks and opens the door
	void StartOccupiedTimer();
	void ResumeStay(Ref<IRoomGuest> guest); // lets the guest's stay go on after a restart

	// ---- cleaning

	bool TryReserve(int cleaner) override;
	void ReleaseReservation() override;
	void MakeRoomReady();

protected:
	std::vector<Chore> Chores() const override;
	std::string ReadyLine() const override;
	std::vector<Chore> LastRows() const override;
	void OnStatus() override;
	void UpdateAround(bool isInside) override;

private:
	void ShowSaved();
	bool IsOccupied() const;
	bool IsSwept() const;    // the trash and dust from before the purchase are gone
	bool IsPrepared() const; // all chores before the first guest are done
	void UpdateRecord();
	Routine ShowWorth();
	void BringIntoReach(SceneObject& piece) const;
	void ShowDirt(int trash, int dust);
	void EnableRoomTrashOutline();
	void OnCleaned();
	void EndStay();
	void ShowInterior();
	void ShowLocks();
	void ReportQuarters(const std::vector<Chore>& chores);

	bool isTaken = false, isDoorShut = false; // isTaken: a guest or a cleaner has the room; isDoorShut: the guest or cleaner is inside
	bool startOccupiedTimer = false;
	float secondsShut = 0;
	std::map<std::string, int> quarters; // how many quarters of each chore have been reported as done
};
