#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "game/catalogue/CategoryName.h"
#include "game/player/interaction/InteractableObjects.h"

#include <map>

class Model;
class PaintBrushTool;

// A floor, walls, a ceiling or the tiles of a pool. Its children are the panels, which the player paints one by one. The Business above
// lists it in `surfaces` and saves its paints.
class PaintedSurface : public Behaviour, public InteractableObjects {
public:
	std::string FIELD(itemName); // "Wall", for the refusal "This is not Wall Paint"
	CategoryName FIELD(mainCat) = CategoryName::Furniture; // with subCategory: the store's page of paints that fit
	int FIELD(subCategory) = 0;
	std::map<std::string, ModelName> FIELD(paintedModels); // by the name of the bare panel's model; other panels keep theirs
	MaterialName FIELD(secondPaint); // the fixed colour on painted models with two colours
	std::string FIELD(selectText) = "Select Paint Brush To Paint!";
	std::string FIELD(buyText);
	std::string FIELD(tapText);
	std::string FIELD(insideText) = "Go Inside Room To Paint"; // "": it can be painted from outside, too
	std::string FIELD(choreId);
	std::string FIELD(choreText); // "Gym Floor Paint ", and "2/24" follows
	SoundName FIELD(paintSound){"paint"};
	SoundName FIELD(lastPanelSound){"reward"};
	std::string FIELD(paintedEvent); // reported when the last panel is painted

	// The lesson that ends when all panels are painted. Until its area is complete, the panels show no hints.
	std::string FIELD(lessonArea);
	std::string FIELD(lessonTask);
	std::string FIELD(lastStep);

	std::vector<int> paints; // for each panel the itemID of its paint; -1: bare

	void OnCreated() override { Restore(paints); }
	void Restore(std::vector<int> saved); // shows the paints; missing ones count as bare
	int PanelCount() const { return Object()->ChildCount(); }
	int Painted() const;
	int Value() const; // price of its paints; a paint counts once for neighbouring panels
	static bool IsBelowFurniture(const SceneObject& thing); // returns whether furniture covers a panel or a piece of dirt, so that the player can't aim at that

	void OnHoverItems() override;
	bool NeedsAim() const override;
	void OnInteract() override;

private:
	int AimedPanel() const;
	bool IsPlayerInside() const;
	bool CanBePainted() const;
	bool Takes(const PaintBrushTool& brush) const;
	void PaintByLook(int panel, const Ref<PaintBrushTool>& brush);
	bool MayOffer(int panel) const;
	void Offer(int panel, const Ref<PaintBrushTool>& brush);
	void Paint(int panel, PaintBrushTool& brush);
	void PaintBelowFurniture(int panel, PaintBrushTool& brush);
	void PointOutLast(PaintBrushTool& brush) const;
	void Show(int panel, const MaterialName& paint) const;

	std::vector<ModelName> bareModels;
};
