#pragma once
#include "game/business/counter/ShopCounter.h"

// A counter of the gun shop. Toys are paid here; GunRepairCounter takes broken ones in.
class GunShopCounter : public ShopCounter {
public:
	int Id() const;

protected:
	std::string WhatLessonsForbid() const override;
	bool CanPlayerLeave() override;
};
