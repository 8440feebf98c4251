#pragma once
#include "game/business/customers/Shopper.h"

// A shopper who goes from rack to rack for what is on his list, and then to the till. His business says what is on it, and
// where it stands.
class RackShopper : public Shopper {
public:
	void BeginVisit() override;
	void OnArrived() override;

protected:
	static constexpr double secondsAtRack = 1.5;
	int wish = -1; // for which he walks

	virtual int CountWishes() const = 0;
	virtual Ref<SceneObject> PlaceBefore(int wish) const = 0; // its rack; none: that is gone, and he goes on to the next

private:
	void MoveToRack();
};
