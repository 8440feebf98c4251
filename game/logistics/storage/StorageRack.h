#pragma once
#include "game/business/furniture/GoodsRack.h"
#include "game/business/furniture/GoodsShelf.h"

class Box;

// A rack for boxes of all kinds. A tap moves it, with all that stands on it.
class StorageRack : public GoodsRack {
public:
	bool PutBack(Ref<Box> box); // puts a saved box into its old place; false: that is taken or doesn't exist
	void Release(int shelf, Ref<SceneObject> box);

	void OnHoverItems() override;
	void OnInteract() override;

protected:
	void OnJoin() override;
	void OnLeave() override;
};

// A shelf of a storage rack. A tap puts the player's box there.
class RackShelf : public GoodsShelf {
public:
	Ref<SceneObject> FIELD(placersContainer); // each child is a place

	int InitializeShelf(int index, Ref<GoodsRack> rack) override;
	void OnHoverItems() override;
	void OnInteract() override;

	void Put(Ref<Box> box, int place);
	void Release(Ref<SceneObject> box);

private:
	std::string RefusalReason() const; // why the player can't put what he holds here; "": he can
};
