#pragma once
#include <optional>
#include <string>
#include <vector>

// Reads what the game wrote into its data folder.

int CountEvents(const std::string& name); // "Q_*" counts all that begin so
std::vector<std::string> LastEvents(std::size_t count);

// "Player/playerCoin", "_EggsData/eggs/0/id", "_EggsData/eggs/count"
std::optional<std::string> SavedValue(const std::string& path);
std::optional<std::string> Setting(const std::string& key);

// Turns a readable AllGameData.json, as the scenarios' data folders have it, into the game's own save file.
void PackSave(const std::string& folder);
