#pragma once
#include "game/security/CashTheftStrategy.h"

// Where a business keeps its money.
struct RobPoint {
	Ref<SceneObject> FIELD(point);
	Ref<SceneObject> FIELD(business); // thieves come while this business can be robbed; none: always, such as at the motel
};

// Tells thieves where they can steal money at the beach.
class BusinessTheftStrategy : public CashTheftStrategy {
public:
	std::vector<RobPoint> FIELD(RobPoints);

protected:
	std::vector<Ref<SceneObject>> OpenTargets() const override;
};
