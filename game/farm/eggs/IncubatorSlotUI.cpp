/*
 * Switches one row of the display between three views: empty, in progress and complete.
 */
#include "game/farm/eggs/IncubatorSlotUI.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/shell/language/ShowLocalized.h"

#include <cmath>

REGISTER(IncubatorSlotUI)

void IncubatorSlotUI::ShowEmpty() {
	progressBar->Object()->Parent()->Deactivate();
	completeText->Object()->Parent()->Deactivate();
	emptyText->Object()->Activate();
}

void IncubatorSlotUI::ShowProgress(float done) {
	progressBar->fill = done;
	// The text is rounded but the switch below isn't: at 0.996 the row reads 100% and still shows
	// the bar.
	ShowPlain(progressText, Format("{0}%", int(std::nearbyint(done * 100))));
	progressBar->Object()->Parent()->Activate(done < 1);
	completeText->Object()->Parent()->Activate(done >= 1);
	emptyText->Object()->Deactivate();
}
