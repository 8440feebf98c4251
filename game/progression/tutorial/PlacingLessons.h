#pragma once
#include "game/catalogue/ItemKey.h"

// What lessons hear of things that are taken up and placed on the farm, and whether one was placed already, as those that
// come after it ask. The coop has its own area of the tutorial.
namespace PlacingLessons {

inline constexpr const char* firstOrder = "Farm_ItemPlace";
inline constexpr const char* coop = "Farm_PlaceEggInCoop";

void OnTaken(const ItemKey& item, const char* area = firstOrder);
void OnPlaced(const ItemKey& item, const char* area = firstOrder);
bool IsPlaced(const ItemKey& item, const char* area = firstOrder);

}
