#pragma once
#include "engine/core/Asset.h"
#include "game/player/tools/ToolsManager.h"
#include "game/ui/LessonTargets.h"

// Takes rubbish away. It leaves the hand after each piece, and the next piece brings it back. Lessons find it as "DustBin" once the player
// has taken it.
class DustBinTool : public Behaviour, public IToolAction, public LessonTargets {
public:
	SoundName FIELD(toolSound);
	bool isPickingTrash = false;
	void PerformAction() override;
	void AutoPerformAction() override {}
	void FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) override;

private:
	void TrashPickComplete();
};

// The mop, for stains and dust.
class BrushTool : public Behaviour, public IToolAction {
public:
	SoundName FIELD(brushToolSound);
	void PerformAction() override;
	void AutoPerformAction() override {}
};

// Knocks planks off.
class HammerTool : public Behaviour, public IToolAction {
public:
	SoundName FIELD(toolSound);
	void PerformAction() override;
	void AutoPerformAction() override {}
};

// While it is held, a tap sells what was put down.
class SellMachineTool : public Behaviour, public IToolAction {
public:
	Ref<SceneObject> FIELD(machineRays);
	SoundName FIELD(toolSound);
	bool raysAppearing = false;
	void OnEveryFrame() override;
	void PerformAction() override;
	void AutoPerformAction() override {}

private:
	void HideRays();
};
