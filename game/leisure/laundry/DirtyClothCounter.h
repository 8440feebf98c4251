#pragma once
#include "game/leisure/laundry/BasketPlaces.h"

// The counter where customers leave their clothes. A place is reserved for each customer who sets out.
class DirtyClothCounter : public BasketPlaces {
public:
	int FreePlace() const override;
	void Expect(Ref<SceneObject> customer, int place);

	BasketHolder Kind() const override { return BasketHolder::Counter; }
	std::string WhyNotPut(const LaundaryBucket& basket) const override; // returns a reason for every basket: only customers use it
	void OnInteract() override;
	void Put(Ref<LaundaryBucket> basket, int place, float seconds = 0) override;

protected:
	std::string WhyBusy() const override;

private:
	bool IsExpected(int place) const { return place < int(expected.size()) && expected[std::size_t(place)]; }
	std::vector<Ref<SceneObject>> expected; // customers on their way, by index of their places
};
