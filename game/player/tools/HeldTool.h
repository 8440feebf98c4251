/*
 * Compares the picked tool's object name with a given one, so these constants must match the
 * objects' names exactly; an empty hand matches nothing.
 */
#pragma once
#include "game/shell/app/GameController.h"

// The hand tools, by the names of their objects.
inline constexpr const char* dustBinTool = "Dust Bin";
inline constexpr const char* brushTool = "Brush";
inline constexpr const char* hammerTool = "Hammer";
inline constexpr const char* paintBrushTool = "Paint Brush";
inline constexpr const char* sellTool = "Sell Machine";

inline bool IsToolHeld(const char* name) {
	const Ref<SceneObject> tool = GameController::instance->currentPickedTool;
	return tool && tool->name == name;
}
