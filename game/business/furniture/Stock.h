#pragma once
#include "engine/core/Lists.h"
#include "engine/core/Random.h"
#include "engine/core/Record.h"

#include <utility>
#include <vector>

// Puts goods on a shop's shelves. Each shop implements this for its stock.
template<class Item>
class Shelves {
public:
	virtual ~Shelves() = default;
	virtual bool PutInPlace(Shared<Item> item) = 0; // where its record says; false: the place is taken, or the store no longer sells it
	// Writes the next free place into the item: beside goods of its kind, or on an empty shelf. Returns false if there is none.
	virtual bool FindPlace(Item& item, bool onEmptyShelf) = 0;
};

// The goods on the shelves of a shop, all listed in the shop's record. What a customer wants is promised to him until he pays or leaves.
// Promises aren't saved: after a restart, all goods are free again.
template<class Item>
class Stock {
public:
	using Items = std::vector<Shared<Item>>;
	Items free;    // promised to nobody
	Items waiting; // goods without a place on a shelf: nobody can buy them until FillGaps finds one

	void Restore(Items& saved) { // a list of the shop's record, which lives as long as the shop
		all = &saved;
		free.clear(); // PutBack fills it again
	}
	void Offer(Shared<Item> item) { free.push_back(item); }

	// When the game starts, call PutBack for all goods first, then FillGaps: it puts goods that customers held into places that are left.
	void PutBack(Shared<Item> item, Shelves<Item>& shelves) { (shelves.PutInPlace(item) ? free : waiting).push_back(item); }
	void FillGaps(Shelves<Item>& shelves) {
		for (const Shared<Item>& item : std::exchange(waiting, {}))
			((shelves.FindPlace(*item, false) || shelves.FindPlace(*item, true)) && shelves.PutInPlace(item) ? free : waiting).push_back(item);
	}
	void Add(Shared<Item> item) {
		all->push_back(item);
		Offer(item);
	}
	Items Promise(int count) { // random ones; fewer if there aren't enough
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
