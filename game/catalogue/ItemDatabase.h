#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "game/catalogue/ItemKey.h"

#include <map>

// What can be bought: the template that never wakes behind every copy of an item in the world. Items are
// told apart by main category, sub-category and item id.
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

// Sold in boxes, but carried and stocked one by one.
class ISingleItemPrefabProvider {
public:
	virtual ~ISingleItemPrefabProvider() = default;
	virtual Ref<SceneObject> GetSingleItemPrefab() const = 0;
};

Ref<SceneObject> UnitOf(const Ref<ItemDatabase>& item); // its template; none when it isn't carried one by one

struct ItemSubCategories {
	std::vector<Ref<ItemDatabase>> items; // as they were loaded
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

// How the store shows a category; the place in the list is the category's number, in the inner list the sub-category id.
struct CategoryUIData {
	std::string FIELD(catName);
	SpriteName FIELD(catSprite);
	std::vector<SubCategoryUIData> FIELD(subCategoriesUIData);
};
