#pragma once
#include "engine/core/Lists.h"
#include "engine/core/Random.h"
#include "engine/core/Record.h"

#include <vector>

// What stands in a shop for sale. The shop's record lists all of it; what a customer came for is promised to him until he pays
// or leaves. Promises aren't saved: after a restart everything is free again.
template<class Item>
class Stock {
public:
	using Items = std::vector<Shared<Item>>;
	Items free; // promised to nobody

	void Restore(Items& saved) { // a list of the shop's record, which lives as long as the shop
		all = &saved;
		free.clear(); // until it stands on its shelf again
	}
	void Offer(Shared<Item> item) { free.push_back(item); }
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
	void GiveBack(const Items& promised) { free.insert(free.end(), promised.begin(), promised.end()); }
	void Sell(const Items& promised) {
		std::erase_if(*all, [&](const Shared<Item>& item) { return Contains(promised, item); });
	}
	bool IsSoldOut() const { return all->empty(); }

private:
	Items* all = nullptr;
};
