#pragma once
#include "game/catalogue/ItemKey.h"

// Tells the farm's lessons which things the player took up and placed, and tells other code which are placed.
// `area`: the part of the tutorial; the coop's lesson has one of its own.
namespace PlacingLessons {

inline constexpr const char* firstOrder = "Farm_ItemPlace";
inline constexpr const char* coop = "Farm_PlaceEggInCoop";

void OnTaken(const ItemKey& item, const char* area = firstOrder);
void OnPlaced(const ItemKey& item, const char* area = firstOrder);
bool IsPlaced(const ItemKey& item, const char* area = firstOrder);

}
