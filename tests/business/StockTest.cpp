#include "engine/core/Register.h"
#include "game/business/furniture/Stock.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <string>

// A toy whose kind is a letter. A row of places takes one kind at a time.
struct Toy : Record {
	char kind = ' ';
	int place = -1; // -1: a customer holds it
};
REGISTER(Toy)

class ToyRow : public Shelves<Toy> {
public:
	std::array<Shared<Toy>, 4> places;

	bool PutInPlace(Shared<Toy> toy) override {
		if (toy->place < 0 || places.at(std::size_t(toy->place)) || !Suits(*toy))
			return false;
		places[std::size_t(toy->place)] = toy;
		return true;
	}
	bool FindPlace(Toy& toy, bool onEmptyShelf) override {
		const bool isEmpty = std::ranges::none_of(places, [](const Shared<Toy>& other) { return bool(other); });
		for (int i = 0; i < 4; i++)
			if (!places[std::size_t(i)] && Suits(toy) && isEmpty == onEmptyShelf) {
				toy.place = i;
				return true;
			}
		return false;
	}
	std::string Kinds() const {
		std::string kinds;
		for (const Shared<Toy>& toy : places)
			kinds += toy ? toy->kind : '-';
		return kinds;
	}

private:
	bool Suits(const Toy& toy) const {
		return std::ranges::all_of(places, [&](const Shared<Toy>& other) { return !other || other->kind == toy.kind; });
	}
};

// `saved` lists each toy's kind and place; "." is one that a customer held.
TEST(StockTest, GoodsReturnToTheirPlacesBeforeWhatCustomersHeld) {
	static const struct { std::string saved, shelf; std::size_t free, waiting; } cases[] = {
		{"r.r.b0b1", "bb--", 2, 2}, // the red ones wait: blue ones stand there now
		{"r.r0r2", "rrr-", 3, 0},
		{"r.r0r1r2r3", "rrrr", 4, 1},
		{"r.b.", "r---", 1, 1},
	};
	for (const auto& one : cases) {
		std::vector<Shared<Toy>> saved;
		for (std::size_t i = 0; i < one.saved.size(); i += 2) {
			saved.push_back(New<Toy>());
			saved.back()->kind = one.saved[i];
			saved.back()->place = one.saved[i + 1] == '.' ? -1 : one.saved[i + 1] - '0';
		}
		Stock<Toy> stock;
		ToyRow row;
		stock.Restore(saved);
		for (const Shared<Toy>& toy : saved)
			stock.PutBack(toy, row);
		stock.FillGaps(row);
		EXPECT_EQ(row.Kinds(), one.shelf) << one.saved;
		EXPECT_EQ(stock.free.size(), one.free);
		EXPECT_EQ(stock.waiting.size(), one.waiting);

		row.places = {}; // all is sold: there is room for the others
		stock.FillGaps(row);
		EXPECT_TRUE(stock.waiting.empty());
	}
}
