#pragma once

struct ItemKey;

// Tells code which box the player may open, and tells lessons which boxes and things he has picked, opened and placed.
namespace ItemLessons {

bool MayUnpack(const ItemKey& item); // returns whether the box may be opened now: on a new farm, the first ones come in a fixed order

void OnBoxPicked(const ItemKey& item);
void OnBoxOpened(const ItemKey& item);
void OnBoxOpenedByRestocker(const ItemKey& item);
void OnItemPicked(const ItemKey& item);
void OnItemPlaced(const ItemKey& item);

}
