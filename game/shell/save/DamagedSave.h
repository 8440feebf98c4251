#pragma once
#include <string>

// The records that are still whole in a damaged save file, as the JSON text of a save.
std::string RescueRecords(const std::string& bytes);
