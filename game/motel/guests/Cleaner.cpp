#include "game/motel/guests/Cleaner.h"

#include "engine/core/Register.h"
#include "game/motel/rooms/Room.h"
#include "game/motel/rooms/RoomManager.h"
#include "game/player/world/DoorOpen.h"

REGISTER(Cleaner)

static constexpr float doorReach = 1.4f, cornerReach = 0.3f;

void Cleaner::LookForWork() {
	dirtyRoom = RoomManager::instance->GetDirtyRoom();
	if (dirtyRoom && reserved.Take(dirtyRoom))
		BeginJob();
}

// Looks for dirty rooms also on the way back to her place.
void Cleaner::OnEveryFrame() {
	Employee::OnEveryFrame();
	if (employeestate == Employeestate::MovingToWorkPlace)
		LookForWorkIfDue();
}

// Walks to the dirty room, closes its door, and sweeps in every corner.
Routine Cleaner::Job() {
	isInRoom = isWalledIn = false;
	SetWorkerToWalking();
	while (!WalkUpTo(dirtyRoom->door->Object()->Position(), doorReach))
		Await(NextFrame());
	dirtyRoom->door->InteractWithDoor(true);
	const float secondsPerCorner = servingTime / float(dirtyRoom->customerRoamPoints.size());
	for (const Ref<SceneObject>& corner : std::vector(dirtyRoom->customerRoamPoints)) {
		SetWorkerToWalking();
		while (!isWalledIn && !WalkAsNearAsPossible(corner->Position(), cornerReach))
			Await(NextFrame());
		if (!std::exchange(isInRoom, true))
			dirtyRoom->CustomerEntersRoom();
		SetWorkerToWorking();
		Await(Seconds(secondsPerCorner));
	}
	dirtyRoom->MakeRoomReady();
}

// Goes on to the next dirty room when this one is clean, also when the player has cleaned it.
void Cleaner::Serve() {
	if (dirtyRoom->Status() == RoomStatus::Dirty) {
		Employee::Serve();
		return;
	}
	EndJob();
	LookForWork();
}

// Puts the cleaner into the room when something blocks the way there. Inside, she sweeps from where she stands.
void Cleaner::OnStuck() {
	if (isInRoom) {
		isWalledIn = true;
	} else {
		LogInfo(Format("{0} found no way into room {1}, and was put there", employeeName, dirtyRoom->roomDisplayNumber));
		Object()->SetPosition(dirtyRoom->customerRoamPoints.at(0)->Position());
	}
}

// ---- the notice about dirty rooms

void Cleaner::RegisterWithWorkManager() { CallAfter(0, &Cleaner::UpdateNotice); }
void Cleaner::UnRegisterWithWorkManager() { UpdateNotice(); }
void Cleaner::UpdateNotice() { RoomManager::instance->DisplayDirtyRoomNotification(); } // shown only while the motel has no cleaner
