/*
 * Gathers the points open to thieves, testing each business afresh on every call. A linked object
 * without a Business, or whose business has no record yet, is left out.
 */
#include "game/motel/security/BusinessTheftStrategy.h"

#include "engine/core/Register.h"
#include "game/business/Business.h"

REGISTER(BusinessTheftStrategy)

std::vector<Ref<SceneObject>> BusinessTheftStrategy::OpenTargets() const {
	std::vector<Ref<SceneObject>> open;
	for (const RobPoint& target : RobPoints) {
		const Ref<Business> business = target.business ? target.business->Find<Business>() : none;
		if (!target.business || (business && business->record && business->CanBeRobbed()))
			open.push_back(target.point);
	}
	return open;
}
