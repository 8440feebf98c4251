#pragma once
#include "game/business/counter/Till.h"

class CounterQueue;
class UnlockSign;

// A till that is bought at its sign. Until then the whole counter is for sale, and nobody queues here.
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
