#pragma once
#include "game/business/counter/ShopCounter.h"

// A till of the supermarket.
class CashCounterManager : public ShopCounter {
public:
	Ref<SceneObject> FIELD(twoxTag); // shown while earnings are doubled

	void OnFirstFrame() override;

protected:
	std::string WhatLessonsForbid() const override;
	bool CanPlayerLeave() override;

private:
	void OnBoost(bool isOn);
};
