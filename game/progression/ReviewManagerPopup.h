#pragma once
#include "engine/core/Behaviour.h"

// Asks the player for a review after every third level-up. Whether a dialog appears is up to the
// platform; a desktop has none.
class ReviewManagerPopup : public Behaviour {
public:
	static inline Ref<ReviewManagerPopup> instance;

	void OnCreated() override;
	void CheckCanRequestReview();
	void OPERATION(RequstForReview)();
	Routine RequestReviews();
};

class iOSReviewRequest : public Behaviour {
public:
	static inline Ref<iOSReviewRequest> iosreviewRequest;

	void OnCreated() override;
	static void Request() {}
};
