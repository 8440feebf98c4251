#pragma once

inline constexpr const char* menuScene = "Menu";
inline constexpr const char* gameplayScene = "Farm";
