#pragma once
#include "Hands.h"

#include "game/catalogue/ItemKey.h"

class Business;
class PaintedSurface;

// The work by hand that a business needs: cleaning, painting, carrying, ordering. Throws a Failure if something can't be done.
class Handiwork {
public:
	Handiwork(Game& game, Hands& hands) : game(game), hands(hands) {}

	bool AnswerPanels(); // closes what covers the world, without watching ads; false: nothing covers it
	void AtComputer(const std::vector<std::string>& buttons); // skips buttons that can't be pressed, such as the open page's
	void Order(const std::vector<ItemKey>& boxes);

	void Press(const std::string& control) { hands.Press(control); }
	void Tap(const std::string& thing, float within = 1.4f);
	void Clean(Ref<SceneObject> dirt);
	void Paint(PaintedSurface& surface);
	void SetUp(const ItemKey& kind, const std::vector<Business*>& homes); // in the first one without a guest
	void Fill(const ItemKey& kind, const std::string& shelf);
	void Serve(const std::string& till, const std::function<bool()>& isAnybodyThere);
	void FreeHands();

	static std::string PathOf(Ref<SceneObject> thing);
	static bool HasPaintFor(const PaintedSurface& surface);
	static bool IsInYard(const ItemKey& kind); // whether a box of this kind can be fetched

private:
	void Take(const char* tool);
	void DipBrush(const PaintedSurface& surface);
	void Unpack(const ItemKey& kind); // picks up a box and opens it in the hands
	void PickUpBox(const ItemKey& kind);
	void Enter(const Business& business);

	Game& game;
	Hands& hands;
};
