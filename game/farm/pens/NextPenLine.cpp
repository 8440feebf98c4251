/*
 * When the line is enabled, picks the pen with the lowest required level among those not yet
 * bought, and words it as a price or as a level, depending on whether that level has been reached.
 */
#include "game/farm/pens/NextPenLine.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/farm/pens/PensManager.h"
#include "game/farm/pens/PenZone.h"
#include "game/shell/language/ShowLocalized.h"

#include <algorithm>

REGISTER(NextPenLine)

static std::string Line(const PenZone& pen) {
	const UnlockSign& sign = *pen.lock;
	return sign.IsLevelReached() ? Format("Next pen: {0} for ${1}", pen.Name(), sign.Price()) : Format("Next pen: {0} at level {1}", pen.Name(), sign.requiredLevel);
}

void NextPenLine::OnEnabled() {
	if (!PensManager::instance)
		return;
	std::vector<Ref<PenZone>> pens = PensManager::instance->allPens;
	// This is a copy of the manager's list, so erasing here leaves the real one, where a pen's
	// index is its id, as it was.
	std::erase_if(pens, [](const Ref<PenZone>& pen) { return pen->IsUnlocked(); });
	const auto next = std::ranges::min_element(pens, {}, [](const Ref<PenZone>& pen) { return pen->lock->requiredLevel; });
	ShowLocalized(Find<Label>(), next == pens.end() ? "What does the farm need today?" : Line(**next));
}
