/*
 * Compares money and the number of each cause with their values at the last call, and books the
 * change to the cause whose number rose. If several rose at once, the change goes to a shared
 * entry, as it can't be divided. Money and causes must therefore be looked at together, frame by
 * frame.
 */
#include "tests/speed/Ledger.h"

#include "engine/core/Time.h"
#include "game/security/ThiefManager.h"
#include "game/shell/PlayerDataManager.h"

#include <algorithm>
#include <cstdio>

static int Money() { return PlayerDataManager::instance->playerData->playerCoin; }

Ledger::Ledger(std::vector<Cause> listed) : causes(std::move(listed)), before(Money()) {
	for (Cause& cause : causes)
		cause.last = cause.count();
	// The order of these two matters: Look() finds them as the last entry but one and the last.
	causes.push_back({"caught thieves", {}});
	causes.push_back({"several at once", {}});
}

void Ledger::Look() {
	const int change = Money() - std::exchange(before, Money());
	Cause* found = nullptr;
	// Doesn't stop at the first hit, because the last number of each cause has to be brought up to
	// date.
	for (Cause& cause : causes)
		if (const int count = cause.count ? cause.count() : 0; count > std::exchange(cause.last, count))
			found = found ? &causes.back() : &cause;
	const bool isRobbed = ThiefManager::instance && ThiefManager::instance->robberyActive;
	if (std::exchange(wasRobbed, isRobbed) && !found && change > 0)
		found = &causes[causes.size() - 2];
	if (bool(found) != (change != 0)) {
		unexplained++;
		std::printf("  at %.0f: %d money for %s\n", GameTime(), change, found ? found->name.c_str() : "nothing");
	}
	if (!found)
		return;
	// The first change sets both limits. Starting from 0, least would stay 0 after gains of 14 and
	// 28.
	found->least = found->times == 0 ? change : std::min(found->least, change);
	found->most = found->times == 0 ? change : std::max(found->most, change);
	found->times++;
	found->money += change;
}

void Ledger::Print() const {
	for (const Cause& cause : causes)
		std::printf("  %s: %d times, %lld money, each %d to %d\n", cause.name.c_str(), cause.times, cause.money, cause.least, cause.most);
}
