#include "game/player/controls/PlayerHands.h"

#include "engine/core/Register.h"
#include "engine/render/Model.h"
#include "engine/ui/Widgets.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/items/StockerInterfaces.h"
#include "game/player/tools/ToolsManager.h"
#include "game/shell/Permissions.h"
#include "game/shell/app/GameController.h"
#include "game/ui/UIController.h"

#include <algorithm>
#include <cmath>

REGISTER(PlayerHands)

static constexpr Vec3 outOfSight{0, -2, 0};

void PlayerHands::OnFirstFrame() {
	forBoxes = carrying->model.name;
	carrying->HoldOnJoint("item", ""); // hides the model's own item, since the carried thing is shown there
}

void PlayerHands::OnEveryFrame() {
	const Ref<GameController> game = GameController::instance;
	const Ref<SceneObject> held = game ? game->currentPicketItem : none;
	const bool isInHand = held && held->Parent() == game->parentOFPickedObj;
	const Ref<ItemPickandPlace> item = isInHand ? held->Find<ItemPickandPlace>() : none;
	if (item)
		carrying->Show(item->hands.IsEmpty() ? forBoxes : item->hands.name);
	carrying->Object()->Activate(isInHand && !game->currentPickedTool);
	ShowInFront(isInHand ? held : none);
	if (game)
		Hold(broom->IsActive() || !PlayerInteraction::instance->IsViewOwn() ? outOfSight : Sway()); // hidden with the broom, at counters and at the range
	const bool maySell = game && game->HoldsNothing() && May(Permission::Sell) && ToolsManager::instance->SoldByButton();
	if (const Ref<UIController> screen = UIController::instance)
		screen->sellItemBtn->Activate(maySell); // set in every frame, since other code hides the button when something is taken or sold
}

// Draws the carried thing in front of walls and counters, like the hands. Parts that it has lost since the last frame are drawn as usual again.
void PlayerHands::ShowInFront(Ref<SceneObject> held) {
	for (const Ref<Model>& model : std::exchange(inFront, held ? held->FindAllBelow<Model>() : std::vector<Ref<Model>>()))
		if (model)
			model->isInHands = false;
	for (const Ref<Model>& model : inFront)
		model->isInHands = true;
}

// Returns where the hands are held: they sway with the player's steps, and lag behind when he turns.
Vec3 PlayerHands::Sway() {
	constexpr float following = 12, reach = 0.1f, farthest = 0.05f, easing = 8, strideRate = 7, aside = 0.011f, down = 0.007f;
	const Quat look = Object()->Rotation();
	lastLook = Lerp(lastLook, look.Forward(), following * FrameTime());
	const Vec3 behind = look.Inverse() * lastLook * reach, lag{behind.x, behind.y, 0};
	pace += (Controlsmanager::instance->joystick->Direction().Length() - pace) * std::min(1.f, easing * FrameTime());
	stride += strideRate * FrameTime();
	return lag * (farthest / std::max(farthest, lag.Length())) + Vec3{std::sin(stride) * aside, std::sin(2 * stride) * down, 0} * pace;
}

void PlayerHands::Hold(Vec3 place) {
	const Ref<GameController> game = GameController::instance;
	for (const Ref<SceneObject>& held : {game->parentOFPickedObj, game->toolParent, carrying->Object()})
		held->SetLocalPosition(place);
}
