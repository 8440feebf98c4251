/*
 * Looks at an inner pool tile with dirty water and then with none, and checks that the paint hint
 * shows just for the empty pool.
 */
#include "game/business/grounds/PaintedSurface.h"
#include "game/roadside/pool/PoolManager.h"
#include "game/ui/UIController.h"
#include "tests/FarmTest.h"

class PoolTest : public FarmTest {
protected:
	static void SetUpTestSuite() { Start("maps/beach"); }
};

TEST_F(PoolTest, TilesAskForPaintOnceTheDirtyWaterIsOut) {
	const Vec3 tile = PoolManager::instance->innerTiles->Object()->Child(0)->Position();
	for (const PoolWaterStatus water : {PoolWaterStatus::Dirty, PoolWaterStatus::Empty}) {
		PoolManager::instance->poolSaveableData->poolWaterStatus = water;
		farm->Look(tile.x, tile.z - 1.6f, 55, 0);
		const Ref<Label> hint = UIController::instance->hoverItemNameText;
		// The text alone isn't enough: the label must also be visible in the scene.
		const bool asks = hint->Object()->IsActiveInScene() && hint->text == "Select Paint Brush To Paint Inner Tiles!";
		EXPECT_EQ(asks, water == PoolWaterStatus::Empty);
	}
}
