#pragma once
#include "engine/core/Behaviour.h"
#include "game/farm/hub/FarmPlace.h"

// Tells the player in the barn what is still missing there.
class StoreRoomManager : public Behaviour, public FarmPlace {
public:
	static inline Ref<StoreRoomManager> instance;

	bool isPlayerAtStorageRoom = false;

	void OnCreated() override { instance = this; }

	void UpdateAroundStorageTrigger(bool isTrigger);
	void UpdateGameProgressBar(bool isEntering); // updates the progress line; call it when something in the barn has changed
	bool IsPlayerAtStorageRoom() const { return isPlayerAtStorageRoom; }
	bool IsPlayerThere() const override { return isPlayerAtStorageRoom; }
	bool CheckStoreRackIsPlaced() const;
	bool CheckSellMachineIsPlaced() const;
};
