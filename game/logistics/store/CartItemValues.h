#pragma once
#include "engine/core/Behaviour.h"
#include "game/catalogue/CategoryName.h"

class Image;
class ItemDatabase;
class Label;
class StoreItemUIBase;

// One row of the cart.
class CartItemValues : public Behaviour {
public:
	static constexpr int mostUnits = 999; // largest number of boxes of one item in an order

	Ref<Label> FIELD(itemName);
	Ref<Label> FIELD(cartTotalUnits);
	Ref<Label> FIELD(cartItemPrice);
	Ref<SceneObject> FIELD(mainCartItem); // is destroyed with the row

	int itemCount = 0; // boxes
	Ref<ItemDatabase> itemData;
	Ref<StoreItemUIBase> storeItemBtnRef;

	void SetCartItemData(Ref<StoreItemUIBase> card, Ref<ItemDatabase> item, int count);
	void UpdateCartItemData(Ref<StoreItemUIBase> card, int countToAdd);
	void UpdateCartItemData(int countToAdd);
	void OPERATION(OnRemoveItemFromCart)();
	void OnDeleteAllItems() { itemCount = 0; }

private:
	void ShowCount();
};

// One row of the cart on the delivery checkout, where the number of boxes can be changed.
class CheckoutCartItemValues : public Behaviour {
public:
	Ref<Label> FIELD(itemName);
	Ref<Label> FIELD(cartTotalUnits);
	Ref<Label> FIELD(cartItemPrice);
	Ref<Image> FIELD(cartItemImg);

	int itemCount = 0;
	Ref<ItemDatabase> itemData;
	Ref<CartItemValues> cartItemBar;

	void SetCheckoutCartItemData(Ref<CartItemValues> cartRow);
	void OPERATION(OnRemoveItemFromCart)();
	void OPERATION(OnUpdateItemCount)(int val);

private:
	void ShowCount();
};

// A line of the cart as plain values.
struct CartItemFields {
	CategoryName FIELD(itemCatId) = CategoryName::Animal;
	int FIELD(itemSubCatId) = 0;
	int FIELD(itemId) = 0;
	int FIELD(itemPrice) = 0;
	int FIELD(itemQuantity) = 0;
	std::string FIELD(itemName);
};
