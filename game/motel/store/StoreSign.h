#pragma once
#include "game/business/UnlockSign.h"

// Sells the supermarket, once the player has served two motel guests.
class StoreSign : public UnlockSign {
public:
	bool MayBuy() override;
	static bool AreGuestsServed();
};
