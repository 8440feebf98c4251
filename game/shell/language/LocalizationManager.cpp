/*
 * Loads a table with a row for each English text and a column for each language, and answers
 * lookups from it. InitializeLocalization fetches the table and SortLanguagesData turns it into
 * rows and patterns; Translate then finds a text whole, line by line or through a pattern.
 * OnUpdateLocalization changes the column and has the registered callbacks refresh their screens.
 * Two members keep calls from overlapping: dataStatus guards the loading, isUpdatingTexts the
 * refresh.
 */
#include "game/shell/language/LocalizationManager.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/net/Http.h"
#include "engine/ui/Widgets.h"
#include "game/shell/Configuration.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/save/SerializationManager.h"

#include <algorithm>

REGISTER(LocalizationManager)

static const std::string rightToLeftMark = " -1";
static constexpr double downloadTime = 60;
static constexpr int textsInAFrame = 20;

void LocalizationManager::OnCreated() {
	if (BecomeInstance(instance))
		Object()->SurviveSceneLoads();
}

// ---- the table of texts

void LocalizationManager::InitializeLocalization() {
	// A call after a failure gets through and tries again.
	if (dataStatus == LocalizationDataStatus::fetching || dataStatus == LocalizationDataStatus::fetched)
		return;
	dataStatus = LocalizationDataStatus::fetching;
	GetLocalizationData();
}

Routine LocalizationManager::GetLocalizationData() {
	const std::string source = localizationDataUrl.empty() ? GameConfiguration().languageTable : localizationDataUrl;
	std::string data;
	bool isThere = false;
	if (source.starts_with("http")) {
		const Shared<HttpRequest> request = HttpGet(source, downloadTime);
		Await(Until([request] { return request->isOver; }));
		isThere = request->hasAnswer && request->status < 400;
		data = request->body;
	} else {
		isThere = ReadFile(World::Current().contentFolder + "/" + source, data);
	}

	if (isThere)
		SortLanguagesData(data, !IsLocalizationDataFethced());
	else
		OnFetchFailed();
}

void LocalizationManager::OnFetchFailed() {
	if (IsLocalizationDataFethced())
		return;
	dataStatus = LocalizationDataStatus::failed;
	fetchingFailedAction();
}

// Keeps empty parts and returns at least one: cut at commas, "a,,b" gives "a", "", "b", and an
// empty text gives one empty part. Callers rely on this when they take the first part unchecked.
static std::vector<std::string> Cut(const std::string& text, char sign) {
	std::vector<std::string> parts;
	for (std::size_t at = 0; at <= text.size();) {
		const std::size_t end = std::min(text.find(sign, at), text.size());
		parts.push_back(text.substr(at, end - at));
		at = end + 1;
	}
	return parts;
}

static std::string ToLowerCase(std::string text) {
	for (char& letter : text)
		if (letter >= 'A' && letter <= 'Z')
			letter = char(letter - 'A' + 'a');
	return text;
}

void LocalizationManager::SortLanguagesData(std::string data, bool applyLanguages) {
	const std::vector<std::string> rows = Cut(data, '\n');
	languages = Cut(rows[0], '\t');
	for (std::string& language : languages) {
		if (language.find(rightToLeftMark) == language.npos)
			continue;
		// The mark goes before the name is listed, because IsArabicStyleLanguage compares with the
		// bare name from `languages`: "Arabic -1" becomes "Arabic" in both lists.
		for (std::size_t at; (at = language.find(rightToLeftMark)) != language.npos;)
			language.erase(at, rightToLeftMark.size());
		arabicStyleLanguages.push_back(language);
	}
	if (rows.size() < 2)
		return OnFetchFailed();

	for (std::size_t i = 1; i < rows.size(); i++) {
		std::vector<std::string> texts = Cut(rows[i], '\t');
		const std::string key = ToLowerCase(texts[0]);
		// Gives the row a text for each language, so the index in TextOf stays in range. A
		// filled-in "" counts as no translation.
		texts.resize(languages.size());
		// The first row with a key wins; a later duplicate changes nothing and adds no pattern.
		const bool isNew = localizedTexts.try_emplace(key, LocalizedTexts{texts}).second;
		if (TextPattern pattern(key); isNew && pattern.HasPlaces())
			patterns.push_back({pattern, key});
	}
	// "tap to pick {0}" comes before "tap {0}", so the insert in "Tap To Pick Egg" is "Egg" and
	// not "To Pick Egg".
	std::stable_sort(patterns.begin(), patterns.end(), [](const KeyPattern& a, const KeyPattern& b) {
		return a.pattern.Length() > b.pattern.Length(); // the pattern with the most fixed letters is tried first
	});
	// Must be set before uiUpdateAction is called, since GetLanguagesList returns nothing until
	// then.
	dataStatus = LocalizationDataStatus::fetched;
	SerializationManager::SaveText(data, "Localization");
	if (applyLanguages)
		uiUpdateAction();
}

std::vector<std::string> LocalizationManager::GetLanguagesList() const {
	return IsLocalizationDataFethced() ? languages : std::vector<std::string>();
}

bool LocalizationManager::IsArabicStyleLanguage() const {
	return Contains(arabicStyleLanguages, selectedLanguage);
}

// ---- translating

const std::string& LocalizationManager::TextOf(const LocalizedTexts& row) const {
	return row.texts.at(std::size_t(curSelectedLanguage));
}

// A row for the whole text goes first, even if the text has several lines. Without one, such a
// text is split, and only its single lines are tried against the patterns.
std::string LocalizationManager::LocalizeText(const std::string& key) const {
	const std::string small = ToLowerCase(key);
	if (const auto row = localizedTexts.find(small); row != localizedTexts.end())
		return TextOf(row->second);

	if (key.find('\n') != key.npos)
		return LocalizeLines(key);
	for (const KeyPattern& known : patterns) {
		std::vector<std::string> inserts = known.pattern.Match(key, small);
		if (inserts.empty())
			continue;
		for (std::string& insert : inserts)
			insert = Translate(insert); // may have a translation itself, such as a thing's name in "Tap To Pick {0}"
		return TextPattern(TextOf(localizedTexts.at(known.key))).Fill(inserts);
	}
	return "";
}

// Translates a text line by line, since the table has a row for each line.
std::string LocalizationManager::LocalizeLines(const std::string& text) const {
	std::string translation;
	for (const std::string& line : Cut(text, '\n')) {
		// In a line of spaces only, find_last_not_of returns npos and `end` wraps to 0, so max
		// keeps the length at 0. " Hi " gives first 1 and end 3, hence "Hi".
		const std::size_t first = std::min(line.find_first_not_of(' '), line.size()), end = line.find_last_not_of(' ') + 1;
		translation += Translate(line.substr(first, std::max(first, end) - first)) + "\n";
	}
	translation.pop_back();
	return translation;
}

// Returns a label's text in the player's language. In English, a text of one line stays as it is: the table may write it with other
// capital letters.
std::string LocalizationManager::Translate(const std::string& text) {
	const bool isItsOwn = !instance || (instance->curSelectedLanguage == 0 && text.find('\n') == text.npos);
	const std::string translation = isItsOwn ? "" : instance->LocalizeText(text);
	return translation.empty() ? text : translation;
}

// ---- the player's choice

void LocalizationManager::OnUpdateLocalization(int newLanguage, bool sceneUpdated) {
	if (isUpdatingTexts || languages.empty() || newLanguage < 0 || (newLanguage == curSelectedLanguage && !sceneUpdated))
		return;
	// A number past the end keeps the current language, but the texts are still refreshed.
	if (newLanguage < int(languages.size()))
		curSelectedLanguage = newLanguage;
	selectedLanguage = languages[std::size_t(curSelectedLanguage)];
	UpdateAllTexts();
}

Routine LocalizationManager::UpdateAllTexts() {
	// Set before the first wait, so that OnUpdateLocalization refuses another change until this
	// one is over. Each way out has to clear it.
	isUpdatingTexts = true;
	Await(Until([this] { return dataStatus != LocalizationDataStatus::fetching; }));
	if (dataStatus == LocalizationDataStatus::failed) {
		isUpdatingTexts = false;
		co_return;
	}

	const Ref<GameManager> game = GameManager::instance;
	const bool isLoadingAnyway = !game || game->loadingPanel->IsActive(); // the loading screen is open already, and isn't closed here
	if (!isLoadingAnyway)
		game->EnableLoadingScreen(true, "Localizing Language");
	SetTranslator(&Translate, IsArabicStyleLanguage());
	int count = 0;
	// Runs over a copy, because callbacks may register or unregister others, also during the
	// frames awaited here. Those added meanwhile aren't called in this pass. With 45 callbacks, it
	// pauses after the 20th and the 40th.
	for (const auto& [key, update] : std::map(textUpdateCallbacks)) {
		if (!textUpdateCallbacks.contains(key)) // it was unregistered in the meantime
			continue;
		update();
		if (++count % textsInAFrame == 0)
			Await(NextFrame());
	}
	if (!isLoadingAnyway)
		IfThere(game)->EnableLoadingScreen(false, "");
	isUpdatingTexts = false;
}

// Keys start at 1 and aren't used again, so 0 can stand for "not registered". The caller must keep
// the key to unregister.
std::int64_t LocalizationManager::RegisterCallback(Action<> action) {
	textUpdateCallbacks[++updateCallbackCounter] = action;
	return updateCallbackCounter;
}

void LocalizationManager::UnRegisterCallback(std::int64_t key) {
	textUpdateCallbacks.erase(key);
}
