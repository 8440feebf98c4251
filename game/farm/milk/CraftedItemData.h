#pragma once
#include "engine/core/Asset.h"
#include "engine/core/SceneObject.h"
#include "game/catalogue/ItemTypes.h"

// A kind of thing that the farm makes itself.
struct CraftedItemData : Record {
	std::string FIELD(craftItemName);
	SpriteName FIELD(craftItemSprite);
	CustomerItemType FIELD(craftItemType) = CustomerItemType::None;
	Ref<SceneObject> FIELD(craftItemPrefab);
	float FIELD(basePrice) = 0;
};

struct MilkCraftedItemData : CraftedItemData {
	AnimalType FIELD(animalType) = AnimalType::Cow;
};
