/*
 * Opens or closes a business at a tap, once the tutorial allows it, and keeps the button's picture
 * in step with the business in every frame.
 */
#include "game/business/BusinessSwitch.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/business/Business.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/app/Report.h"
#include "game/ui/Hud.h"

REGISTER(BusinessSwitch)

void BusinessSwitch::OnEveryFrame() {
	// The condition serves as the index: false picks picture 0, true picture 1.
	picture->Show(pictures.at(business && business->IsBusinessOpend()));
}

void BusinessSwitch::Press() {
	if (!lessonsBefore.empty() && !Lesson{lessonsBefore}.IsDone()) {
		Say(followTutorial);
	} else if (!business) {
		Say("Coming Soon!");
	} else if (business->IsBusinessOpend() && !lessonsWhileOpen.empty() && !Lesson{lessonsWhileOpen}.IsDone()) {
		Say("Follow Tutorial Steps!");
	} else if (business->IsBusinessOpend()) {
		business->Open(false);
		Say(title + " Closed!");
	} else if (!business->CanOpen()) {
		// Nothing is said here because CanOpen() has already told the player why.
		Report(notReadyEvent);
	} else {
		business->Open(true);
		Say(title + " Opened!");
		EndLesson();
	}
}

void BusinessSwitch::EndLesson() const {
	const Lesson lesson{lessonArea, lessonTask};
	// Without a lesson area there is nothing to end, and a finished step isn't completed twice.
	if (lessonArea.empty() || lesson.IsDone(lessonStep))
		return;
	lesson.Teach(lessonStep);
	lesson.Complete();
}
