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

bool MayPickAnimal(bool isInPen); // the first one stays where it is, so that the lessons find it
void OnAnimalPicked(const ItemKey& animal);
bool OnAnimalSettled(const ItemKey& animal); // true when it was a lesson

}
