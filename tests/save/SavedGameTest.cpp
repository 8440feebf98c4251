#include "game/business/grounds/PaintedSurface.h"
#include "game/leisure/gym/GymManager.h"
#include "game/leisure/laundry/LaundaryManager.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/roadside/pool/PoolManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/staff/Employee.h"
#include "tests/PlayedGame.h"

#include <gtest/gtest.h>

#include <map>
#include <set>

// For each map, the scenarios whose saves are put together: each record comes from the scenario with the longest one.
static const struct {
	const char* scene;
	std::vector<std::string> scenarios;
	const char* more;
} maps[] = {
	{"Menu", {"small-farm", "dairy"}, R"({"VehiclesData": {"savedVehicles": [{"vehicleType": 4, "spawnPointIndex": 0}]},
		"_CraftedItemsData": {"items": [{"$type": "MilkBottleSaveData", "uniqueId": 1, "itemType": 1000}]}})"},
	{"maps/gunshop", {"toy-fair", "gunsmith"}, "{}"},
	{"maps/beach", {"beach-busy", "beach-laundry-full", "beach-leisure", "beach-restock", "cafe-takeaway", "goals"},
		R"({"_TruckData": {"placedDeliveries": [{"deliveryItems": [{"catId": 2, "subCatId": 4, "itemId": 0}]}]}})"},
};

static Json SaveOf(const std::vector<std::string>& scenarios, const char* more) {
	Json save = ParseJson(more);
	for (const std::string& scenario : scenarios) {
		std::string text;
		ReadFile(PROJECT "/tests/scenario/data/" + scenario + "/AllGameData.json", text);
		const Json records = ParseJson(text);
		for (const auto& [key, record] : records.items())
			if (!save.contains(key) || save[key].dump().size() < record.dump().size())
				save[key] = record;
	}
	return save;
}

// Calls `visit` for each list of records with its path, the innermost lists first. Only looks into the first entry of a list.
template<class Visit>
static void ForEachList(Json& value, const std::string& path, Visit visit) {
	Json& inner = value.is_object() && value.contains("$values") ? value["$values"] : value;
	for (const auto& [key, part] : inner.items())
		if (part.is_structured() && (inner.is_object() || key == "0"))
			ForEachList(part, path + "/" + key, visit);
	if (inner.is_array() && !inner.empty() && inner[0].is_object())
		visit(inner, path);
}

// Lists that the game rewrites: the pieces in one container become one entry, and the truck drops boxes that the store no longer sells.
static const std::set<std::string> writtenAnew = {"/_CafeData/placedItems", "/_TruckData/placedDeliveries/0/deliveryItems"};

// Returns copies of the entry, each with one wrong value. Leaves out the working time, since a worker whose time is over goes home.
static std::vector<Json> WrongEntries(const Json& right) {
	std::vector<Json> entries;
	const auto add = [&](const std::string& field, const Json& value) {
		entries.push_back(right);
		entries.back()[field] = value;
	};
	for (const auto& [field, value] : right.items())
		if (value.is_number_integer() && field != "remDutyTime")
			for (const int number : {-1, 0, 4, 99})
				add(field, number);
		else if (value.is_string() && field != "$type")
			add(field, "gone");
	return entries;
}

static Json Damage(Json save, bool isWrongFirst) {
	ForEachList(save, "", [&](Json& list, const std::string&) {
		for (const Json& wrong : WrongEntries(list[0]))
			list.insert(isWrongFirst ? list.begin() : list.end(), wrong);
	});
	return save;
}

static std::map<std::string, std::size_t> LengthsIn(Json save) {
	std::map<std::string, std::size_t> lengths;
	ForEachList(save, "", [&](const Json& list, const std::string& path) { lengths[path] = list.size(); });
	return lengths;
}

// The game on one map, started with this save.
class SavedGame : World, public PlayedGame {
public:
	SavedGame(const std::string& scene, const Json& save) : PlayedGame(static_cast<World&>(*this), "", scene) {
		const Shared<ServicesData> data = New<ServicesData>();
		data->gameData = save.dump();
		SerializationManager::Save(data, "AllGameData");
		EXPECT_TRUE(Begin());
	}
};

struct Found {
	std::map<std::string, std::size_t> lengths; // of the lists that the game saves next, by path
	std::size_t things, workers;
};

static Found Play(const std::string& scene, const Json& save) {
	const SavedGame game(scene, save);
	GameController::instance->SaveData(true);
	return {LengthsIn(ParseJson(PlayServicesManager::instance->gameDataDict.Write())), Scene()->FindAllBelow<ItemPickandPlace>().size(), Scene()->FindAllBelow<Employee>().size()};
}

// Puts wrong entries into every list, before the right ones and after them. Both ways the same things are there, and the save keeps
// all entries.
TEST(SavedGameTest, WrongEntriesDontHideRightOnes) {
	for (const auto& map : maps) {
		const Json save = SaveOf(map.scenarios, map.more), damaged = Damage(save, true);
		const Found last = Play(map.scene, Damage(save, false)), first = Play(map.scene, damaged);
		EXPECT_EQ(first.things, last.things) << map.scene;
		EXPECT_EQ(first.workers, last.workers) << map.scene;
		for (const auto& [path, length] : LengthsIn(damaged))
			EXPECT_GE(first.lengths.contains(path) ? first.lengths.at(path) : 0, writtenAnew.contains(path) ? last.lengths.at(path) : length) << map.scene << path;
	}
}

// In older saves, these three businesses have their own fields for purchase, cleaning, opening and watched ads.
TEST(SavedGameTest, BusinessesInOlderSavesStayBought) {
	const SavedGame game("maps/beach", ParseJson(R"({"Player": {"initialLocalizationSet": true}, "TutorialData": {}, "_TutorialData": {},
		"_GymData": {"gymStatus": 2, "openStatus": true, "dustBinTrashCounter": 2, "mopTrashCounter": 1},
		"_LaundaryData": {"isLaundaryPurchased": true, "dustBinTrashCounter": 1},
		"_PoolData": {"poolStatus": 1, "totalAdsWatchedForUnlockPool": 2, "innerTilesTextureIds": [1, -1]}})"));
	const BusinessRecord &gym = *GymManager::instance->record, &laundry = *LaundaryManager::instance->record, &pool = *PoolManager::instance->record;
	EXPECT_EQ(gym.status, BusinessStatus::NotReady);
	EXPECT_TRUE(gym.openStatus);
	EXPECT_EQ(gym.dustBinTrashCounter, 2);
	EXPECT_EQ(gym.mopTrashCounter, 1);
	EXPECT_EQ(laundry.status, BusinessStatus::NotReady);
	EXPECT_EQ(laundry.dustBinTrashCounter, 1);
	EXPECT_EQ(pool.status, BusinessStatus::NotPurchased);
	EXPECT_EQ(pool.totalAdsWatched, 2);
	EXPECT_EQ(PoolManager::instance->innerTiles->Painted(), PoolManager::instance->innerTiles->PanelCount() - 1); // new panels are painted like the first
}

TEST(SavedGameTest, TheDayGoesOnAtTheSavedTime) {
	const SavedGame game("Menu", ParseJson(R"({"Player": {"initialLocalizationSet": true}, "TutorialData": {}, "_gameData": {"currentDay": 3, "currentTime": 100}})"));
	EXPECT_EQ(GameController::instance->gameData->currentDay, 3);
	EXPECT_GE(GameController::instance->gameData->currentTime, 100);
}

// Experience is saved at once, but the level only rises after an animation.
TEST(SavedGameTest, ALevelThatWasReachedBeforeQuittingIsGivenAtTheNextStart) {
	const SavedGame game("Menu", ParseJson(R"({"Player": {"initialLocalizationSet": true, "playerLevel": 2, "playerXP": 460}, "TutorialData": {}, "_TutorialData": {}})"));
	EXPECT_EQ(PlayerDataManager::instance->playerData->playerLevel, 3);
}

TEST(SavedGameTest, ANewSaveBeginsWithTheProfileAndTheDeviceId) {
	const SavedGame game("Menu", ParseJson(R"({"Player": {"initialLocalizationSet": true}, "TutorialData": {}, "_TutorialData": {}})"));
	PlayServicesManager::instance->ClearDictionary();
	GameController::instance->SaveData(true);
	std::vector<std::string> keys;
	const Json save = ParseJson(PlayServicesManager::instance->gameDataDict.Write());
	for (const auto& [key, record] : save.items())
		keys.push_back(key);
	keys.resize(3);
	EXPECT_EQ(keys, (std::vector<std::string>{"$type", "Player", "UserID"}));
}
