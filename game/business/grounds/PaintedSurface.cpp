#include "game/business/grounds/PaintedSurface.h"

#include "engine/core/Register.h"
#include "engine/physics/Physics.h"
#include "engine/render/Effects.h"
#include "engine/render/Model.h"
#include "game/business/Business.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/player/items/PlacableItem.h"
#include "game/player/items/PlacedItem.h"
#include "game/player/tools/PaintBox.h"
#include "game/player/tools/PaintBrushTool.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(PaintedSurface)

static constexpr int paintSlot = 1;  // material slot of a panel's model that shows the paint
static constexpr int pointedOut = 6; // number of last bare panels that are outlined: as many as a bathroom has walls
static constexpr float besideIt = 1.7f, nearSurface = 0.3f; // metres to the next panel, and from a panel to furniture on it

// ---- the panels

void PaintedSurface::Restore(std::vector<int> saved) {
	for (int panel = int(bareModels.size()); panel < PanelCount(); panel++)
		bareModels.push_back(Object()->Child(panel)->Find<Model>()->model);
	paints = std::move(saved);
	paints.resize(std::size_t(PanelCount()), -1);
	for (int panel = 0; panel < PanelCount(); panel++)
		Show(panel, PaintBox::PaintOf({mainCat, subCategory, paints[std::size_t(panel)]}));
}

// Shows a panel bare or with its paint. If the store no longer has that paint, the painted model keeps its own colour.
void PaintedSurface::Show(int panel, const MaterialName& paint) const {
	const Ref<Model> model = Object()->Child(panel)->Find<Model>();
	const ModelName& bare = bareModels[std::size_t(panel)];
	const auto painted = paintedModels.find(bare.name);
	const bool isBare = paints[std::size_t(panel)] < 0;
	model->Show(isBare || painted == paintedModels.end() ? bare.name : painted->second.name);
	model->SetMaterial(paintSlot, paint.IsEmpty() ? none : Material::Named(paint.name));
	if (!secondPaint.IsEmpty())
		model->SetMaterial(paintSlot + 1, isBare ? none : Material::Named(secondPaint.name));
}

int PaintedSurface::Painted() const {
	return int(std::ranges::count_if(paints, [](int paint) { return paint >= 0; }));
}

int PaintedSurface::Value() const {
	int value = 0, last = -1;
	for (const int paint : paints)
		if (paint >= 0 && std::exchange(last, paint) != paint)
			if (const Ref<ItemDatabase> entry = GameManager::instance->GetItem(mainCat, subCategory, paint))
				value += entry->buyPrice;
	return value;
}

// ---- painting

bool PaintedSurface::IsPlayerInside() const {
	const Ref<Business> business = Object()->FindAbove<Business>();
	return insideText.empty() || !business || business->isPlayerInside;
}

bool PaintedSurface::CanBePainted() const {
	const Ref<Business> business = Object()->FindAbove<Business>();
	return !business || business->CanBePainted();
}

bool PaintedSurface::Takes(const PaintBrushTool& brush) const {
	return brush.mainId == mainCat && brush.subCatIdOfPaint == subCategory;
}

int PaintedSurface::AimedPanel() const {
	for (Ref<SceneObject> part = PlayerInteraction::instance->aimedAt; part; part = part->Parent())
		if (part->Parent() == Object())
			return part->Order();
	return -1;
}

// Paints a panel. The paint is recorded first, before anything below counts the painted panels.
void PaintedSurface::Paint(int panel, PaintBrushTool& brush) {
	const bool isNew = std::exchange(paints[std::size_t(panel)], brush.ItemId) < 0;
	Show(panel, brush.currentMaterial);
	Highlight(Object()->Child(panel), false);
	brush.OnPainted();
	GameManager::instance->LightVibration();
	const bool isLast = isNew && Painted() == PanelCount();
	IfThere(SoundController::instance)->OnPlayInteractionSound(isLast ? lastPanelSound : paintSound);
	if (isLast) {
		Report(paintedEvent);
		PlayerInteraction::instance->MovePlaceParticle(Object()->Child(panel), {1, 0.1f, 1}, {}, -1);
		if (!lastStep.empty()) {
			GameTutorialManager::instance->OnSubTaskComplete(lessonTask, lastStep, lessonArea);
			GameTutorialManager::instance->SetSubTaskToComplete(lessonArea, lessonTask, true);
		}
	}
	IfThere(Object()->FindAbove<Business>())->CheckProgress(true);
	PaintBelowFurniture(panel, brush);
	PointOutLast(brush);
}

// Outlines the last bare panels, and lets the brush lead to one: it may lie behind a wall.
void PaintedSurface::PointOutLast(PaintBrushTool& brush) const {
	Ref<SceneObject> next;
	if (PanelCount() - Painted() <= pointedOut)
		for (int panel = PanelCount(); panel-- > 0;)
			if (paints[std::size_t(panel)] < 0) {
				next = Object()->Child(panel);
				Highlight(next, true);
			}
	brush.PointAt(next);
}

// Also paints panels beside this one that furniture covers, since the player can't aim at them.
void PaintedSurface::PaintBelowFurniture(int panel, PaintBrushTool& brush) {
	const Vec3 place = Object()->Child(panel)->Position();
	for (int other = 0; other < PanelCount() && brush.paintCount > 0; other++)
		if (paints[std::size_t(other)] != brush.ItemId && Distance(place, Object()->Child(other)->Position()) < besideIt && IsBelowFurniture(*Object()->Child(other)))
			Paint(other, brush);
}

bool PaintedSurface::IsBelowFurniture(const SceneObject& thing) {
	const Ref<Collider> shape = thing.Find<Collider>();
	if (!shape)
		return false;
	for (const Ref<Collider>& other : FindCollidersInBox(shape->WorldBounds().Centre(), Vec3::All(nearSurface), {}))
		if (other->Object()->FindAbove<ObjectPlacingPoint>() || other->Object()->FindAbove<PlacableItem>())
			return true;
	return false;
}

// ---- hints and taps

void PaintedSurface::OnHoverItems() {
	const Ref<PaintBrushTool> brush = PaintBrushTool::Held();
	if (!CanBePainted())
		return;
	const int panel = AimedPanel();
	if (ToolsManager::instance->isAutoUse)
		PaintByLook(panel, brush);
	else if (MayOffer(panel))
		Offer(panel, brush);
	if (brush && Takes(*brush))
		PointOutLast(*brush);
}

void PaintedSurface::PaintByLook(int panel, const Ref<PaintBrushTool>& brush) {
	if (!brush || brush->paintCount < 1)
		return;
	if (!IsPlayerInside())
		Say(insideText);
	else if (Takes(*brush) && panel >= 0 && paints[std::size_t(panel)] != brush->ItemId)
		Paint(panel, *brush);
}

// Returns whether looking at the panel shows a hint: only without an item in the player's hands, and after the lesson's area is complete.
bool PaintedSurface::MayOffer(int panel) const {
	return panel >= 0 && !GameController::instance->currentPicketItem && (lessonArea.empty() || Lesson{lessonArea}.IsDone());
}

void PaintedSurface::Offer(int panel, const Ref<PaintBrushTool>& brush) {
	const Ref<ItemDatabase> can = brush && brush->paintCount < 1 ? ItemsSavingManager::instance->FindOwnedPaint({mainCat, subCategory, ItemKey::any}) : none;
	if (!brush)
		Hint(selectText, HoverInstructionType::Tools);
	else if (can)
		Hint(Format("Dip The Empty Brush Into {0}!", can->itemName), HoverInstructionType::Tools);
	else if (!Takes(*brush))
		Hint(buyText, HoverInstructionType::GameStore);
	else {
		Hint(tapText);
		OfferAction();
	}
	OfferOutline(Object()->Child(panel));
}

// Returns true while the player has no paint for this surface. A tap on it then uses what is under the crosshair instead.
bool PaintedSurface::NeedsAim() const {
	const Ref<PaintBrushTool> brush = PaintBrushTool::Held();
	return !brush || !Takes(*brush);
}

void PaintedSurface::OnInteract() {
	const Ref<PaintBrushTool> brush = PaintBrushTool::Held();
	const int panel = AimedPanel();
	if (ToolsManager::instance->isAutoUse || panel < 0 || !CanBePainted())
		return; // while painting by look, the tap ends that
	if (!GameController::instance->currentPickedTool)
		Say("Pick relevant tool to paint");
	else if (!brush)
		Say("Pick brush to paint");
	else if (brush->paintCount < 1)
		Say("Paint is empty, buy a new one");
	else if (!IsPlayerInside())
		Say(insideText);
	else if (!Takes(*brush))
		Say("This is not " + itemName + " Paint");
	else if (paints[std::size_t(panel)] == brush->ItemId)
		Say("Already Painted");
	else
		Paint(panel, *brush);
}
