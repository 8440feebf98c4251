/*
 * Holds a catalogue entry in one flat class, where prices, prefabs, texts and gun data stand side
 * by side. Key joins the three ids into the ItemKey that names the entry.
 */
#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "game/catalogue/ItemKey.h"

enum class ItemQuality { Basic, Average, Premium };

// An entry of the catalogue in its older form, which only gun parts still use.
class ItemData : public Behaviour {
public:
	CategoryName FIELD(mainCatID) = CategoryName::Animal;
	int FIELD(subCatID) = 0;
	int FIELD(itemID) = 0;
	std::string FIELD(itemName);
	std::string FIELD(subCatName);
	ItemQuality FIELD(itemQuality) = ItemQuality::Basic;
	int FIELD(unlockLevel) = 0;
	int FIELD(itemPrice) = 0;
	float FIELD(itemSellingPrice) = 0;
	float FIELD(unitItemPurPrice) = 0;
	int FIELD(itemquantity) = 1;
	bool FIELD(oneTimePurchaseItem) = false;
	bool FIELD(isSpawnOnSelection) = false;
	bool FIELD(isContestItem) = false;
	SpriteName FIELD(itemSprite);
	Ref<SceneObject> FIELD(itemBoxPrefab);
	Ref<SceneObject> FIELD(itemPrefab);
	Ref<SceneObject> FIELD(singleItemPrefab);
	Ref<SceneObject> FIELD(itemUIPrefab);
	MaterialName FIELD(PaintMaterial);
	std::string FIELD(descriptionTxt);
	// Starts at -1, as gunPartType does, which keeps an unset entry apart from type 0.
	int FIELD(gunType) = -1;
	int FIELD(gunPartType) = -1;
	float FIELD(gunPartStrength) = 0;

	// An entry without ids gets the key of category Animal with 0 and 0, not an invalid one.
	ItemKey Key() const { return {mainCatID, subCatID, itemID}; }
};
