#pragma once
#include "game/business/customers/Customers.h"
#include "game/cafe/business/CafeManager.h"

class Image;
class Model;
class Particles;

enum class CafeCustomerOrderCategory { TakeAway, DineIn };
enum class OrderState { None, Wanted, Accepted, Delivered };

// A guest of the cafe, who orders at the counter, waits for a burger, and eats it at a table or takes it along.
class CafeCustomer : public Customers {
public:
	float FIELD(eatingSeconds) = 8;
	Ref<SceneObject> FIELD(canvasRef); // above the guest: a picture of the order
	Ref<Image> FIELD(recipeImage);
	Ref<Model> FIELD(tray);   // in the guest's hands
	Ref<Model> FIELD(burger);
	Ref<SceneObject> FIELD(bag); // for a burger to take along
	Ref<Particles> FIELD(hearts); // shown when the guest gets the burger
	std::vector<SoundName> FIELD(thanksSounds);
	SoundName FIELD(payingSound){"till"};
	SoundName FIELD(eatSound){"eat"};

	int recipeID = -1;
	CafeCustomerOrderCategory cafeCustomerCategory = CafeCustomerOrderCategory::TakeAway;
	OrderState orderState = OrderState::None;

	void Order(int recipe);
	void OnAtCounter() override;
	void OnArrived() override;
	Routine BeServed(); // fetches the burger, eats and leaves
	void OnRejectCustomerAtQueue();
	void OPERATION(OnSitAnimationComplete)() { isSeated = true; }
	void OPERATION(OnStandAnimationComplete)() { isSeated = false; }

private:
	Routine Eat();
	void TakeTray(int slot);
	Routine StepTo(Vec3 place);
	void FreeSeat();

	Seat seat;
	bool isSeated = false;
};
