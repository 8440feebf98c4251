#include "game/player/interaction/LessonHand.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Fingers.h"
#include "engine/ui/Widgets.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/items/TriggerArea.h"
#include "game/player/tools/ToolsManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/SceneMarks.h"
#include "game/ui/UIController.h"
#include "game/ui/effects/OpenWindow.h"

#include <algorithm>

REGISTER(LessonHand)

// Metres from the player to the lesson's target. The hand shows within the first. Within the second, a carried thing counts as brought to the
// target, unless that lies in an area.
static constexpr float thereDistance = 8, besideDistance = 3;

// ---- choosing the button

// Returns the button to press next on the way to the given one: it opens or closes the computer, chooses its page, leaves a counter, frees the
// hands for a tool, opens the tools, takes the paint brush, or opens the box of the thing to place. Returns the given one if nothing is in its way.
static Ref<SceneObject> FirstToPress(Ref<SceneObject> button) {
	if (const Ref<SceneObject> paint = UIController::instance->paintCountContainer; paint && !paint->IsActive() && button->IsBelow(*paint))
		button = UIController::instance->toolOpenPanel->Child("grid/Paint Brush");
	if (ItemPickandPlace::Held() && button->IsBelow(*UIController::instance->toolOpenPanel))
		return UIController::instance->throwBtn;
	if (const Ref<SceneObject> open = UIController::instance->boxOpenBtn; open->IsActiveInScene() && button->IsBelow(*UIController::instance->dynamicPlaceBtnsContainer))
		return open;
	if (const Ref<SceneObject> leave = UIController::instance->leaveCounterBtn; !button->IsActiveInScene() && leave->IsActiveInScene())
		return leave;
	if (const Ref<SceneObject> tools = UIController::instance->toolOpenPanel; !tools->IsActive() && button->IsBelow(*tools))
		return UIController::instance->playerStoreBtn->Parent()->Child("toolButton");
	const Ref<SceneObject> computer = UIController::instance->pcClickPanel;
	if (!computer->IsActive() && button->IsBelow(*computer))
		for (const Ref<SceneObject>& open : {UIController::instance->playerStoreTutorialBtn, UIController::instance->playerStoreBtn})
			if (open->IsActiveInScene())
				return open;
	for (const Ref<SceneObject>& screen : computer->Parent()->Children()) {
		if (screen == computer || !computer->IsActive())
			break;
		if (button->IsBelow(*screen))
			return computer->Child("safe/close");
	}
	for (const auto& tab : UIController::instance->pcTabs)
		if (!tab.tabPanel->IsActive() && button->IsBelow(*tab.tabPanel))
			return tab.tabBtn->Object();
	return button;
}

static bool IsCovered(const SceneObject& button) {
	return !OpenWindow::all.empty() && std::ranges::none_of(OpenWindow::all, [&](const Ref<OpenWindow>& window) { return window && button.IsBelow(*window->Object()); });
}

// ---- choosing the moment

static std::vector<Ref<Collider>> AreasAt(Vec3 place) {
	std::vector<Ref<Collider>> areas = FindCollidersInBox(place, Vec3::All(0.2f), {}, LayerBit(areaLayer));
	std::erase_if(areas, [](const Ref<Collider>& collider) { return !collider->Find<TriggerArea>(); });
	return areas;
}

static bool IsBoxToOpen() { return UIController::instance->boxOpenBtn->IsActiveInScene(); }

// Returns whether the player has brought the thing to its target. If that lies in an area, such as the barn, the thing has to touch the
// area, or the player has to be in it. While a thing is still in its box, only the player's own place counts: the box may stick through the
// door.
static bool IsBroughtTo(const ItemPickandPlace& item, Vec3 target) {
	const Vec3 player = Controlsmanager::instance->Object()->Position();
	const std::vector<Ref<Collider>> areas = AreasAt(target), around = AreasAt(player);
	if (areas.empty())
		return Distance(player, target) < besideDistance;
	return std::any_of(areas.begin(), areas.end(), [&](const Ref<Collider>& area) {
		return (Contains(item.areaTriggers, area) && !IsBoxToOpen()) || Contains(around, area);
	});
}

// Returns whether it is time to press the button. If the step leads to a place, the player has to be there. If the player carries a thing, it
// has to be the right one, and at that place. A tool's button is pressed only until the player holds the tool. A placing button needs a thing
// that fits where it is, or one that is still in its box.
static bool IsTimeFor(const GameTutorialManager& lessons, const SceneObject& button) {
	const Ref<SceneObject> target = lessons.pointerTarget;
	if (target && Distance(Controlsmanager::instance->Object()->Position(), target->Position()) > thereDistance)
		return false;
	const Ref<ItemPickandPlace> item = ItemPickandPlace::Held();
	if (item && (lessons.isThingMissing || (target && !IsBroughtTo(*item, target->Position()))))
		return false;
	if (button.IsBelow(*UIController::instance->toolOpenPanel) && ToolsManager::instance->IsAtHand(button.name))
		return false;
	return !button.IsBelow(*UIController::instance->dynamicPlaceBtnsContainer) || (item && (IsBoxToOpen() || item->CanPlaceObject()));
}

// ---- showing the hand

void LessonHand::OnEveryFrame() {
	const GameTutorialManager& lessons = *GameTutorialManager::instance;
	if (!lessons.handTarget) {
		Object()->Deactivate();
		return;
	}
	if (lessons.handTarget == std::exchange(target, lessons.handTarget) && !lessons.isHandFollowing)
		return;
	const Ref<SceneObject> button = FirstToPress(lessons.handTarget);
	const bool isSeen = button->IsActiveInScene() && !IsCovered(*button) && IsTimeFor(lessons, *lessons.handTarget);
	Show(isSeen ? button : none);
	if (isSeen)
		PointAt(*button, lessons.handAngle);
}

void LessonHand::OnDisabled() {
	Show(none);
	target = none;
}

// Shows the hand if there is a button to press. If the button has no key, releases the captured mouse for it.
void LessonHand::Show(Ref<SceneObject> button) {
	IfThere(Find<Fade>())->opacity = button ? 1 : 0;
	const Ref<Button> pressed = button ? button->Find<Button>() : none;
	AskForMouse(pressed && pressed->key == Key::None ? button : none);
}

// Puts the fingertip on the middle of the button. Where the hand would leave the screen, it reaches in from the other side. Its picture
// points left.
void LessonHand::PointAt(const SceneObject& button, float angle) {
	const Ref<Rect> hand = Find<Rect>(), home = Object()->Parent()->Find<Rect>();
	const Vec2 tip = button.Find<Rect>()->Middle();
	const Vec3 reach = Quat::FromAngles({0, 0, angle}) * Vec3{hand->size.x, 0, 0};
	const Vec2 wrist = tip - Vec2{reach.x, reach.y};
	hand->anchorMin = hand->anchorMax = {0, 0};
	hand->offset = tip - home->Low();
	const bool isOver = wrist.y < home->low.y || wrist.y > home->high.y, isBeside = wrist.x < home->low.x || wrist.x > home->high.x;
	const float upright = isOver ? -angle : angle;
	hand->turn = (isBeside ? 180 - upright : upright) + 180;
}
