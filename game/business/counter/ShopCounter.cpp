/*
 * Sends looks and taps to the sign while the counter is locked and to Till afterwards; the queue's
 * object becomes one of the sign's unlocked parts.
 */
#include "game/business/counter/ShopCounter.h"

#include "engine/core/Register.h"
#include "game/business/UnlockSign.h"
#include "game/business/customers/CounterQueue.h"

REGISTER(ShopCounter)

void ShopCounter::OnCreated() { sign->unlockedParts.push_back(queue->Object()); }

bool ShopCounter::IsUnlocked() const { return sign->isUnlocked; }
void ShopCounter::OnHoverItems() { IsUnlocked() ? Till::OnHoverItems() : sign->OnHoverItems(); }
void ShopCounter::OnInteract() { IsUnlocked() ? Till::OnInteract() : sign->OnInteract(); }
