#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "game/catalogue/CategoryName.h"
#include "game/player/interaction/InteractableObjects.h"

#include <map>

class Model;
class PaintBrushTool;

// A floor, walls, a ceiling or the tiles of a pool: its children are the panels, which the player paints one by one. The
// Business above hears of it, lists it among its surfaces and saves its paints.
class PaintedSurface : public Behaviour, public InteractableObjects {
public:
	std::string FIELD(itemName); // "This is not Wall Paint"
	CategoryName FIELD(mainCat) = CategoryName::Furniture; // of the paints that it takes
	int FIELD(subCategory) = 0;
	std::map<std::string, ModelName> FIELD(paintedModels); // by the bare ones; those that aren't here stay
	MaterialName FIELD(secondPaint); // beside the player's, on models with two colours
	std::string FIELD(selectText) = "Select Paint Brush To Paint!";
	std::string FIELD(buyText);
	std::string FIELD(tapText);
	std::string FIELD(insideText) = "Go Inside Room To Paint"; // empty: it can be painted from everywhere
	std::string FIELD(choreId);
	std::string FIELD(choreText); // "Gym Floor Paint ", and "2/24" follows
	SoundName FIELD(paintSound){"paint"};
	SoundName FIELD(lastPanelSound){"reward"};
	std::string FIELD(paintedEvent); // the last panel is done

	// The steps of a lesson: the first ones are done when the player looks here with such paint, the last with the last panel. Until the
	// area is complete, only the lesson speaks.
	std::string FIELD(lessonArea);
	std::string FIELD(lessonTask);
	std::vector<std::string> FIELD(firstSteps);
	std::string FIELD(lastStep);

	std::vector<int> paints; // by panel, items of the catalogue, -1: bare

	void OnCreated() override { Restore(paints); }
	void Restore(std::vector<int> saved); // fitted to the panels, and shown
	int PanelCount() const { return Object()->ChildCount(); }
	int Painted() const;
	int Value() const; // what its paints cost; neighbours with the same one count once

	void OnHoverItems() override;
	bool NeedsAim() const override;
	void OnInteract() override;

private:
	int AimedPanel() const;
	bool IsPlayerInside() const;
	std::string WhyNotPaint() const; // "": it can be painted
	bool Takes(const PaintBrushTool& brush) const;
	void TeachFirstSteps() const;
	void PaintByLook(int panel, const Ref<PaintBrushTool>& brush);
	bool MayOffer(int panel) const;
	void Offer(int panel, const Ref<PaintBrushTool>& brush);
	void Paint(int panel, PaintBrushTool& brush);
	void PaintBelowFurniture(int panel, PaintBrushTool& brush);
	bool IsBelowFurniture(const SceneObject& panel) const;
	void PutBrushAway();
	void PointOutLast(PaintBrushTool& brush) const;
	void Show(int panel, const MaterialName& paint) const;

	std::vector<ModelName> bareModels;
};
