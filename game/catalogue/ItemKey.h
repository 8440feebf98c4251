#pragma once
#include "game/catalogue/CategoryName.h"

#include <string>
#include <vector>

// Names an item of the catalogue. Lessons and rewards write it as "Food_1_0".
struct ItemKey {
	static constexpr int any = -1; // all of a category or sub-category

	CategoryName category{};
	int subCategory = 0, item = 0;

	bool operator==(const ItemKey&) const = default;
	bool Names(const ItemKey& one) const {
		return category == one.category && (subCategory == any || subCategory == one.subCategory) && (item == any || item == one.item);
	}
};

std::string ToText(const ItemKey& key);

std::vector<std::string> WordsOf(const std::string& id); // "Food", "1", "0"

// Reads a key from its two or three words. Returns false if one of them is wrong, and logs which.
bool ReadItemKey(const std::vector<std::string>& words, ItemKey& key, const char* categoryFault = "Invalid SubCat Id");
