#pragma once
#include "Handiwork.h"

#include <map>

class CafeMachineContainer;
class GoodsShelf;
class UnlockSign;

// Runs the beach after its lessons as somebody would who knows his way: sees to guests, cleans, fills racks, hires whoever takes
// work off him, and buys the next thing that he can afford. His diary tells how money and levels grow.
class BeachHost {
public:
	BeachHost(Game& game, Hands& hands) : game(game), work(game, hands) {}

	void Play(float seconds); // and stops in the middle of whatever he does

private:
	bool DoSomething();
	// Each does one piece of work, and answers false when there is none.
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

	bool Try(const std::string& what, const std::function<void()>& act); // false: he did so a moment ago
	bool SetUp(const ItemKey& kind, const std::vector<Business*>& homes);
	bool Fill(const ItemKey& kind, Ref<SceneObject> shelf, int boxes);
	bool Buy(const UnlockSign& sign);
	bool Has(const ItemKey& kind, int boxes = 1); // or wishes for it
	void WriteDiary();

	Game& game;
	Handiwork work;
	std::vector<ItemKey> wishes;         // for the next truck
	std::map<std::string, double> tried; // until when he does something else
	std::vector<std::string> news;       // since the last line of the diary
	std::string waitsFor;
	int money = 0, earned = 0, idleSeconds = 0;
	double begin = 0;
};
