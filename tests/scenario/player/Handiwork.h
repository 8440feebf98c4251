#pragma once
#include "Hands.h"

#include "game/catalogue/ItemKey.h"

class Business;
class PaintedSurface;

// What somebody has to do with his hands to run businesses: clean, paint, carry, order. A Failure tells what couldn't be done.
class Handiwork {
public:
	Handiwork(Game& game, Hands& hands) : game(game), hands(hands) {}

	bool AnswerPanels(); // whatever lies over the world, without watching ads; false: nothing does
	void AtComputer(const std::vector<std::string>& buttons); // those that can't be pressed are chosen already
	void Order(const std::vector<ItemKey>& boxes);

	void Press(const std::string& control) { hands.Press(control); }
	void Tap(const std::string& thing, float within = 1.4f);
	void Clean(Ref<SceneObject> dirt);
	void Paint(PaintedSurface& surface);
	void SetUp(const ItemKey& kind, const std::vector<Business*>& homes); // in the first that isn't let
	void Fill(const ItemKey& kind, const std::string& shelf);
	void Serve(const std::string& till, const std::function<bool()>& isAnybodyThere);
	void FreeHands();

	static std::string PathOf(Ref<SceneObject> thing);
	static bool HasPaintFor(const PaintedSurface& surface);
	static bool IsInYard(const ItemKey& kind); // a box of it

private:
	void Take(const char* tool);
	void DipBrush(const PaintedSurface& surface);
	void Unpack(const ItemKey& kind); // into his hands, where he stands
	void PickUpBox(const ItemKey& kind);
	void Enter(const Business& business);

	Game& game;
	Hands& hands;
};
