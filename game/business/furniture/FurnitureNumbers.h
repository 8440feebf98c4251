#pragma once
#include "engine/core/Lists.h"
#include "engine/render/Effects.h"
#include "game/player/items/ItemSavingProps.h"

// Saved records name a piece of furniture by its number among pieces of the same class.

template<class Piece>
int NumberOf(const Piece& piece) { return piece.itemsSavingProps->itemUniqueId; }

template<class Piece>
Ref<Piece> FindByNumber(const std::vector<Ref<Piece>>& all, int number) { // none: there is no such piece
	for (const Ref<Piece>& piece : all)
		if (piece && NumberOf(*piece) == number)
			return piece;
	return none;
}

// Highlights and returns the first piece of the kind that `ids` name: category, sub-category and item. For lessons.
template<class Piece>
Ref<SceneObject> HighlightKind(const std::vector<Ref<Piece>>& all, const std::vector<std::string>& ids) {
	ItemKey kind;
	if (ids.size() < 3 || !ReadItemKey(ids, kind))
		return none;
	for (const Ref<Piece>& piece : all)
		if (piece->itemsSavingProps->Key() == kind) {
			Highlight(piece->Object(), true);
			return piece->Object();
		}
	return none;
}

// Numbers a piece that joins. It keeps its number, unless another joined piece has the same. A new number is higher than those of
// all pieces of its class in the scene, since records also name pieces that stand outside.
template<class Piece>
void GiveNumber(Piece& newcomer, const std::vector<Ref<Piece>>& joined) {
	int& number = newcomer.itemsSavingProps->itemUniqueId;
	if (number >= 0 && !FindByNumber(joined, number))
		return;
	int highest = -1;
	for (const Ref<Piece>& piece : Scene()->FindAllBelow<Piece>())
		if (typeid(*piece) == typeid(newcomer) && piece->itemsSavingProps)
			highest = std::max(highest, NumberOf(*piece));
	number = highest + 1;
}

template<class Piece>
void Enrol(std::vector<Ref<Piece>>& all, Ref<Piece> one) {
	if (Contains(all, one))
		return;
	GiveNumber(*one, all);
	all.push_back(one);
}
