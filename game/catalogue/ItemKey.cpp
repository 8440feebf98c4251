/*
 * Turns item keys into text and reads them back from words split at underscores.
 */
#include "game/catalogue/ItemKey.h"

#include "engine/core/Log.h"

#include <sstream>

std::string ToText(const ItemKey& key) {
	return Format("{0}_{1}_{2}", key.category, key.subCategory, key.item);
}

std::vector<std::string> WordsOf(const std::string& id) {
	std::vector<std::string> words;
	std::istringstream text(id);
	// "Food_1_" gives two words, as nothing follows the last underscore; "Food__0" gives three,
	// with an empty one in the middle.
	for (std::string word; std::getline(text, word, '_');)
		words.push_back(word);
	return words;
}

bool ReadItemKey(const std::vector<std::string>& words, ItemKey& key, const char* categoryFault) {
	if (words.size() < 2)
		return false;
	// Stays if there are only two words: "Food_1" names the whole sub-category.
	key.item = ItemKey::any;
	if (!ReadText(words[0], key.category))
		LogError(categoryFault);
	else if (!ReadText(words[1], key.subCategory))
		LogError("Invalid SubCat Id!");
	else if (words.size() > 2 && !ReadText(words[2], key.item))
		LogError("Invalid Item Id");
	else
		return true;
	return false;
}
