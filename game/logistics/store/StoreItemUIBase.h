#pragma once
#include "engine/core/Behaviour.h"

class Image;
class ItemDatabase;
class Label;

// A card of the store: one item, how many boxes of it, and the button that puts them into the cart.
class StoreItemUIBase : public Behaviour {
public:
	static inline int totalBill = 0; // the price of the whole cart

	Ref<Label> FIELD(itemName);
	Ref<Label> FIELD(itemPrice);
	Ref<Label> FIELD(itemQuantaity);
	Ref<Label> FIELD(totalPrice);
	Ref<Label> FIELD(quantaityText); // units in a box
	Ref<Label> FIELD(reqLevelText);
	Ref<Image> FIELD(itemImage);
	Ref<SceneObject> FIELD(lockImage);
	Ref<SceneObject> FIELD(minusButton);
	Ref<SceneObject> FIELD(plusButton);
	Ref<SceneObject> FIELD(addToCartButton);

	int selectedUnits = 1;
	int cartUnitCount = 0;
	int reqLevel = 0;
	int indexInParentList = 0; // its place on the page, the cheapest first
	Ref<ItemDatabase> itemData;
	Ref<SceneObject> cartItemBar; // its row in the cart

	void OnFirstFrame() override;

	virtual void SetItemUI(Ref<ItemDatabase> item, int index);
	virtual void OnInitSpecific() = 0;
	virtual void UpdateItemUI();
	virtual void OnAddToCartBtnPress();

	void OPERATION(IncrementQuantity)();
	void OPERATION(DecrementQuantity)();
	void CalculateTotalPriceAdd();
	void UpdateQuantityUI();
	void ResetValuesOnRemove();
	Ref<SceneObject> GetAddToCartButton() const { return addToCartButton; }
};
