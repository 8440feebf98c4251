/*
 * Builds whole chores out of single movements of the hands: walking, looking and pressing controls
 * by name. A typical chore frees the hands or takes a tool, enters the business, taps the thing,
 * and gives the game a moment to react. The state of the game is read directly to choose the next
 * step, but changed only through what a player could press. When a chore can't be done it may
 * throw a Failure, which the caller can survive; a Fault passes through the catches here.
 */
#include "Handiwork.h"

#include "Eyes.h"

#include "engine/input/Input.h"
#include "game/business/grounds/BusinessDirt.h"
#include "game/business/grounds/PaintedSurface.h"
#include "game/business/UnlockSign.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/logistics/boxes/Box.h"
#include "game/motel/rooms/Room.h"
#include "game/player/tools/HeldTool.h"
#include "game/player/tools/PaintBrushTool.h"
#include "game/player/world/DoorOpen.h"
#include "game/shell/app/GameManager.h"

#include <algorithm>

constexpr float moment = 0.6f, waitForRoom = 45; // seconds

static Ref<ItemDatabase> Entry(const ItemKey& kind) { return GameManager::instance->GetItem(kind); }
static std::string BoxOf(const ItemKey& kind) { return Entry(kind)->itemName + " Box"; }

static bool IsThere(const std::string& control) {
	const std::vector<const Shown*> controls = FindControls(control);
	// If several controls fit the name, only the first one decides.
	return !controls.empty() && IsUsable(*controls[0]);
}

// Gives the names from the root down to the thing, so that the hands find this one and not a
// namesake elsewhere. Siblings with equal names still share one path, and then the nearest is
// taken.
std::string Handiwork::PathOf(Ref<SceneObject> thing) {
	std::string path = thing->name;
	for (Ref<SceneObject> above = thing->Parent(); above; above = above->Parent())
		path = above->name + "/" + path;
	return path;
}

// ---- the screen

static bool IsWorldCovered() {
	// Looks at twelve points from the middle of the screen to the right. A single one where a
	// touchpad takes the tap shows that the world can still be reached, so a small panel doesn't
	// count as a cover.
	for (const float x : {0.5f, 0.6f, 0.7f, 0.8f})
		for (const float y : {0.3f, 0.5f, 0.7f})
			if (const Shown* taker = FindTaker(ScreenSize() * Vec2{x, y}); taker && taker->widget->touchpad)
				return false;
	return true;
}

// The order matters, because the first usable one is pressed. The short words stand last, as they
// also fit any control whose text merely contains them.
static const char* const answers[] = {"responsePanel/ok", "hiringConfirmPanel/close", "inGameRwdPanelCloseBtn", "closebutton", "pcClickPanel/close",
	"leaveCounterBtn", "Leave", "Great!", "No thanks", "Got it", "Next", "close", "ok"};

bool Handiwork::AnswerPanels() {
	int tries = 0;
	// Each round waits and presses at most one button, since an answer may bring up the next
	// panel. Ten rounds are the limit, so the result true means that there was something to
	// answer, not that all of it is gone.
	for (; tries < 10 && (IsWorldCovered() || IsThere("closebutton")); tries++) {
		game.Run(moment);
		for (const char* button : answers)
			if (IsThere(button)) {
				try {
					hands.Press(button);
					// Leaves only the loop over the buttons; the outer loop then looks at the
					// screen again.
					break;
				} catch (const Fault&) {
					// A Fault is also a Failure, so it needs its own catch before the other one,
					// which would swallow it.
					throw;
				} catch (const Failure&) { // another panel covers the button
				}
			}
	}
	return tries > 0;
}

void Handiwork::AtComputer(const std::vector<std::string>& buttons) {
	hands.Press("playerStoreBtn");
	for (const std::string& button : buttons)
		if (game.RunUntil([&] { return IsThere(button); }, moment))
			hands.Press(button);
	game.Run(moment);
	if (IsThere("pcClickPanel/close"))
		hands.Press("pcClickPanel/close");
}

void Handiwork::Order(const std::vector<ItemKey>& boxes) {
	std::vector<std::string> buttons = {"tab1"};
	for (const ItemKey& box : boxes) {
		const SubCategoryUIData& page = GameManager::instance->categoriesUIData.at(std::size_t(box.category)).subCategoriesUIData.at(std::size_t(box.subCategory));
		// The order is category, page, item, since each press opens the list for the next. Two
		// boxes give 1 + 2 * 3 + 1 = 8 presses, and a kind listed twice goes into the cart twice.
		buttons.insert(buttons.end(), {"storeCatBtnsContent/" + ToText(box.category), "list/" + page.subName, Entry(box)->itemName + "/addToCartButton"});
	}
	buttons.push_back("storeCartPanel/buy");
	AtComputer(buttons);
}

// ---- things in the player's hands

void Handiwork::Tap(const std::string& thing, float within) {
	// Walks first, because the direction to the thing changes on the way.
	hands.WalkTo(thing, within);
	hands.LookAt(thing);
	hands.Press("pickButton");
	game.Run(moment);
}

void Handiwork::FreeHands() {
	// Something carried is dropped before the tool is put away. With nothing in the hands, this
	// only waits.
	if (GameController::instance->currentPicketItem && IsThere("throwBtn"))
		hands.Press("throwBtn");
	if (GameController::instance->currentPickedTool) {
		hands.Press("toolButton");
		hands.Press("Empty hand");
	}
	game.Run(moment);
}

void Handiwork::Take(const char* tool) {
	if (IsToolHeld(tool))
		return;
	FreeHands();
	hands.Press("toolButton");
	hands.Press(tool);
}

bool Handiwork::IsInYard(const ItemKey& kind) {
	return std::ranges::any_of(Scene()->FindAllBelow<Box>(), [&](const Ref<Box>& box) { return box->itemData && box->itemData->Key() == kind && box->CanStockerOccupyObject(); });
}

void Handiwork::PickUpBox(const ItemKey& kind) {
	FreeHands();
	// A tap can miss, so there are three tries. After the third it returns without an error, even
	// if the hands are still empty.
	for (int tries = 0; tries < 3 && !GameController::instance->currentPicketItem; tries++)
		Tap(BoxOf(kind));
}

void Handiwork::Unpack(const ItemKey& kind) {
	PickUpBox(kind);
	hands.Press("boxOpenBtn");
	game.Run(2 * moment);
}

// ---- work

// Returns whether the player can go into the room: no guest lives there, and no cleaner works there.
static bool IsFree(const Room& room) { return room.Status() != RoomStatus::Occopied && !room.IsReserved(); }

void Handiwork::Enter(const Business& business) {
	const Room* const room = dynamic_cast<const Room*>(&business);
	// A business that isn't a room gives null here and needs no entering.
	if (!room || room->isPlayerInside)
		return;
	// Waits near the door until the room is free, and only then walks to a point inside.
	hands.WalkTo(room->door->Object()->Position(), 2, room->Object()->name);
	if (!game.RunUntil([&] { return IsFree(*room); }, waitForRoom))
		throw Failure("a free room", "somebody is in there");
	hands.WalkTo(room->customerRoamPoints[0]->Position(), 0.6f, room->Object()->name);
}

void Handiwork::Clean(Ref<SceneObject> dirt) {
	Enter(*dirt->FindAbove<Business>());
	Take(dirt->Find<BusinessDirt>()->kind == DirtKind::Trash ? dustBinTool : brushTool);
	Tap(PathOf(dirt), 1.1f);
}

bool Handiwork::HasPaintFor(const PaintedSurface& surface) {
	const Ref<PaintBrushTool> brush = GameController::instance->toolParent->Child(paintBrushTool)->Find<PaintBrushTool>();
	// Paint of another kind counts as none, so a brush that is full but wrong gets dipped again.
	return brush->paintCount > 0 && brush->mainId == surface.mainCat && brush->subCatIdOfPaint == surface.subCategory;
}

// Fills the brush. Opens a new can beside the surface, where it is easy to find again.
void Handiwork::DipBrush(const PaintedSurface& surface) {
	const ItemKey paint{surface.mainCat, surface.subCategory, 0};
	const std::string can = Entry(paint)->itemPrefab->name;
	// An opened can that already stands somewhere is used again, and no new box is needed.
	if (!FindThing(can)) {
		PickUpBox(paint);
		Enter(*surface.Object()->FindAbove<Business>());
		hands.WalkTo(surface.Object()->Child(0)->Position(), 2.5f, "where it is needed");
		hands.Press("boxOpenBtn");
		game.Run(2 * moment);
		hands.Press("throwBtn");
		game.Run(2 * moment);
	}
	Take(paintBrushTool);
	if (IsThere("paintCountContainer/reset"))
		hands.Press("paintCountContainer/reset");
	Tap(can);
	// The tap may have missed the can, so the brush itself is asked. Without this, Paint() would
	// walk from stand to stand with nothing to paint with.
	if (!HasPaintFor(surface))
		throw Failure("paint on the brush", "there is none");
}

void Handiwork::Paint(PaintedSurface& surface) {
	// Comes before Enter(), because fetching the paint may lead out of the room again.
	if (!HasPaintFor(surface))
		DipBrush(surface);
	const Ref<Business> business = surface.Object()->FindAbove<Business>();
	Enter(*business);
	Take(paintBrushTool);
	std::vector<Ref<SceneObject>> stands = surface.Object()->Children(); // beside each panel; in a room, a few places are enough to see them all
	if (const Room* const room = dynamic_cast<const Room*>(&*business)) {
		stands = room->customerRoamPoints;
		stands.insert(stands.end(), {room->Object()->Child("furniturePlaces/basin"), room->Object()->Child("furniturePlaces/shower")});
	}
	for (std::size_t stand = 0; stand < stands.size() && surface.Painted() < surface.PanelCount(); stand++) {
		try {
			hands.WalkTo(stands[stand]->Position(), 0.8f, "a place to paint from");
		} catch (const Fault&) {
			throw;
		} catch (const Failure&) { // paints from the nearest place that can be reached
		}
		// Child i of the surface is the panel whose paint is paints[i], and a negative value means
		// that it is still bare. If the brush runs out, the remaining panels stay bare until
		// another call.
		for (std::size_t i = 0; i < surface.paints.size() && HasPaintFor(surface); i++) {
			const Ref<SceneObject> panel = surface.Object()->Child(int(i));
			bool isSeen = false;
			// The distance is tested first, which saves the rays for panels that are too far away
			// anyway.
			if (surface.paints[i] < 0 && DistanceTo(panel) < 4)
				PointOn(panel, &isSeen);
			if (!isSeen)
				continue;
			hands.LookAt(PathOf(panel));
			game.Run(0.15f);
			// Asks again, because the look alone may have painted the panel in the meantime.
			if (surface.paints[i] < 0 && IsThere("pickButton"))
				hands.Press("pickButton"); // from then on, a look paints
		}
	}
	FreeHands();
}

// Returns the names of the places where this kind can stand. In rooms, things stand at the walls, where guests needn't pass.
static std::vector<std::string> PlacesFor(const ItemKey& kind) {
	// The order is the preference: SetUp() tries the places one after the other. Kinds that the
	// map below doesn't list use these too.
	static const std::vector<std::string> atWalls = {"wall2", "wall3", "wall12", "wall4", "wall1", "wall11", "wall10", "wall9", "floor2", "floor4", "floor3", "floor6"};
	static const std::map<std::pair<CategoryName, int>, std::vector<std::string>> places = {
		{{CategoryName::Packaging, 0}, {"rackPlace"}}, {{CategoryName::Machine, 0}, {"machinePlace"}}, {{CategoryName::Machine, 1}, {"washerPlace"}},
		{{CategoryName::Machine, 2}, {"dryerPlace"}}, {{CategoryName::Machine, 3}, {"dirtyCounterPlace", "cleanRackPlace"}},
		{{CategoryName::Furniture, 2}, {"tablePlace"}}, {{CategoryName::Furniture, 3}, {"burgerMachinePlace", "grillMachinePlace"}},
		{{CategoryName::Furniture, 5}, {"bed"}}, {{CategoryName::Furniture, 7}, {"toilet", "basin", "shower", "wall15", "wall16"}},
	};
	const auto found = places.find({kind.category, kind.subCategory});
	return found == places.end() ? atWalls : found->second;
}

static void GatherPlaces(Ref<SceneObject> top, const std::string& name, std::vector<Ref<SceneObject>>& found) {
	// "rackPlace" also fits "rackPlace4" if that has no children. A name that ends with a digit
	// must match exactly, or "wall1" would bring in "wall12" as well.
	if (top->name == name || (top->name.starts_with(name) && !std::isdigit(name.back()) && top->ChildCount() == 0)) // "rackPlace4"
		found.push_back(top);
	for (const Ref<SceneObject>& child : top->Children())
		GatherPlaces(child, name, found);
}

void Handiwork::SetUp(const ItemKey& kind, const std::vector<Business*>& homes) {
	PickUpBox(kind);
	Business* home = homes.at(0);
	// Once a room is past NotReady, guests may be in it, so any free one of the homes will do.
	// Otherwise the first home is used. If that is such a room, all the others must be rooms too,
	// because the cast to a reference throws for anything else.
	if (const Room* const room = dynamic_cast<const Room*>(home); room && room->Status() > RoomStatus::NotReady) {
		const auto isFree = [](const Business* one) { return IsFree(dynamic_cast<const Room&>(*one)); };
		hands.WalkTo(room->door->Object()->Position(), 3, "the rooms");
		if (!game.RunUntil([&] { return std::ranges::any_of(homes, isFree); }, waitForRoom))
			throw Failure("a free room", "there are guests in all");
		// No frame has passed since isFree was true for one of them, so the search surely finds
		// it.
		home = *std::ranges::find_if(homes, isFree);
	}
	Enter(*home);
	std::vector<Ref<SceneObject>> places;
	for (const std::string& name : PlacesFor(kind))
		GatherPlaces(home->Object(), name, places);
	// Success is read from this number: the thing stands only when the home lists one more piece
	// of furniture than before.
	const std::size_t before = home->furniture.size();
	for (const Ref<SceneObject>& place : places) {
		hands.WalkTo(place->Position() + place->Rotation().Forward(), 2, place->name); // before a wall, and not behind what stands there
		// The box is opened at the first place. At later ones the button is gone, and the thing is
		// already in the hands.
		if (IsThere("boxOpenBtn")) {
			hands.Press("boxOpenBtn");
			game.Run(2 * moment);
		}
		hands.LookAt(PathOf(place));
		game.Run(moment);
		// The game itself decides whether the thing fits here. If it doesn't, the loop goes on to
		// the next place.
		if (const Ref<ItemPickandPlace> held = ItemPickandPlace::Held(); held && held->canPlaceObject) {
			hands.Press("dynamicPlaceBtnsContainer/place");
			game.Run(2 * moment);
		}
		if (home->furniture.size() > before)
			return;
	}
	throw Failure("a place for it", "none is free in " + home->Object()->name);
}

void Handiwork::Fill(const ItemKey& kind, const std::string& shelf) {
	Unpack(kind);
	Tap(shelf);
	// Gives the goods 3 seconds to move to the shelf. Whatever is left in the hands is dropped
	// after that.
	game.Run(5 * moment);
	FreeHands();
}

void Handiwork::Serve(const std::string& till, const std::function<bool()>& isAnybodyThere) {
	FreeHands();
	Tap(till, 1.6f);
	game.Run(2 * moment);
	// Serves at least once, even if nobody is there yet. Only isAnybodyThere() or an exception
	// ends the loop, so the condition has to become false at some time.
	do {
		hands.Serve(false);
		game.Run(2 * moment);
	} while (isAnybodyThere());
	hands.Press("leaveCounterBtn");
	game.Run(2 * moment);
}
