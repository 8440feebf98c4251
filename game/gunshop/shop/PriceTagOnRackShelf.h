#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

class GunShopRackShelf;
class Image;
class Label;
struct GunShopitem;

// A shelf's price tag: a tap opens the panel on which the player sets another price.
class PriceTagOnRackShelf : public Behaviour, public InteractableObjects {
public:
	Ref<Image> FIELD(itemImg);
	Ref<Label> FIELD(sellingPriceTxt);
	SoundName FIELD(priceSound){"price_change"};

	void OnHoverItems() override;
	void OnInteract() override;

	void Show(const GunShopitem& item); // call it when the first toy comes onto the empty shelf
	void Hide();
	void SetChangePrice(int price);
	void SetSellingPrice(int price);

private:
	Ref<GunShopRackShelf> Shelf() const;
};
