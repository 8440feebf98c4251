/*
 * Plays guests who come by car and guests of the other businesses on the beach map, which the
 * suite starts once for its tests. The first test builds a small road from a hand-made guest, car
 * and points, then follows each guest by his state until he has paid and gone. The second spawns
 * guest templates one by one and looks at their animation on the way.
 */
#include "engine/navigation/NavAgent.h"
#include "engine/render/Animator.h"
#include "game/business/cars/RoadVehicle.h"
#include "game/business/customers/Customers.h"
#include "game/motel/walkins/Customer.h"
#include "game/motel/walkins/VehicleController.h"
#include "game/shell/PlayerDataManager.h"
#include "tests/FarmTest.h"

class WalkInTest : public FarmTest {
protected:
	static void SetUpTestSuite() { Start("maps/beach"); }

	static Ref<SceneObject> PointAt(float x, float z) {
		const Ref<SceneObject> point = NewObject("point");
		point->SetPosition({x, 0, z});
		return point;
	}
};

// A car brings a guest, who gets a room, pays and walks back. Then the next one comes.
TEST_F(WalkInTest, GuestsComeOneAfterTheOther) {
	const Ref<SceneObject> guest = Spawn(Template("beach/people/Swimmer")), car = NewObject("car");
	const Ref<Customer> character = guest->Add<Customer>();
	character->officePosition = {PointAt(-20, -18)};
	character->StayTime = 2;
	car->Add<RoadVehicle>();
	// The guest and the car are patterns for the road. Inactive, the guest isn't taken for a
	// visitor by present().
	guest->Deactivate();
	car->Deactivate();
	const Ref<VehicleController> road = NewObject("road")->Add<VehicleController>();
	road->characterPrefabs = {guest};
	road->carPrefabs = {car};
	road->carPaths = {{{PointAt(-24, -2), PointAt(-24, -12)}}};
	road->spawnInterval = 1;

	const auto present = [] {
		for (const Ref<Customer>& customer : Scene()->FindAllBelow<Customer>())
			if (customer->Object()->IsActive())
				return customer;
		return Ref<Customer>();
	};
	road->SpawnCar();
	// SpawnCar is called just once, so the second guest has to come without it.
	for (int visit = 0; visit < 2; visit++) {
		ASSERT_TRUE(farm->RunUntil([&] { return present() && present()->state == CustomerState::WaitingInOffice; }, 30));
		// Read anew in each visit, so that each guest has to pay 100 of his own.
		const int money = PlayerDataManager::instance->playerData->playerCoin;
		present()->GoCustomerInAssignedRoom();
		ASSERT_TRUE(farm->RunUntil([&] { return !present(); }, 30));
		EXPECT_EQ(PlayerDataManager::instance->playerData->playerCoin, money + 100);
	}
}

// The guests of each business have an animator of their own, with its own value for walking.
TEST_F(WalkInTest, GuestsOfAllBusinessesPlayTheirWalk) {
	for (const std::string business : {"cafe", "gym", "laundry", "pool", "shoppers", "guests"})
		for (const std::string& name : TemplatesIn("beach/people/" + business)) {
			const Ref<SceneObject> guest = Spawn(Template(name));
			guest->SetPosition({-20, 0, -10});
			const Ref<Customers> customer = guest->Find<Customers>();
			ASSERT_TRUE(customer) << name;
			// From z -10 to z -18 is a way of 8, so the guest should still be walking after 0.5.
			customer->WalkTo(PointAt(-20, -18));
			farm->Run(0.5f);
			EXPECT_EQ(guest->Find<Animator>()->State(), "walk") << name;
			Destroy(guest);
		}
}
