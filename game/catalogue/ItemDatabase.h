#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "game/catalogue/ItemKey.h"

#include <map>

// An item that the store sells. It stays a template and is never in the scene; items there are made from its prefabs.
// Main category, sub-category and item id together name it.
class ItemDatabase : public Behaviour {
public:
	CategoryName FIELD(mainCatID) = CategoryName::Animal;
	int FIELD(subCatId) = 0;
	int FIELD(itemID) = 0;
	std::string FIELD(itemName);
	int FIELD(unlockLevel) = 0;
	int FIELD(buyPrice) = 0;     // for one box
	int FIELD(itemquantity) = 1; // units in one box
	SpriteName FIELD(itemSprite);
	Ref<SceneObject> FIELD(itemBoxPrefab);
	Ref<SceneObject> FIELD(itemPrefab);
	float FIELD(itemSellingPrice) = 0; // for one unit

	Ref<SceneObject> uiItemObject; // its card in the store

	ItemKey Key() const { return {mainCatID, subCatId, itemID}; }
};

// Implemented by items that are sold in boxes, but carried and stocked one by one.
class ISingleItemPrefabProvider {
public:
	virtual ~ISingleItemPrefabProvider() = default;
	virtual Ref<SceneObject> GetSingleItemPrefab() const = 0;
};

Ref<SceneObject> UnitOf(const Ref<ItemDatabase>& item); // the template of a single one; none if the item isn't carried one by one

struct ItemSubCategories {
	std::vector<Ref<ItemDatabase>> items; // in the order of loading
	int subCatId = 0;
	int reqLevel = 0;
};

// One main category of the catalogue.
struct ItemCategories {
	std::map<int, ItemSubCategories> subCategories;

	Ref<ItemDatabase> GetItem(int subCatId, int itemId) const;
	bool IsSubCategoryAvailable(int subCatId) const { return subCategories.contains(subCatId); }
};

struct SubCategoryUIData {
	std::string FIELD(subName);
	int FIELD(reqLevel) = 0;
	SpriteName FIELD(subSprite);
	bool FIELD(mustHave) = false;
	Ref<SceneObject> FIELD(itemUIPrefab); // the store card of its items
};

// How the store shows a category. Its place in the list is the category's number; places in the inner list are sub-category ids.
struct CategoryUIData {
	std::string FIELD(catName);
	SpriteName FIELD(catSprite);
	std::vector<SubCategoryUIData> FIELD(subCategoriesUIData);
};
