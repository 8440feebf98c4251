#pragma once

struct ItemKey;

// What lessons allow for boxes and the things in them, and what they are told of them.
namespace ItemLessons {

bool MayUnpack(const ItemKey& item); // the first boxes of a new farm are opened in a fixed order

void OnBoxPicked(const ItemKey& item);
void OnBoxOpened(const ItemKey& item);
void OnBoxOpenedByRestocker(const ItemKey& item);
void OnItemPicked(const ItemKey& item);
void OnItemPlaced(const ItemKey& item);

}
