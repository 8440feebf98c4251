#pragma once
#include "engine/core/Behaviour.h"
#include "game/shell/language/TextPattern.h"

#include <cstdint>
#include <map>

// One text in all languages, by the language's number.
struct LocalizedTexts {
	std::vector<std::string> texts;
};

// Translates the game's texts. The English text is the key of its translations. Labels ask for theirs by themselves.
class LocalizationManager : public Behaviour {
public:
	enum class LocalizationDataStatus { waiting, fetching, fetched, failed };

	static inline Ref<LocalizationManager> instance;

	std::string FIELD(localizationDataUrl); // an address, or a file among the game's content

	std::vector<std::string> languages;
	std::vector<std::string> arabicStyleLanguages; // those written from right to left
	std::map<std::string, LocalizedTexts> localizedTexts; // by the English text in small letters
	std::map<std::int64_t, Action<>> textUpdateCallbacks; // for screens that do more than show texts in labels
	Action<> uiUpdateAction;       // called when the languages are loaded
	Action<> fetchingFailedAction;
	int curSelectedLanguage = 0;
	std::string selectedLanguage;
	LocalizationDataStatus dataStatus = LocalizationDataStatus::waiting;
	std::int64_t updateCallbackCounter = 0;
	bool isUpdatingTexts = false;

	void OnCreated() override;

	void InitializeLocalization();
	Routine GetLocalizationData();
	void SortLanguagesData(std::string data, bool applyLanguages);
	std::vector<std::string> GetLanguagesList() const; // empty until they are loaded
	bool IsLocalizationDataFethced() const { return dataStatus == LocalizationDataStatus::fetched; }
	bool IsArabicStyleLanguage() const;

	std::string LocalizeText(const std::string& key) const; // "" when there is no translation
	static std::string Translate(const std::string& text); // returns `text` itself if there is no translation
	void OnUpdateLocalization(int newLanguage, bool sceneUpdated);
	Routine UpdateAllTexts();

	std::int64_t RegisterCallback(Action<> action);
	void UnRegisterCallback(std::int64_t key);
	void RegisterUIUpdateCallback(Action<> action) { uiUpdateAction = action; }
	void UnRegisterUIUpdateCallback() { uiUpdateAction = none; }
	void RegisterFailedCallback(Action<> action) { fetchingFailedAction = action; }
	void UnRegisterFailedAction() { fetchingFailedAction = none; }

private:
	struct KeyPattern {
		TextPattern pattern;
		std::string key;
	};

	void OnFetchFailed();
	const std::string& TextOf(const LocalizedTexts& row) const;
	std::string LocalizeLines(const std::string& text) const;

	std::vector<KeyPattern> patterns;
};
