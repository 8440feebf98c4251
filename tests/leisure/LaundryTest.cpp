/*
 * Loads a saved beach farm with a laundry and checks how its furniture, baskets and customers
 * answer the player. Most tests act through Tap, which aims the player at a thing, interacts and
 * returns the message on the screen. The others let the farm run until a machine or a customer
 * reaches the state they need. Each test gets a fresh world, so what one test moves or reserves
 * doesn't reach the next.
 */
#include "engine/audio/Sounds.h"
#include "game/leisure/laundry/DirtyClothCounter.h"
#include "game/leisure/laundry/LaundaryBucket.h"
#include "game/leisure/laundry/LaundaryCleanClothRack.h"
#include "game/leisure/laundry/LaundaryCustomer.h"
#include "game/leisure/laundry/LaundaryCustomerManager.h"
#include "game/leisure/laundry/LaundaryMachine.h"
#include "game/leisure/laundry/LaundaryManager.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/tools/HeldTool.h"
#include "game/player/tools/ToolsManager.h"
#include "game/ui/Hud.h"
#include "game/ui/UIController.h"
#include "tests/PlayedFarm.h"

#include <gtest/gtest.h>

// A closed laundry with a washer that runs, an empty dryer and a full rack.
class LaundryTest : public testing::Test {
protected:
	// Counts within one type of furniture, so washer and dryer are machines 0 and 1. A missing
	// piece throws instead of giving a wrong one.
	template<class T> static Ref<T> Piece(std::size_t index = 0) { return LaundaryManager::instance->Furniture<T>().at(index); }

	// Taps the thing, and returns what the player is told.
	static std::string Tap(const Ref<ItemPickandPlace>& thing) {
		const Ref<PlayerInteraction> player = PlayerInteraction::instance;
		// The old message has to go first, or a tap that says nothing would return the answer to
		// the tap before it.
		UIController::instance->TurnOffInstruction();
		// The target is set directly, so the player needs neither to stand near the thing nor to
		// look at it.
		player->interactingObj = thing->Object();
		player->currentInteractingObj = thing->Find<InteractableObjects>();
		// Cleared so that afterwards it holds only what this hover offers; a test may read it
		// after the tap.
		lookOffer = {};
		player->currentInteractingObj->OnHoverItems();
		player->OnInteract();
		return UIController::instance->instructionsText->text;
	}

	// The farm is built in this world, so the world has to be declared first: members are made in
	// this order and destroyed in reverse.
	World world{PROJECT "/content"};
	PlayedFarm farm{world, "beach-laundry-full", "maps/beach"};
};

TEST_F(LaundryTest, AnswersATapByWhatThePlayerHolds) {
	const Ref<GameController> game = GameController::instance;
	const Ref<DirtyClothCounter> counter = Piece<DirtyClothCounter>();
	const Ref<LaundaryCleanClothRack> rack = Piece<LaundaryCleanClothRack>();
	const Ref<LaundaryMachine> washer = Piece<LaundaryMachine>(0), dryer = Piece<LaundaryMachine>(1);
	ASSERT_EQ(washer->CurrentStatus(), MachineStatus::Working);
	// The answers expected of the counter below depend on a basket standing on it.
	counter->Put(LaundaryManager::instance->laundaryBuckets.at(0), 0);

	// The three texts are the answers while the player pushes a trolley, holds a tool and holds
	// some unrelated thing. An empty text means that the tap gives no message.
	const struct { Ref<ItemPickandPlace> thing; std::string atTrolley, withTool, withThing; } cases[] = {
		{counter, "Counter Is Occupied", "", "Counter Is Occupied"},
		{washer, "", "", ""},
		{dryer, "", "", ""},
		{rack, "", "", "Can Not Place This Item In Rack"},
		{rack->At(0), "Cannot Pick Item While On Trolley!", "Already Picked A Tool", "Item Already Picked"},
	};
	for (const auto& expected : cases) {
		const std::string name = expected.thing->Object()->name;
		game->SetTrolleyMounting(true);
		EXPECT_EQ(Tap(expected.thing), expected.atTrolley) << name;
		// Each state is undone before the next one, so that every answer has a single cause.
		game->SetTrolleyMounting(false);

		UIController::instance->OnClickToolsButton(dustBinTool);
		EXPECT_EQ(Tap(expected.thing), expected.withTool) << name;
		ToolsManager::instance->DeactivateAllTools();

		// A bare item that is no basket, so no piece of furniture has a use for it.
		game->currentPicketItem = NewObject("thing");
		game->currentPicketItem->Add<ItemPickandPlace>();
		EXPECT_EQ(Tap(expected.thing), expected.withThing) << name;
		// The hand is emptied before the object is destroyed, so the game doesn't go on holding a
		// dead thing.
		Destroy(std::exchange(game->currentPicketItem, none));
	}

	EXPECT_EQ(Tap(washer), "");
	// Has to be read before the next tap, which clears the offer.
	EXPECT_EQ(lookOffer.hint, "") << "a running machine";
	EXPECT_EQ(Tap(counter), "Counter Is Occupied");
	EXPECT_TRUE(game->HoldsNothing());
}

TEST_F(LaundryTest, CustomersCountAsWaitingUntilTheyHaveTheirClothesBack) {
	const Ref<LaundaryCustomerManager> customers = LaundaryCustomerManager::instance;
	// One customer is expected for each basket in the saved laundry.
	const int orders = int(LaundaryManager::instance->laundaryBuckets.size());
	EXPECT_EQ(customers->customersInWaiting, orders) << "after a restart";
	const Ref<LaundaryBucket> basket = LaundaryManager::instance->laundaryBuckets.at(0);
	const Ref<LaundaryCustomer> owner = basket->laundaryCustomer;
	ASSERT_TRUE(owner->CallCustomerToPickOrder());
	// Puts the customer at the first place of the queue, which spares the test the walk.
	owner->Object()->SetPosition(owner->queue->places.at(0).queuePoint->Position());
	ASSERT_TRUE(farm.RunUntil([&] { return customers->GetCustomerAtCounter() == owner; }, 5));
	EXPECT_EQ(customers->customersInWaiting, orders) << "counted again in the queue";
	// Only the handing over of the clothes lowers the count, not the call or the arrival at the
	// counter.
	owner->OnOrderCollected(basket, false);
	EXPECT_EQ(customers->customersInWaiting, orders - 1);
}

TEST_F(LaundryTest, FreeHandsMoveTheRackWithItsBaskets) {
	const Ref<LaundaryCleanClothRack> rack = Piece<LaundaryCleanClothRack>();
	const Ref<LaundaryBucket> basket = rack->At(0);
	Tap(basket);
	EXPECT_EQ(GameController::instance->currentPicketItem, basket->Object());
	Tap(rack); // puts the basket back
	// No time passes since the tap before, so this one counts as the second half of a double tap
	// and must not lift the rack.
	Tap(rack);
	EXPECT_FALSE(GameController::instance->currentPicketItem) << "a double tap puts the basket back and takes up the rack";
	// After this pause the next tap is a new one, and it takes the rack.
	farm.Run(1);
	Tap(rack);
	EXPECT_EQ(GameController::instance->currentPicketItem, rack->Object());
	EXPECT_FALSE(basket->Find<Collider>()->IsEnabled()) << "the basket is in the way of the player who looks for a place";
}

TEST_F(LaundryTest, AMachineToWhichAWorkerComesSaysSo) {
	const Ref<LaundaryMachine> washer = Piece<LaundaryMachine>();
	// Long enough for the washer, which is running in the saved farm, to finish.
	farm.Run(40);
	ASSERT_EQ(washer->CurrentStatus(), MachineStatus::TaskComplete);
	// Reserves what lies in the machine, as a worker does on the way to it.
	washer->At(0)->TryReserve(1);
	EXPECT_EQ(Tap(washer), "Machine Is Already Occupied By Employee!");
	// A tool in the hand doesn't get round the reservation.
	UIController::instance->OnClickToolsButton(sellTool);
	EXPECT_EQ(Tap(washer), "Machine Is Already Occupied By Employee!");
}

TEST_F(LaundryTest, AMachineRingsWhenItIsDone) {
	const Ref<LaundaryMachine> washer = Piece<LaundaryMachine>();
	ASSERT_TRUE(farm.RunUntil([&] { return washer->CurrentStatus() == MachineStatus::TaskComplete; }, 40));
	// Leaves the sound a moment to start. It is looked for among the sounds still playing, so a
	// long wait here could miss it.
	farm.Run(0.3f);
	EXPECT_TRUE(std::ranges::any_of(Sounds::All().playing, [](const PlayingSound& sound) { return sound.sound == "washer_done"; }));
}
