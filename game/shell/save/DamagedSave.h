#pragma once
#include <string>

// Returns the records that are still whole in a damaged save file, as the JSON text of a save; "" if there are none.
std::string RescueRecords(const std::string& bytes);
