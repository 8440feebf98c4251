#pragma once
#include "game/business/counter/Desk.h"

// The motel's reception, where the player gives keys to guests.
class ReceptionComputer : public Desk {
public:
	static inline Ref<ReceptionComputer> instance;

	void OnCreated() override { instance = this; }
	void OnFirstFrame() override;

protected:
	std::string WhatLessonsForbid() const override;
	void OnPlayerEntered() override;
	void OnPlayerLeaving() override;
	void OnPlayerLeft() override;

private:
	void OnGameStatus(bool started);
};
