#pragma once
#include "game/business/UnlockSign.h"

// Sells the supermarket to whoever has served at his motel before.
class StoreSign : public UnlockSign {
public:
	bool MayBuy() override;
	static bool AreGuestsServed();
};
