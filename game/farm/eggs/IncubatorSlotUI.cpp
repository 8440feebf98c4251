#include "game/farm/eggs/IncubatorSlotUI.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/shell/language/ShowLocalized.h"

#include <cmath>

REGISTER(IncubatorSlotUI)

void IncubatorSlotUI::ShowEmpty() {
	progressBar->Object()->Deactivate();
	completeText->Object()->Deactivate();
	emptyText->Object()->Activate();
}

void IncubatorSlotUI::ShowProgress(float done) {
	progressBar->fill = done;
	ShowPlain(progressText, Format("{0}%", int(std::nearbyint(done * 100))));
	progressBar->Object()->Activate(done < 1);
	completeText->Object()->Activate(done >= 1);
	emptyText->Object()->Deactivate();
}
