/*
 * Guards the text format of saves by writing records through a RecordTable, reading them back and
 * comparing exact text or single fields. Put places a record under a name, Write turns the table
 * into JSON, Read takes such text in, and Get yields an entry as a record of the wanted class. A
 * field that is missing or doesn't fit keeps its default, so the defaults of the records below are
 * part of the expectations.
 */
#include "engine/core/Json.h"
#include "engine/core/Register.h"

#include <gtest/gtest.h>

#include <limits>
#include <map>

enum class Stage { Baby = 1, Adult = 4 };

struct Location {
	int FIELD(penId) = -1;
	Stage FIELD(stage) = Stage::Baby;
};

struct Crafted : Record {
	int FIELD(id) = 0;
	float FIELD(price) = 1;
	Shared<Crafted> FIELD(partOf);
};
REGISTER(Crafted)

struct Bottle : Crafted {
	std::string FIELD(label);
};
REGISTER(Bottle)

struct Cheese : Bottle {};
REGISTER(Cheese)

struct Barn : Record {
	std::string FIELD(name) = "Barn";
	bool FIELD(isOpen) = false;
	float FIELD(width) = 2;
	double FIELD(age) = 1e300;
	// The largest 64-bit value: a detour through double would round it up to 18446744073709551616,
	// so the expected text shows that it is written as an integer.
	unsigned long long FIELD(owner) = ~0ull;
	Vec3 FIELD(place);
	Vec2 FIELD(door);
	Colour FIELD(paint);
	Quat FIELD(turn);
	Location FIELD(location);
	std::vector<int> FIELD(numbers) = {1, 2};
	std::vector<Shared<Crafted>> FIELD(crafted);
};
REGISTER(Barn)

struct Ledger : Record {
	std::map<int, std::vector<int>> FIELD(sold);
	// The entry "old" has to vanish when a saved map is read: the test of tables expects one entry
	// afterwards, not two.
	std::map<std::string, Shared<Crafted>> FIELD(best) = {{"old", none}};
};
REGISTER(Ledger)

static Shared<Barn> Read(const std::string& barn) {
	RecordTable table;
	table.Read("{\"$type\":\"x\",\"Barn\":" + barn + "}");
	return table.Get<Barn>("Barn");
}

TEST(SaveTest, WritesTheFormatOfSaves) {
	const Shared<Barn> barn = New<Barn>();
	barn->name = "Old \"Barn\"\n\xC3\xA4";
	barn->width = 0.1f;
	const Shared<Bottle> bottle = New<Bottle>();
	bottle->partOf = bottle; // refers to itself, so it isn't written
	barn->crafted = {bottle, New<Cheese>(), none};

	RecordTable table;
	table.Put("Barn", New<Barn>());
	table.Put("Other", New<Crafted>());
	table.Put("Barn", barn); // keeps its place
	EXPECT_EQ(table.Write(),
		"{\"$type\":\"RecordTable\",\"Barn\":{\"$type\":\"Barn\",\"name\":\"Old \\\"Barn\\\"\\u000a\xC3\xA4\",\"isOpen\":false,"
		"\"width\":0.1,\"age\":1e+300,\"owner\":18446744073709551615,\"place\":{\"x\":0.0,\"y\":0.0,\"z\":0.0},\"door\":{\"x\":0.0,\"y\":0.0},\"paint\":\"#FFFFFF\","
		"\"turn\":{\"x\":0.0,\"y\":0.0,\"z\":0.0,\"w\":1.0},\"location\":{\"$type\":\"Location\",\"penId\":-1,\"stage\":1},"
		"\"numbers\":{\"$type\":\"int[]\",\"$values\":[1,2]},"
		"\"crafted\":{\"$type\":\"Crafted[]\",\"$values\":[{\"$type\":\"Bottle\",\"id\":0,\"price\":1.0,\"label\":\"\"},"
		"{\"$type\":\"Cheese\",\"id\":0,\"price\":1.0,\"partOf\":null,\"label\":\"\"},null]}},"
		"\"Other\":{\"$type\":\"Crafted\",\"id\":0,\"price\":1.0,\"partOf\":null}}");

	// While partOf refers to the bottle itself, the field is left out. Read back it would be none
	// and be written as null, and the texts compared below would differ.
	bottle->partOf = none;
	barn->name = "Barn";
	barn->crafted.pop_back(); // an element that is none wouldn't be read back
	RecordTable again;
	again.Read(table.Write());
	EXPECT_EQ(again.Write(), table.Write()); // unread entries pass through unchanged
	// Get makes a Barn from the text and Put hands it back to be written from its fields, so this
	// comparison covers reading as well.
	again.Put("Barn", again.Get<Barn>("Barn"));
	EXPECT_EQ(again.Write(), table.Write());
}

TEST(SaveTest, ReadsWhatOtherVersionsWrote) {
	// An integer does for the float width, and numbers may be a bare array without $values. null
	// for name and 7 for isOpen don't fit, so the defaults stay. turn gives z alone, so w stays 1.
	// Of the five crafted elements, null and 7 are dropped and three remain.
	const Shared<Barn> barn = Read(R"({"roof":{"a":[1]},"width":3,"name":null,"isOpen":7,"turn":{"z":0.5,"q":1},
		"numbers":[5],"location":{"penId":2.0},"crafted":{"$values":[{"$type":"Bottle","label":"m"},null,7,{"$type":"Barn","id":4},{"$type":"Gone","id":5}]}})");
	EXPECT_EQ(barn->name, "Barn");
	EXPECT_EQ(barn->width, 3);
	EXPECT_FALSE(barn->isOpen);
	EXPECT_EQ(barn->turn, (Quat{0, 0, 0.5f, 1}));
	EXPECT_EQ(barn->numbers, std::vector<int>{5});
	EXPECT_EQ(barn->location.penId, 2);
	EXPECT_EQ(barn->location.stage, Stage::Baby);
	ASSERT_EQ(barn->crafted.size(), 3u);
	EXPECT_EQ(barn->crafted[0].As<Bottle>()->label, "m");
	EXPECT_EQ(barn->crafted[1]->id, 4); // a class that doesn't fit is replaced by the field's own class
	EXPECT_EQ(barn->crafted[2]->id, 5);
}

TEST(SaveTest, AListThatIsNoneHasNoEntries) {
	for (const char* const crafted : {"null", "7", R"({"$values":null})", R"({"$values":[null]})"})
		EXPECT_TRUE(Read("{\"crafted\":" + std::string(crafted) + "}")->crafted.empty()) << crafted;
	EXPECT_EQ(Read(R"({"numbers":{"$values":null}})")->numbers.size(), 2u); // the default
}

TEST(SaveTest, TablesHaveTextsOrNumbersAsKeys) {
	const Shared<Ledger> ledger = New<Ledger>();
	ledger->sold = {{10, {1, 2}}, {-2, {}}};
	ledger->best = {{"a \"b\"", New<Bottle>()}};
	RecordTable table, again;
	table.Put("Ledger", ledger);
	// The map is sorted by number, so -2 comes before 10 although it was listed second. Its empty
	// list still carries a type.
	EXPECT_NE(table.Write().find("\"sold\":{\"$type\":\"int[]{}\",\"-2\":{\"$type\":\"int[]\",\"$values\":[]},\"10\":"), std::string::npos) << table.Write();
	again.Read(table.Write());
	const Shared<Ledger> read = again.Get<Ledger>("Ledger");
	EXPECT_EQ(read->sold, ledger->sold);
	EXPECT_EQ(read->best.size(), 1u);
	EXPECT_TRUE(read->best["a \"b\""].As<Bottle>());
}

TEST(SaveTest, NumbersComeBackExactly) {
	const Shared<Barn> barn = New<Barn>();
	for (const float value : {0.1f, 16777216.0f, 1e-30f, -0.0f, 3.4e38f, 1.0f / 3}) {
		barn->width = value;
		RecordTable table, again;
		table.Put("Barn", barn);
		again.Read(table.Write());
		EXPECT_EQ(again.Get<Barn>("Barn")->width, value);
	}
	barn->width = std::numeric_limits<float>::infinity();
	RecordTable table, again;
	table.Put("Barn", barn);
	again.Read(table.Write());
	EXPECT_EQ(again.Get<Barn>("Barn")->width, 2); // infinity is written as null, so the default is read
}

TEST(SaveTest, RefusesWhatIsNoTable) {
	RecordTable table;
	table.Put("Barn", New<Barn>());
	EXPECT_THROW(table.Read("[1]"), std::exception);
	EXPECT_THROW(table.Read("{\"Barn\":"), std::exception);
	// A million nested brackets must end in an exception. A parser that calls itself for each
	// bracket without a limit would run out of stack instead.
	EXPECT_THROW(table.Read("{\"Barn\":" + std::string(1000000, '[') + std::string(1000000, ']') + "}"), std::exception);
	EXPECT_THROW(ParseJson(std::string(1000000, '[') + std::string(1000000, ']')), std::exception);
	// The failed reads leave the table as it was, with its Barn still live.
	EXPECT_TRUE(table.IsLive("Barn"));
	EXPECT_FALSE(table.Get<Bottle>("Barn"));
}
