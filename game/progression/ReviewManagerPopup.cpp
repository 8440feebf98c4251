/*
 * Decides after a level-up whether to ask for a review, which here means writing a line to the
 * log. Levels 3, 6 and 9 pass the check if the permission is given too, while RequstForReview()
 * skips both conditions.
 */
#include "game/progression/ReviewManagerPopup.h"

#include "engine/core/Register.h"
#include "game/shell/Permissions.h"
#include "game/shell/PlayerDataManager.h"

REGISTER(ReviewManagerPopup)
REGISTER(iOSReviewRequest)

void ReviewManagerPopup::OnCreated() {
	if (BecomeInstance(instance))
		Object()->SurviveSceneLoads();
}

void ReviewManagerPopup::CheckCanRequestReview() {
	if (PlayerDataManager::instance->playerData->playerLevel % 3 == 0 && May(Permission::Review))
		RequestReviews();
}

void ReviewManagerPopup::RequstForReview() {
	RequestReviews();
}

Routine ReviewManagerPopup::RequestReviews() {
	LogInfo("A review would be asked for now");
	Await(NextFrame());
}

void iOSReviewRequest::OnCreated() {
	// A second one removes itself and leaves the first registered.
	if (iosreviewRequest) {
		Remove(this);
		return;
	}
	iosreviewRequest = this;
	Object()->SurviveSceneLoads();
}
