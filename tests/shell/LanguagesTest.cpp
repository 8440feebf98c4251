/*
 * Checks how texts are read from a table and translated, and how version numbers are compared.
 * SortLanguagesData takes a table, OnUpdateLocalization selects one of its columns, and the static
 * Translate uses that selection, so a table has to be read before a language can be selected. The
 * fixture counts successful and failed reads through the two actions it sets.
 */
#include "engine/core/Register.h"
#include "engine/data/Files.h"
#include "game/shell/Checkforupdate.h"
#include "game/shell/language/LocalizationManager.h"
#include "tests/WorldTest.h"

#include <algorithm>
#include <filesystem>
#include <unistd.h>

class LanguagesTest : public WorldTest {
protected:
	const std::string folder = std::filesystem::temp_directory_path() / Format("languages-{0}", getpid());
	Ref<LocalizationManager> languages;

	LanguagesTest() {
		SetDataFolder(folder);
		languages = NewObject("Languages")->Add<LocalizationManager>();
		languages->uiUpdateAction = {languages, [this] { timesRead++; }};
		languages->fetchingFailedAction = {languages, [this] { timesFailed++; }};
	}
	~LanguagesTest() override { std::filesystem::remove_all(folder); }
	int timesRead = 0, timesFailed = 0;
};

// Tabs separate the columns, and the first row names the languages. The rows hold edge cases: a
// column too many, a key that differs only in case, a missing column, empty texts, and two
// patterns with the same start.
static const char table[] =
	"English\tArabic -1\tFrench\n"
	"Open\tiftah\tOuvrir\tleft over\n"
	"open\tagain\tEncore\n"
	"Hen\tdajaja\n"
	"Level {0}\t{0} mustawa\tNiveau {0}\n"
	"Tap To Pick {0}\t\tPrendre {0}\n"
	"Tap To Pick {0} Box\t\tPrendre la boîte {0}\n"
	"{0}/{1} Eggs For ${1:F2}\t\t{1:F2} $ pour {0} oeufs\n";

TEST_F(LanguagesTest, ReadsTheTable) {
	languages->SortLanguagesData(table, true);
	EXPECT_EQ(languages->GetLanguagesList(), (std::vector<std::string>{"English", "Arabic", "French"}));
	EXPECT_EQ(timesRead, 1);
	std::string stored;
	EXPECT_TRUE(ReadFile(folder + "/Harrowmere/Localization.meta", stored));
	EXPECT_NE(stored.find(table), stored.npos);

	const struct {
		int language;
		const char *text, *shown;
	} cases[] = {
		{0, "OPEN", "OPEN"}, {2, "OPEN", "Ouvrir"}, {1, "open", "iftah"}, {2, "Open", "Ouvrir"},
		{2, "Hen", "Hen"}, {2, "Open\n Level 3", "Ouvrir\nNiveau 3"}, {1, "Hen", "dajaja"}, {2, "Close", "Close"}, {2, "", ""},
		{2, "Level 12", "Niveau 12"}, {2, "Level ", "Level "}, {1, "level 3", "3 mustawa"},
		{2, "Tap To Pick Berta", "Prendre Berta"}, {2, "Tap To Pick Hen Box", "Prendre la boîte Hen"}, {2, "Tap To Pick Open", "Prendre Ouvrir"},
		{1, "Tap To Pick Berta", "Tap To Pick Berta"},
	};
	// The first of two equal keys wins, so OPEN becomes Ouvrir and not Encore. A missing or empty
	// translation gives back the text asked for. Lines are translated one by one, and so is what
	// fills a placeholder: the Open in Tap To Pick Open becomes Ouvrir. Tap To Pick Hen Box takes
	// the longer pattern, though the shorter one comes first in the table.
	for (const auto& [language, text, shown] : cases) {
		languages->OnUpdateLocalization(language, true);
		EXPECT_EQ(LocalizationManager::Translate(text), shown);
		EXPECT_EQ(languages->IsArabicStyleLanguage(), language == 1);
	}
}

TEST_F(LanguagesTest, TheGamesTableHasEachTextOnce) {
	std::string data;
	ASSERT_TRUE(ReadFile(PROJECT "/content/Localization.txt", data));
	languages->SortLanguagesData(data, true);
	// A repeated key would share one entry, and leave fewer entries than line ends.
	EXPECT_EQ(languages->localizedTexts.size(), std::size_t(std::count(data.begin(), data.end(), '\n')));
}

TEST_F(LanguagesTest, SelectsOnlyWhatIsThere) {
	languages->OnUpdateLocalization(1, true); // no texts are loaded yet
	EXPECT_EQ(languages->curSelectedLanguage, 0);
	// A header without rows is a failed read, and leaves no languages behind.
	languages->SortLanguagesData("English\tFrench", true);
	EXPECT_EQ(timesFailed, 1);
	EXPECT_TRUE(languages->GetLanguagesList().empty());

	languages->SortLanguagesData(table, true);
	int redrawn = 0;
	for (int i = 0; i < 45; i++)
		languages->RegisterCallback({languages, [&redrawn] { redrawn++; }});
	// The callbacks run in batches, 20 at once and the others in the next frames. One of the 45 is
	// removed before its turn, which makes 44.
	languages->OnUpdateLocalization(2, false);
	EXPECT_EQ(redrawn, 20);
	languages->UnRegisterCallback(45);
	languages->OnUpdateLocalization(1, false); // ignored while the texts are changing
	RunFrames(3);
	EXPECT_EQ(redrawn, 44);
	for (const int language : {2, 7, -1}) {
		languages->OnUpdateLocalization(language, false);
		RunFrames(3);
		EXPECT_EQ(languages->selectedLanguage, "French");
	}
	EXPECT_EQ(redrawn, 88); // 7 keeps the language, but redraws the texts
}

// Also, each translation has the same placeholders for numbers.
TEST_F(LanguagesTest, EachTextIsTranslatedIntoAllLanguages) {
	languages->InitializeLocalization();
	EXPECT_EQ(timesRead, 1);
	EXPECT_EQ(languages->GetLanguagesList().size(), 7u);
	// Collects the placeholders of a text and sorts their characters, since a translation may put
	// them in another order: {1} {0} and {0} {1} both give 01{{}}.
	const auto places = [](std::string text) {
		std::string found;
		for (std::size_t at = 0; (at = text.find('{', at)) != text.npos; at++)
			found += text.substr(at, text.find('}', at) + 1 - at);
		std::sort(found.begin(), found.end());
		return found;
	};
	for (const auto& [key, row] : languages->localizedTexts) {
		for (const std::string& text : row.texts) {
			EXPECT_EQ(text.empty(), key.empty()) << key;
			EXPECT_EQ(places(text), places(row.texts[0])) << key;
		}
	}
	languages->OnUpdateLocalization(2, true);
	EXPECT_EQ(LocalizationManager::Translate("Repair <color=red>Damaged Parts</color>: <color=red>Grip</color>, <color=red>Scope</color>"),
		"<color=red>Kaputte Teile</color>: <color=red>Griff</color>, <color=red>Visier</color>");
	EXPECT_TRUE(lines.empty()) << lines[0];
}

// Parts compare as numbers, so 10 is above 9, and missing parts count as 0. Swapping the two
// versions must flip the sign.
TEST(VersionTest, ComparesPartByPart) {
	const struct {
		const char *a, *b;
		int order;
	} cases[] = {{"1.10", "1.9", 1}, {"1.2", "1.2.0", 0}, {"2.0", "2.1", -1}, {"1", "1.0.1", -1}, {"3", "2.9.9", 1}};
	for (const auto& [a, b, order] : cases) {
		EXPECT_EQ(Checkforupdate::CompareVersions(a, b), order) << a << " " << b;
		EXPECT_EQ(Checkforupdate::CompareVersions(b, a), -order) << a << " " << b;
	}
	for (const char* other : {"nan", "1..2", "", "1.x"})
		EXPECT_THROW(Checkforupdate::CompareVersions("1.0", other), std::exception) << other;
}
