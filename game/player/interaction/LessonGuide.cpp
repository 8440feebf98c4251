#include "game/progression/tutorial/GameTutorialManager.h"

#include "engine/core/Lists.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Effects.h"
#include "engine/ui/Widgets.h"
#include "game/catalogue/ItemKey.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/player/items/TriggerArea.h"
#include "game/player/tools/ToolsManager.h"
#include "game/shell/SceneMarks.h"
#include "game/shell/app/GameController.h"
#include "game/ui/UIController.h"

#include <algorithm>

// What lessons show depends here on where the player stands and what he holds.

static constexpr float guideLineHeight = 0.05f, guideLineStart = 4, guideLineTurn = 2.4f;
static constexpr float thereDistance = 8, besideDistance = 3; // metres from the player to the target, within its area and where it has none
static constexpr std::string_view itemPrefix = "Item_", boxPrefix = "Box_";

// The way goes through it, but nobody sees a line behind it.
static bool IsDoorBetween(Vec3 from, Vec3 to) {
	constexpr Vec3 knee{0, 0.5f, 0};
	return bool(CastRay(from + knee, to - from, Distance(from, to), allLayers & ~LayerBit(areaLayer), Triggers::Ignore));
}

// Such as from the fence to the gate beside it.
static bool LeadsBackAndOnAgain(const std::vector<Vec3>& way, Vec3 forward) {
	return way.size() > 2 && Dot(way[1] - way.front(), forward) < 0 && Dot(way.back() - way.front(), forward) > 0;
}

// So many metres on, but at most halfway.
static Vec3 Towards(Vec3 from, Vec3 to, float metres) {
	return Lerp(from, to, std::min(0.5f, metres / std::max(metres, Distance(from, to))));
}

// A way as one walks it: where the found one has corners it bends, so many metres before and after them.
static std::vector<Vec3> Rounded(const std::vector<Vec3>& way, float bend) {
	constexpr int pieces = 6;
	std::vector<Vec3> round;
	for (std::size_t i = 0; i < way.size(); i++) {
		if (i == 0 || i + 1 == way.size()) {
			round.push_back(way[i]);
			continue;
		}
		const Vec3 begin = Towards(way[i], way[i - 1], bend), end = Towards(way[i], way[i + 1], bend);
		for (int piece = 0; piece <= pieces; piece++) {
			const float t = float(piece) / pieces;
			round.push_back(Lerp(Lerp(begin, way[i], t), Lerp(way[i], end, t), t));
		}
	}
	return round;
}

// Nothing stands there, so it turns in a wide bend.
static std::vector<Vec3> Joined(std::vector<Vec3> corners, const std::vector<Vec3>& rest) {
	constexpr float wide = 3;
	corners.push_back(rest.front());
	std::vector<Vec3> way = Rounded(corners, wide);
	way.insert(way.end(), rest.begin() + 1, rest.end());
	return way;
}

// It goes so far straight ahead that he sees it, unless it would first come back to him. To something behind him it turns round.
static std::vector<Vec3> FindWayFrom(const SceneObject& player, Vec3 target) {
	const Vec3 feet = player.Position(), forward = player.Rotation().Forward();
	const auto isClear = [](Vec3 from, Vec3 to) { return FindWay(from, to).size() == 2 && !IsDoorBetween(from, to); };
	const std::vector<Vec3> way = FindWay(feet, target);
	const Vec3 ahead = feet + forward * guideLineStart;
	if (Distance(feet, target) < guideLineStart || way.size() < 2 || !isClear(feet, ahead))
		return way;
	if (const float onwards = Dot(way[1] - feet, forward); onwards > 0) {
		std::vector<Vec3> rest = FindWay(ahead, target);
		const bool isInView = onwards > 0.7f * Distance(feet, way[1]);
		if (rest.size() < 2 || (isInView && LeadsBackAndOnAgain(rest, forward)))
			return way;
		rest.erase(rest.begin());
		return Joined({feet, ahead}, rest);
	}
	const Vec3 right = player.Rotation() * Vec3{1, 0, 0}, aside = right * (Dot(way[1] - feet, right) < 0 ? -guideLineTurn : guideLineTurn);
	const std::vector<Vec3> rest = FindWay(feet + aside, target);
	return !rest.empty() && isClear(ahead, ahead + aside) && isClear(ahead + aside, feet + aside) ? Joined({feet, ahead, ahead + aside}, rest) : way;
}

// What hangs before a wall is reached from there, and not from the floor above.
static Vec3 FloorBelow(Vec3 place) {
	constexpr float high = 3;
	const RayHit floor = CastRay(place, {0, -1, 0}, high, allLayers, Triggers::Ignore);
	return floor ? floor.point : place;
}

// Whoever comes to a rack or a machine, or to what lies in it, wants to stand before it, and not behind.
static Vec3 PlaceBefore(const SceneObject& target) {
	constexpr float away = 0.5f;
	const Ref<NavObstacle> obstacle = target.FindAbove<NavObstacle>();
	if (!obstacle || !obstacle->IsEnabled() || !obstacle->Find<ItemPickandPlace>())
		return FloorBelow(target.Position());
	const Vec3 front{obstacle->centre.x, 0, obstacle->centre.z + obstacle->size.z / 2 + away};
	Vec3 ground;
	return FindNavPoint(obstacle->Object()->Position() + obstacle->Object()->Rotation() * front, away, ground) ? ground : target.Position();
}

// A white egg can't be seen among white arrows.
static void EndBefore(std::vector<Vec3>& way) {
	constexpr float clear = 0.6f;
	if (way.size() > 1)
		way.back() = Towards(way.back(), way[way.size() - 2], clear);
}

void GameTutorialManager::UpdateGuideLine() {
	const Ref<Controlsmanager> player = Controlsmanager::instance;
	if (!guideLine || !guideTarget || !player) {
		StopGuideLine();
		return;
	}
	guideLine->points = Rounded(FindWayFrom(*player->Object(), PlaceBefore(*guideTarget)), 0.9f);
	EndBefore(guideLine->points);
	for (Vec3& point : guideLine->points)
		point.y += guideLineHeight;
	guideLine->Object()->Activate(player->joystick->Object()->IsActive()); // and not before who serves at a till
}

// Of the boxes on a pallet, which all look alike, the one that is meant is outlined, too.
void GameTutorialManager::UpdateTargetPointer(Ref<SceneObject> target, bool forceShow) {
	if (pointerTarget && pointerTarget != target)
		Highlight(pointerTarget, false);
	pointerTarget = target;
	FitPointer();
	if (forceShow)
		targetPointer->Activate();
	const Ref<ItemPickandPlace> thing = target->Find<ItemPickandPlace>();
	if (thing && thing != ItemPickandPlace::Held() && thing->itemsSavingProps && thing->itemsSavingProps->isInBox) // who holds it has found it
		Highlight(target, true);
}

static bool IsMuchNearer(const Ref<SceneObject>& one, const Ref<SceneObject>& other) {
	const Vec3 player = Controlsmanager::instance->Object()->Position();
	return Distance(player, one->Position()) < Distance(player, other->Position()) / 2;
}

// Eggs and trash are taken one by one: when one is gone, the next one is meant, and who has walked to another one means that.
void GameTutorialManager::PointAtNext() {
	TutorialSubTask* const step = CurrentStep();
	if (!step || step->dynamicItemId.empty() || !targetPointer || !targetPointer->IsActive())
		return;
	const Ref<SceneObject> shown = pointerTarget && pointerTarget->IsActiveInScene() ? pointerTarget : none;
	if (shown && shown != step->taskTarget) // he has to bring that first
		return;
	FindDynamicTargets(*step);
	if (shown && (!step->taskTarget || IsHighlighted(*shown) || !IsMuchNearer(step->taskTarget, shown))) { // all pieces of trash are marked
		step->taskTarget = shown;
		return;
	}
	targetPointer->Deactivate();
	PointAt(*step);
}

static std::vector<Ref<Collider>> AreasAt(Vec3 place) {
	std::vector<Ref<Collider>> areas = FindCollidersInBox(place, Vec3::All(0.2f), {}, LayerBit(areaLayer));
	std::erase_if(areas, [](const Ref<Collider>& collider) { return !collider->Find<TriggerArea>(); });
	return areas;
}

static bool IsBoxToOpen() { return UIController::instance->boxOpenBtn->IsActiveInScene(); }

// Returns whether the player has brought the thing to its target. If that lies in an area, such as the barn, the thing has to touch the
// area, or the player has to be in it. A box is opened inside, and not before the door through which it sticks.
static bool IsBroughtTo(const ItemPickandPlace& item, Vec3 target) {
	const Vec3 player = Controlsmanager::instance->Object()->Position();
	const std::vector<Ref<Collider>> areas = AreasAt(target), around = AreasAt(player);
	if (areas.empty())
		return Distance(player, target) < besideDistance;
	return std::any_of(areas.begin(), areas.end(), [&](const Ref<Collider>& area) {
		return (Contains(item.areaTriggers, area) && !IsBoxToOpen()) || Contains(around, area);
	});
}

// Where a step leads to a place and a button, the button's turn comes there, with what is brought; that of the check mark when the thing fits, and is out of its box.
bool GameTutorialManager::IsTimeForHand() const {
	if (pointerTarget && Distance(Controlsmanager::instance->Object()->Position(), pointerTarget->Position()) > thereDistance)
		return false;
	const Ref<ItemPickandPlace> item = ItemPickandPlace::Held();
	const TutorialSubTask* const step = CurrentStep();
	if (item && step && !step->carriedItemId.empty() && !HoldsWhatItNeeds(*step))
		return false;
	if (item && pointerTarget && !IsBroughtTo(*item, pointerTarget->Position()))
		return false;
	if (handTarget->IsBelow(*UIController::instance->toolOpenPanel) && ToolsManager::instance->IsAtHand(handTarget->name))
		return false;
	return !handTarget->IsBelow(*UIController::instance->dynamicPlaceBtnsContainer) || (item && (IsBoxToOpen() || item->CanPlaceObject()));
}

// What was bought is no single piece of it: a pack of crates, unlike a crate, has a record of its own.
static bool IsOfAKind(const ItemPickandPlace& one, const ItemPickandPlace& other) {
	if (one.itemsSavingProps && other.itemsSavingProps)
		return one.itemsSavingProps->Key() == other.itemsSavingProps->Key();
	return !one.itemsSavingProps && !other.itemsSavingProps && one.mainCat == other.mainCat && one.SubCatId == other.SubCatId;
}

// Any fruit will do for "Item_Food_0"; else it has to be of the kind that the step finds.
bool GameTutorialManager::HoldsWhatItNeeds(const TutorialSubTask& step) const {
	const Ref<ItemPickandPlace> held = ItemPickandPlace::Held();
	if (!held || step.carriedItemId.empty())
		return bool(GameController::instance->currentPicketItem);
	for (const std::string_view prefix : {itemPrefix, boxPrefix})
		if (ItemKey key; held->itemsSavingProps && step.carriedItemId.starts_with(prefix) && ReadItemKey(WordsOf(step.carriedItemId.substr(prefix.size())), key))
			return key.Names(held->itemsSavingProps->Key());
	Ref<SceneObject> thing;
	FindLessonItem(*Scene(), step.carriedItemId, thing);
	const Ref<ItemPickandPlace> wanted = thing ? thing->Find<ItemPickandPlace>() : none;
	return !wanted || IsOfAKind(*held, *wanted);
}

// In his hands, or beside him: on a vehicle, or set down already.
bool GameTutorialManager::HasBroughtWhatItNeeds(const std::string& subTaskId) {
	constexpr float besideHim = 3;
	const TutorialSubTask* const step = CurrentStep();
	if (!step || step->subTaskId != subTaskId || step->carriedItemId.empty())
		return true;
	Ref<SceneObject> thing;
	FindLessonItem(*Scene(), step->carriedItemId, thing);
	if (!thing)
		return false;
	const Ref<ItemPickandPlace> held = ItemPickandPlace::Held(), wanted = thing->Find<ItemPickandPlace>();
	return Distance(thing->Position(), Controlsmanager::instance->Object()->Position()) < besideHim || (held && wanted && IsOfAKind(*held, *wanted));
}
