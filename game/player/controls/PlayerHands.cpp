#include "game/player/controls/PlayerHands.h"

#include "engine/core/Register.h"
#include "engine/render/Model.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/shell/app/GameController.h"

REGISTER(PlayerHands)

void PlayerHands::OnFirstFrame() {
	carrying->HoldOnJoint("item", ""); // what is carried is there itself
}

void PlayerHands::OnEveryFrame() {
	const Ref<GameController> game = GameController::instance;
	const Ref<SceneObject> held = game ? game->currentPicketItem : none;
	const bool isInHand = held && held->Parent() == game->parentOFPickedObj;
	carrying->Object()->Activate(isInHand && !game->currentPickedTool);
}
