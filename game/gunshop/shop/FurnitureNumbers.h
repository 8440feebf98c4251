#pragma once
#include "game/player/items/ItemSavingProps.h"

#include <algorithm>

// The gun shop's furniture has numbers, each kind for itself, by which its records name it.

// The first time it stands it gets one.
template<class Furniture>
void Enrol(std::vector<Ref<Furniture>>& all, Ref<Furniture> one) {
	if (one->Id() < 0) {
		int id = 0;
		for (const Ref<Furniture>& other : all)
			id = std::max(id, other->Id() + 1);
		one->itemsSavingProps->itemUniqueId = id;
	}
	if (std::find(all.begin(), all.end(), one) == all.end())
		all.push_back(one);
}

template<class Furniture>
Ref<Furniture> FindById(const std::vector<Ref<Furniture>>& all, int id) {
	for (const Ref<Furniture>& one : all)
		if (one && one->Id() == id)
			return one;
	return none;
}
