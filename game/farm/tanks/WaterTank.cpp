/*
 * Takes only water bottles, and refuses the player's touch with a tutorial hint until the item
 * {Food, 0, 0} counts as placed.
 */
#include "game/farm/tanks/WaterTank.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavObstacle.h"
#include "game/catalogue/GoodsItemData.h"
#include "game/farm/tanks/WaterBottle.h"
#include "game/ui/Hud.h"

REGISTER(WaterTank)

Ref<TankBottle> WaterTank::FindBottle(Ref<SceneObject> object) const { return object->Find<WaterBottle>(); }

bool WaterTank::MayTouch() {
	if (PlacingLessons::IsPlaced({CategoryName::Food, 0, 0}))
		return true;
	Say(followTutorial);
	return false;
}
