#include "game/leisure/laundry/LaundaryBucket.h"
#include "game/leisure/laundry/LaundaryCleanClothRack.h"
#include "game/leisure/laundry/LaundaryManager.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/ui/Hud.h"
#include "game/ui/UIController.h"
#include "tests/PlayedFarm.h"

#include <gtest/gtest.h>

// A closed laundry with a washer that runs, an empty dryer and a full rack.
class LaundryTest : public testing::Test {
protected:
	template<class T> static Ref<T> Piece(std::size_t index = 0) { return LaundaryManager::instance->Furniture<T>().at(index); }

	// Taps the thing, and returns what the player is told.
	static std::string Tap(const Ref<ItemPickandPlace>& thing) {
		const Ref<PlayerInteraction> player = PlayerInteraction::instance;
		UIController::instance->TurnOffInstruction();
		player->interactingObj = thing->Object();
		player->currentInteractingObj = thing->Find<InteractableObjects>();
		lookOffer = {};
		player->currentInteractingObj->OnHoverItems();
		player->OnInteract();
		return UIController::instance->instructionsText->text;
	}

	World world{PROJECT "/content"};
	PlayedFarm farm{world, "beach-laundry-full", "maps/beach"};
};

TEST_F(LaundryTest, FreeHandsMoveTheRackWithItsBaskets) {
	const Ref<LaundaryCleanClothRack> rack = Piece<LaundaryCleanClothRack>();
	const Ref<LaundaryBucket> basket = rack->At(0);
	Tap(basket);
	EXPECT_EQ(GameController::instance->currentPicketItem, basket->Object());
	Tap(rack); // puts the basket back
	Tap(rack); // while the basket still glides to its place
	EXPECT_EQ(GameController::instance->currentPicketItem, rack->Object());
	farm.Run(1);
	EXPECT_FALSE(basket->Find<Collider>()->IsEnabled()) << "the basket is in the way of the player who looks for a place";
}
