#pragma once
#include "engine/core/Lists.h"
#include "engine/core/Random.h"
#include "engine/core/Record.h"

#include <utility>
#include <vector>

// The shelves of a shop, as its stock sees them.
template<class Item>
class Shelves {
public:
	virtual ~Shelves() = default;
	virtual bool PutInPlace(Shared<Item> item) = 0; // where its record says; false: others stand there, or nobody makes it any more
	// Writes the next free place into the item: beside its like, or on an empty shelf. Returns false if there is none.
	virtual bool FindPlace(Item& item, bool onEmptyShelf) = 0;
};

// What stands in a shop for sale. The shop's record lists all of it; what a customer came for is promised to him until he pays
// or leaves. Promises aren't saved: after a restart everything is free again.
template<class Item>
class Stock {
public:
	using Items = std::vector<Shared<Item>>;
	Items free;    // promised to nobody
	Items waiting; // for a place, since others stand where a customer took it: nobody can want it

	void Restore(Items& saved) { // a list of the shop's record, which lives as long as the shop
		all = &saved;
		free.clear(); // until it stands on its shelf again
	}
	void Offer(Shared<Item> item) { free.push_back(item); }

	// After a start all that stood on the shelves returns to its place first. Then what customers held takes the next one.
	void PutBack(Shared<Item> item, Shelves<Item>& shelves) { (shelves.PutInPlace(item) ? free : waiting).push_back(item); }
	void FillGaps(Shelves<Item>& shelves) {
		for (const Shared<Item>& item : std::exchange(waiting, {}))
			((shelves.FindPlace(*item, false) || shelves.FindPlace(*item, true)) && shelves.PutInPlace(item) ? free : waiting).push_back(item);
	}
	void Add(Shared<Item> item) {
		all->push_back(item);
		Offer(item);
	}
	Items Promise(int count) { // any of them; fewer when there are no more
		Items promised;
		while (count-- > 0 && !free.empty()) {
			const auto chosen = free.begin() + RandomInt(0, int(free.size()));
			promised.push_back(*chosen);
			free.erase(chosen);
		}
		return promised;
	}
	void Sell(const Items& promised) {
		std::erase_if(*all, [&](const Shared<Item>& item) { return Contains(promised, item); });
	}
	bool IsSoldOut() const { return all->empty(); }

private:
	Items* all = nullptr;
};
