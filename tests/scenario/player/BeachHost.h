#pragma once
#include "Handiwork.h"

#include <map>

class CafeMachineContainer;
class GoodsShelf;
class UnlockSign;

// Runs the beach after its lessons like an experienced player: serves guests, cleans, fills racks, hires workers, and buys the next
// thing that the money allows. A printed diary shows how money and levels grow.
class BeachHost {
public:
	BeachHost(Game& game, Hands& hands) : game(game), work(game, hands) {}

	void Play(float seconds); // when the time is over, it stops in the middle of its work

private:
	bool DoSomething();
	// Each function does one piece of work. Returns false if there is none.
	bool Hire();
	bool OpenBusinesses();
	bool GiveKey();
	bool CleanRooms();
	bool ServeShoppers();
	bool OrderFuel();
	bool PrepareBusinesses();
	bool Prepare(Business& business);
	bool Buy();
	bool Decorate();
	bool FillRacks();
	bool FillKitchen();
	bool Order();

	bool Try(const std::string& what, const std::function<void()>& act); // false: tried this a moment ago
	bool SetUp(const ItemKey& kind, const std::vector<Business*>& homes);
	bool Fill(const ItemKey& kind, Ref<SceneObject> shelf, int boxes);
	bool Buy(const UnlockSign& sign);
	bool Has(const ItemKey& kind, int boxes = 1); // if false, the next order includes it
	void WriteDiary();

	Game& game;
	Handiwork work;
	std::vector<ItemKey> wishes;         // to order with the next truck
	std::map<std::string, double> tried; // the game time from which each piece of work may be tried again
	std::vector<std::string> news;       // what was opened or bought since the last line of the diary
	std::string waitsFor;
	int money = 0, earned = 0, idleSeconds = 0;
	double begin = 0;
};
