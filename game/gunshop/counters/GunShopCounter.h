#pragma once
#include "game/business/Till.h"

class CounterQueue;
class UnlockSign;

// A counter of the gun shop. Toys are paid here; GunRepairCounter takes broken ones in.
class GunShopCounter : public Till {
public:
	Ref<UnlockSign> FIELD(sign); // sells it
	Ref<CounterQueue> FIELD(queue);

	int Id() const;
	void ShowLock(); // a locked one serves nobody

	void OnHoverItems() override;
	void OnInteract() override;

protected:
	bool MayEnter() override;
	bool MayLeave() override;
	virtual std::string WhatLessonsForbid() const; // "": nothing
};
