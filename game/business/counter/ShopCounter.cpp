#include "game/business/counter/ShopCounter.h"

#include "engine/core/Register.h"
#include "game/business/UnlockSign.h"
#include "game/business/customers/CounterQueue.h"

REGISTER(ShopCounter)

bool ShopCounter::IsUnlocked() const { return sign->isUnlocked; }
void ShopCounter::ShowLock() { queue->Object()->Activate(IsUnlocked()); }
void ShopCounter::OnHoverItems() { IsUnlocked() ? Till::OnHoverItems() : sign->OnHoverItems(); }
void ShopCounter::OnInteract() { IsUnlocked() ? Till::OnInteract() : sign->OnInteract(); }
