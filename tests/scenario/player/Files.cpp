/*
 * Reads the game's event log, preferences and save back as plain text, and packs a readable save
 * into the game's format. Saved values and settings share one search, which follows a path of
 * names through JSON. If a file can't be read, the result is an empty list or no value, not an
 * error.
 */
#include "Files.h"

#include "engine/core/Json.h"
#include "engine/data/Files.h"
#include "game/shell/save/PlayServicesManager.h"
#include "game/shell/save/SerializationManager.h"

#include <sstream>

static std::vector<std::string> AllEvents() {
	std::string text;
	ReadFile(DataFolder() + "/analytics.log", text);
	std::istringstream lines(text);
	std::vector<std::string> events;
	for (std::string line; std::getline(lines, line);)
		events.push_back(line);
	return events;
}

int CountEvents(const std::string& name) {
	int count = 0;
	// The added space keeps longer names apart: "Buy" counts "Buy" and "Buy 3", but not "BuyAll
	// 3".
	for (const std::string& event : AllEvents())
		if (name.ends_with('*') ? event.starts_with(name.substr(0, name.size() - 1)) : event == name || event.starts_with(name + " "))
			count++;
	return count;
}

std::vector<std::string> LastEvents(std::size_t count) {
	std::vector<std::string> events = AllEvents();
	// Asking for 10 of 4 events removes nothing and returns all 4.
	events.erase(events.begin(), events.end() - std::ptrdiff_t(std::min(count, events.size())));
	return events;
}

static std::optional<std::string> FindValue(const std::string& text, const std::string& path) {
	// Broken text doesn't throw here. It gives a value that is neither object nor array, so the
	// first name in the path finds nothing.
	Json json = Json::parse(text, nullptr, false);
	std::istringstream names(path);
	for (std::string name; std::getline(names, name, '/');) {
		// Lists may be wrapped in an object with "$values". Unwrapping it lets paths go straight
		// to an index or "count".
		if (json.is_object() && json.contains("$values"))
			json = Json(json["$values"]);
		std::size_t index;
		if (json.is_array() && name == "count")
			json = json.size();
		else if (json.is_array() && ReadText(name, index) && index < json.size())
			json = Json(json[index]);
		else if (json.is_object() && json.contains(name))
			json = Json(json[name]);
		else
			return {};
	}
	// Strings come without quotes; everything else comes as JSON text, such as 12 or true.
	return json.is_string() ? json.get<std::string>() : json.dump();
}

std::optional<std::string> SavedValue(const std::string& path) {
	const Shared<ServicesData> save = SerializationManager::LoadFile<ServicesData>("AllGameData");
	return save ? FindValue(save->gameData, path) : std::nullopt;
}

std::optional<std::string> Setting(const std::string& key) {
	std::string text;
	return ReadFile(DataFolder() + "/preferences.json", text) ? FindValue(text, key) : std::nullopt;
}

void PackSave(const std::string& folder) {
	std::string text;
	if (!ReadFile(folder + "/AllGameData.json", text))
		return;
	const Shared<ServicesData> save = New<ServicesData>();
	// Here broken JSON does throw, so it never gets packed as a save.
	save->gameData = Json::parse(text, nullptr, true, true).dump(); // without its comments
	// Has to come before Save(), which is given no folder. The setting stays in force after the
	// return.
	SetDataFolder(folder);
	SerializationManager::Save(save, "AllGameData");
}
