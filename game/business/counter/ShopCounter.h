#pragma once
#include "game/business/counter/Till.h"

class CounterQueue;
class UnlockSign;

// A till that has to be bought. Until then, a tap anywhere on the counter buys it, and no customer queues here.
class ShopCounter : public Till {
public:
	Ref<UnlockSign> FIELD(sign);
	Ref<CounterQueue> FIELD(queue);

	void OnCreated() override;
	bool IsUnlocked() const override;
	void OnHoverItems() override;
	bool IsCostly() const override { return !IsUnlocked(); }
	void OnInteract() override;
};
