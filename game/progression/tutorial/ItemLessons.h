#pragma once

struct ItemKey;

// What lessons allow and hear of boxes and of the things in them.
namespace ItemLessons {

bool MayUnpack(const ItemKey& item); // a new farm is unpacked in a fixed order

void OnBoxPicked(const ItemKey& item);
void OnBoxOpened(const ItemKey& item);
void OnBoxOpenedByRestocker(const ItemKey& item);
void OnItemPicked(const ItemKey& item);
void OnItemPlaced(const ItemKey& item);

}
