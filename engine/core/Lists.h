#pragma once
#include "engine/core/Random.h"

#include <algorithm>
#include <vector>

// Returns the element at the index, or an empty one if there is none, since indexes may come from content and saves.
template<class T>
T At(const std::vector<T>& list, int index) {
	return index >= 0 && index < int(list.size()) ? list[std::size_t(index)] : T();
}

// Returns a random element of the list, or an empty one if the list is empty.
template<class T>
T AnyOf(const std::vector<T>& list) {
	return list.empty() ? T() : list[std::size_t(RandomInt(0, int(list.size())))];
}

template<class List, class Value>
bool Contains(const List& list, const Value& value) {
	return std::find(list.begin(), list.end(), value) != list.end();
}
