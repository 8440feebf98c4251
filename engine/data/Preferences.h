#pragma once
#include <string>

// Small settings that aren't part of the saved game, kept in the data folder.
int GetPreference(const std::string& key, int otherwise);
float GetPreference(const std::string& key, float otherwise);
std::string GetPreference(const std::string& key, const std::string& otherwise);
void SetPreference(const std::string& key, int value);
void SetPreference(const std::string& key, float value);
void SetPreference(const std::string& key, const std::string& value);
bool HasPreference(const std::string& key);
void DeletePreference(const std::string& key);
void SavePreferences(); // also by itself when the game pauses
