/*
 * Keeps settings in memory as one JSON object and writes them to the disk only in Save(). Reads
 * and changes go through Values(), which loads the file when the data folder differs from the one
 * last read, so the first access loads it too. Changes set `isChanged`, without which Save() does
 * nothing.
 */
#include "engine/data/Preferences.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"

// The preferences: a JSON object in the data folder. Get() returns `otherwise` if the value is missing or has another type, such as a
// whole number instead of a fraction.
class Preferences {
public:
	Json& Values() {
		if (folder != DataFolder())
			Read();
		return values;
	}

	template<class T>
	T Get(const std::string& key, T otherwise, bool (Json::*isSuch)() const noexcept) {
		// Values() must run before values.end() is taken, since it may replace the whole object.
		const auto found = Values().find(key);
		// The type stays right across a save: 2.0f is written as "2.0", which is read as a
		// fraction again.
		return found != values.end() && ((*found).*isSuch)() ? found->template get<T>() : otherwise;
	}

	template<class T>
	void Set(const std::string& key, const T& value) {
		Values()[key] = value;
		isChanged = true;
	}

	void Save() {
		// After a change of the data folder, these values belong to the former one and mustn't be
		// written. The next access drops them.
		if (!isChanged || folder != DataFolder())
			return;
		// A failed write leaves `isChanged` set, so the next Save() tries again. Invalid UTF-8 is
		// replaced, where dump() would otherwise throw.
		isChanged = !WriteFile(Path(), values.dump(1, '\t', false, Json::error_handler_t::replace) + "\n");
	}

	bool isChanged = false;

private:
	std::string Path() const { return folder + "/preferences.json"; }

	void Read() {
		// Set before reading, since Path() needs it, and so that a missing or broken file isn't
		// read again at each access.
		folder = DataFolder();
		values = Json::object();
		isChanged = false;
		std::string text;
		if (!ReadFile(Path(), text))
			return;
		try {
			const Json read = ParseJson(text);
			if (!read.is_object())
				throw std::runtime_error("it is no JSON object");
			values = read;
		} catch (const std::exception& failure) {
			LogWarning("{0} isn't readable, and the preferences start anew: {1}", Path(), failure.what());
		}
	}

	std::string folder;
	Json values = Json::object();
};

static Preferences preferences;

int GetPreference(const std::string& key, int otherwise) { return preferences.Get(key, otherwise, &Json::is_number_integer); }
float GetPreference(const std::string& key, float otherwise) { return preferences.Get(key, otherwise, &Json::is_number_float); }
std::string GetPreference(const std::string& key, const std::string& otherwise) { return preferences.Get(key, otherwise, &Json::is_string); }

void SetPreference(const std::string& key, int value) { preferences.Set(key, value); }
void SetPreference(const std::string& key, float value) { preferences.Set(key, value); }
void SetPreference(const std::string& key, const std::string& value) { preferences.Set(key, value); }

bool HasPreference(const std::string& key) { return preferences.Values().contains(key); }

void DeletePreference(const std::string& key) {
	// Deleting a missing key changes nothing, so it causes no write.
	if (preferences.Values().erase(key) > 0)
		preferences.isChanged = true;
}

void SavePreferences() { preferences.Save(); }
