#pragma once
#include "engine/core/Behaviour.h"

class ISellItem;

// The actions of a tool in the player's hand.
class IToolAction {
public:
	virtual ~IToolAction() = default;
	virtual void PerformAction() = 0;     // called for one press of the button
	virtual void AutoPerformAction() = 0; // called again and again during a long press or automatic use
	virtual bool IsOn() const { return false; } // true: it works until the next press
};

enum class PlayerTools { EmpthHand, Dustbin, WallPaint, CeilPaint, Hammer, Broom };

// Takes tools into the player's hand and puts them away. The tools are the children of
// GameController::toolParent, known by their names.
class ToolsManager : public Behaviour {
public:
	struct ToolsInteractionDistance {
		std::string FIELD(toolName);
		float FIELD(distanceVal) = 0; // metres that the tool adds to the player's reach
	};

	static inline Ref<ToolsManager> instance;

	std::vector<ToolsInteractionDistance> FIELD(toolsDistance);
	bool sellToolPurchased = false;
	bool isAutoUse = false;
	Ref<SceneObject> lastTool; // the dust bin, after it has put itself away

	void OnCreated() override;
	void OnFirstFrame() override;

	void SelectTool(Ref<SceneObject> tool);
	void DisableOtherTools(Ref<SceneObject> activeTool);
	void DeactivateAllTools();
	void OnDeactivateCurrentTool();
	void SetAutoUseButton(bool enable);
	void OnPressActionButton();
	void OnAutoActionPressed();
	bool IsPaintBrushActive() const;
	bool IsAtHand(const std::string& toolName) const; // returns whether the tool is held, or the next tap takes it out
	Ref<ISellItem> SoldByButton() const; // returns what the player looks at, if the screen's sell button sells it
	void OnSellItem();
	void OnSuccessToolRV(std::string message);
	void OnFailedRV(std::string message);
	void UpdateSellMachineStatus(bool isPurhased);

private:
	void EmptyHand();
	void SellChosen();

	Ref<ISellItem> chosen; // what the sell button sells, also if an ad comes first
};
