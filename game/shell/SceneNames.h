#pragma once

// The farm's first scene. Those of other maps are content/scenes/maps/*.json.
inline constexpr const char* menuScene = "Menu";
