#pragma once
#include "game/business/customers/Shopper.h"

// A shopper who walks to the rack of each wished thing, and then to the till. Derived classes know the wishes and the racks.
class RackShopper : public Shopper {
public:
	void BeginVisit() override;
	void OnArrived() override;
	void OnEveryFrame() override;

protected:
	static constexpr double secondsAtRack = 1.5;
	int wish = -1; // index of the wish that the shopper is walking to
	void FaceRack(); // call on arrival

	virtual int CountWishes() const = 0;
	virtual Ref<SceneObject> PlaceBefore(int wish) const = 0; // where to stand before its rack; none: the rack is gone, and the shopper skips this wish

private:
	void MoveToRack();
	bool IsBesideOther() const;
};
