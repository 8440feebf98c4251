#pragma once
#include "engine/ui/Widget.h"
#include "engine/ui/Widgets.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/items/ItemSavingProps.h"
#include "tests/PlayedGame.h"

// Presses a button as a finger does.
inline void TouchButton(Ref<SceneObject> object) {
	const Ref<Button> button = object->Find<Button>();
	RunAll(button->down, *button, button->value);
	button->Press();
}

// The whole game for tests, with items for the player to hold, and a player who can be placed and turned.
class PlayedFarm : public PlayedGame {
public:
	explicit PlayedFarm(World& world, const std::string& scenarioData = "", const std::string& firstScene = "Menu") : PlayedGame(world, scenarioData, firstScene), world(world) { Begin(); }

	void Run(float seconds) {
		for (float time = 0; time < seconds; time += 0.02f)
			world.Frame(0.02);
	}

	// Returns a new item, as if it were just unpacked for the player.
	static Ref<ItemPickandPlace> NewItem(CategoryName category, int subCategory, int id) {
		const Ref<ItemDatabase> entry = GameManager::instance->GetItem(category, subCategory, id);
		const Ref<SceneObject> object = Spawn(entry->itemPrefab);
		object->Activate();
		const Ref<ItemPickandPlace> item = object->Find<ItemPickandPlace>();
		item->BecomeItem(*entry);
		item->SetSpawnedItemProp(entry, object);
		item->AddItemToSavingList();
		return item;
	}

	// Puts the player at x, z and turns the view to these angles in degrees.
	void Look(float x, float z, float down, float around) {
		const Ref<SceneObject> place = NewObject("place");
		place->SetPosition({x, 0, z});
		place->SetRotation(Quat::FromAngles({down, around, 0}));
		Controlsmanager::instance->ChangePlayerPosition(place);
		Destroy(place);
		Run(0.8f);
	}

private:
	World& world;
};
