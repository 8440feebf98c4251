#pragma once
#include "engine/core/Random.h"

#include <algorithm>
#include <vector>

// Short functions for lists.

// The element at this place; an empty one where there is none, as indexes come from content, saves and other rooms.
template<class T>
T At(const std::vector<T>& list, int index) {
	return index >= 0 && index < int(list.size()) ? list[std::size_t(index)] : T();
}

// Each is equally likely; an empty one from an empty list.
template<class T>
T AnyOf(const std::vector<T>& list) {
	return list.empty() ? T() : list[std::size_t(RandomInt(0, int(list.size())))];
}

template<class List, class Value>
bool Contains(const List& list, const Value& value) {
	return std::find(list.begin(), list.end(), value) != list.end();
}
