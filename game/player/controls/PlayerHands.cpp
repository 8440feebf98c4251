#include "game/player/controls/PlayerHands.h"

#include "engine/core/Register.h"
#include "engine/render/Model.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/shell/Permissions.h"
#include "game/shell/app/GameController.h"
#include "game/ui/UIController.h"

REGISTER(PlayerHands)

void PlayerHands::OnFirstFrame() {
	forBoxes = carrying->model.name;
	carrying->HoldOnJoint("item", ""); // what is carried is there itself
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
		HoldLow(broom->IsActive() || !PlayerInteraction::instance->IsEnabled()); // or he serves at a counter
	const bool maySell = game && !held && !game->currentPickedTool && May(Permission::Sell);
	if (const Ref<UIController> screen = UIController::instance)
		screen->sellItemBtn->Activate(maySell); // whoever takes or sells something hides it
}

// What is carried sinks into walls and counters as little as the hands do. Pieces may leave it meanwhile.
void PlayerHands::ShowInFront(Ref<SceneObject> held) {
	for (const Ref<Model>& model : std::exchange(inFront, held ? held->FindAllBelow<Model>() : std::vector<Ref<Model>>()))
		if (model)
			model->isInHands = false;
	for (const Ref<Model>& model : inFront)
		model->isInHands = true;
}

// Out of sight.
void PlayerHands::HoldLow(bool isLow) {
	const Ref<GameController> game = GameController::instance;
	for (const Ref<SceneObject>& held : {game->parentOFPickedObj, game->toolParent, carrying->Object()})
		held->SetLocalPosition({0, isLow ? -2.f : 0.f, 0});
}
