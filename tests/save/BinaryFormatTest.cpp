/*
 * Checks the binary save format from both sides: what the reader makes of hand-written bytes, and
 * what the writer puts into a file. Bytes builds files record by record, and OldCoop uses it for
 * the large graph that serves as the good file in several tests. Damage must end in a
 * std::exception, while a sound file with another root gives an empty result. The two hens in the
 * graph hold each other, so a test that gets them has to clear a friendOf before it ends.
 */
#include "engine/core/Register.h"
#include "game/shell/save/BinaryFormat.h"
#include "game/shell/save/DamagedSave.h"
#include "game/shell/save/PlayServicesManager.h"
#include "tests/save/SavedCoop.h"

#include <gtest/gtest.h>

#include <cstring>
#include <filesystem>
#include <fstream>
#include <random>
#include <sstream>

// Files as another program would write them, part by part.
struct Bytes {
	std::string bytes;

	// Appends the value's bytes as they lie in memory, so the argument's type decides the width:
	// 3.f takes four bytes, 1.5 and 1LL << 40 take eight.
	template<class T> Bytes& Number(T value) {
		bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
		return *this;
	}
	Bytes& Int(int value) { return Number(value); }
	Bytes& Byte(int value) { return Number(char(value)); }
	Bytes& Text(const std::string& text) { // up to 127 bytes
		Byte(int(text.size()));
		bytes += text;
		return *this;
	}
	Bytes& Header(int root = 1) { return Byte(0).Int(root).Int(-1).Int(1).Int(0); }
	// Writes just the names and types of the members. The caller adds the details that the types
	// call for, then the library's number if kind is 5, then the values in the order of the
	// members.
	Bytes& Class(int kind, int id, const std::string& name, std::vector<std::string> members, std::vector<int> types) {
		Byte(kind).Int(id).Text(name).Int(int(members.size()));
		for (const std::string& member : members)
			Text(member);
		for (const int type : types)
			Byte(type);
		return *this;
	}
};

static constexpr int whole = 8, single = 11, flag = 1, longWhole = 9; // kinds of numbers

// Returns the file of a coop with two hens that refer to each other. Their list has spare room.
static std::string OldCoop() {
	// Objects refer to each other by number, and a reference may come before its object. Number 1
	// is the root that the header names, 2 is the library.
	Bytes file;
	file.Header().Byte(12).Int(2).Text("Game, Version=1.0");
	file.Class(5, 1, "Farm.Buildings+SavedCoop", {"id", "isOpen", "builtAt", "turn", "nest", "hens", "slots", "notes", "prices", "roof"}, {0, 0, 0, 4, 4, 3, 7, 6, 3, 1});
	// Details for the types above: 0 and 7 take a kind of number, 4 a class and its library, 3 a
	// class alone, 1 and 6 nothing. The last 2 is the library of SavedCoop itself.
	file.Byte(whole).Byte(flag).Byte(longWhole).Text("Turn").Int(2).Text("SavedNest").Int(2).Text("List").Byte(whole).Text("Table").Int(2);
	file.Int(7).Byte(1).Number(1LL << 40);
	file.Class(5, -3, "Turn", {"x", "y", "z", "w"}, {0, 0, 0, 0}).Byte(single).Byte(single).Byte(single).Byte(single).Int(2);
	file.Number(0.5f).Number(0.5f).Number(0.5f).Number(-0.5f);
	file.Class(5, -4, "SavedNest", {"eggs", "place"}, {0, 2}).Byte(whole).Int(2).Int(3);
	// Members are matched by name: z comes before x and y is absent, so the reader must give {1,
	// 0, 3}.
	file.Class(5, -5, "Point", {"z", "x"}, {0, 0}).Byte(single).Byte(single).Int(2).Number(3.f).Number(1.f);
	for (const int reference : {10, 20, 30, 40}) // hens, slots, notes, prices
		file.Byte(9).Int(reference);
	file.Byte(6).Int(50).Text("red"); // a field that the game no longer has

	file.Class(4, 10, "List`1[[SavedHen]]", {"_items", "_size", "_version"}, {4, 0, 0}).Text("SavedHen[]").Int(2).Byte(whole).Byte(whole);
	file.Byte(9).Int(11).Int(3).Int(5); // 3 entries: two hens, and one that is empty
	file.Byte(7).Int(11).Byte(0).Int(1).Int(4).Byte(4).Text("SavedHen").Int(2);
	// References to both hens, then one record for two empty slots: the list's third entry and the
	// spare room. The test expects 2 hens from the 3 entries, so the empty one is dropped.
	file.Byte(9).Int(12).Byte(9).Int(13).Byte(13).Byte(2);
	file.Class(5, 12, "SavedHen", {"name", "hunger", "breed", "friendOf"}, {1, 0, 4, 4}).Byte(single).Text("SavedBreed").Int(2).Text("SavedHen").Int(2).Int(2);
	file.Byte(6).Int(14).Text("Berta").Number(0.25f);
	// An enum is stored as a class with the single member value__; 3 must come out as Brown.
	file.Class(5, -6, "SavedBreed", {"value__"}, {0}).Byte(whole).Int(2).Int(3).Byte(9).Int(13);
	// Kind 1 takes its names and types from an earlier object, here 12, and brings only values.
	// The name is a reference to text 14.
	file.Byte(1).Int(13).Int(12).Byte(9).Int(14).Number(0.75f); // the other hen, with the same name
	file.Byte(1).Int(-7).Int(-6).Int(0).Byte(9).Int(12);

	file.Byte(15).Int(20).Int(2).Byte(whole).Int(4).Int(-1);
	file.Byte(17).Int(30).Int(3).Byte(6).Int(31).Text("a").Byte(10).Byte(9).Int(31);
	file.Class(4, 40, "Dictionary", {"Version", "KeyValuePairs"}, {0, 3}).Byte(whole).Text("Pair[]").Int(1).Byte(9).Int(41);
	file.Byte(7).Int(41).Byte(0).Int(1).Int(1).Byte(3).Text("Pair");
	file.Class(4, -8, "Pair", {"key", "value"}, {1, 0}).Byte(6).Byte(6).Int(42).Text("egg").Number(1.5);
	return file.Byte(11).bytes;
}

TEST(BinaryFormatTest, ReadsTheGraphsOfOlderGames) {
	const Shared<SavedCoop> coop = ReadBinary(OldCoop(), ClassOf<SavedCoop>()).As<SavedCoop>();
	ASSERT_TRUE(coop);
	EXPECT_EQ(coop->id, 7);
	EXPECT_TRUE(coop->isOpen);
	EXPECT_EQ(coop->builtAt, 1LL << 40);
	EXPECT_EQ(coop->turn, (Quat{0.5f, 0.5f, 0.5f, -0.5f}));
	EXPECT_EQ(coop->nest.eggs, 3);
	EXPECT_EQ(coop->nest.place, (Vec3{1, 0, 3}));
	EXPECT_EQ(coop->slots, (std::vector<int>{4, -1}));
	EXPECT_EQ(coop->notes, (std::vector<std::string>{"a", "", "a"}));
	EXPECT_EQ(coop->prices, (std::map<std::string, double>{{"egg", 1.5}}));
	ASSERT_EQ(coop->hens.size(), 2u);
	EXPECT_EQ(coop->hens[0]->name + coop->hens[1]->name, "BertaBerta");
	EXPECT_EQ(coop->hens[0]->breed, SavedBreed::Brown);
	EXPECT_EQ(coop->hens[0]->friendOf, coop->hens[1]); // the same object, not a copy
	EXPECT_EQ(coop->hens[1]->friendOf, coop->hens[0]);
	coop->hens[1]->friendOf = none;
}

TEST(BinaryFormatTest, WritesWhatItReads) {
	const Shared<SavedCoop> coop = ReadBinary(OldCoop(), ClassOf<SavedCoop>()).As<SavedCoop>();
	const std::string written = WriteBinary(coop);
	const Shared<SavedCoop> again = ReadBinary(written, ClassOf<SavedCoop>()).As<SavedCoop>();
	ASSERT_TRUE(again);
	EXPECT_EQ(WriteBinary(again), written);
	EXPECT_EQ(again->hens[1]->friendOf, again->hens[0]);
	EXPECT_EQ(again->turn, coop->turn);
	EXPECT_EQ(again->prices, coop->prices);
	for (const Shared<SavedCoop>& read : {coop, again})
		read->hens[1]->friendOf = none;
}

// The outer layer of the save file, read without the game's own code.
TEST(BinaryFormatTest, SaveFileHasTheAgreedForm) {
	const Shared<ServicesData> data = New<ServicesData>();
	data->gameData = "{" + std::string(20000, ' ') + "}";
	std::istringstream file(WriteBinary(data));
	const auto byte = [&] { return file.get(); };
	const auto whole = [&] { int value = 0; file.read(reinterpret_cast<char*>(&value), 4); return value; };
	// Each length byte adds seven bits, the lowest first, until one has its high bit clear. The
	// 20002 bytes of gameData have the length bytes a2 9c 01: 34 + 28 * 128 + 1 * 16384.
	const auto text = [&] {
		std::size_t length = 0;
		for (int shift = 0, part = 0x80; part & 0x80; shift += 7)
			length |= std::size_t((part = byte()) & 0x7f) << shift;
		std::string value(length, 0);
		file.read(value.data(), std::streamsize(length));
		return value;
	};
	EXPECT_EQ(byte(), 0); // the header
	EXPECT_EQ(whole(), 1);
	EXPECT_EQ(whole(), -1);
	EXPECT_EQ(whole(), 1);
	EXPECT_EQ(whole(), 0);
	EXPECT_EQ(byte(), 12); // a library
	const int library = whole();
	text();
	EXPECT_EQ(byte(), 5); // a class with its members' names and types
	EXPECT_EQ(whole(), 1);
	EXPECT_EQ(text(), "ServicesData");
	EXPECT_EQ(whole(), 1);
	EXPECT_EQ(text(), "gameData");
	EXPECT_EQ(byte(), 1); // a text
	EXPECT_EQ(whole(), library);
	EXPECT_EQ(byte(), 6);
	whole();
	EXPECT_EQ(text(), data->gameData);
	EXPECT_EQ(byte(), 11); // the end
	EXPECT_EQ(byte(), EOF);
}

TEST(BinaryFormatTest, RefusesDamage) {
	const auto coop = [](int kind, int count) { return Bytes().Header().Byte(kind).Int(1).Text("SavedCoop").Int(count); };
	// The text that is too long claims 0x7fffffff bytes, and the endless list fills 2^30 slots
	// with one short record, so a claimed size must not be believed before memory is taken. The
	// text without length has the high bit set in eight bytes, so its length never comes to an
	// end.
	const struct {
		const char* fault;
		std::string bytes;
	} cases[] = {
		{"nothing", ""},
		{"no header", Bytes().Byte(11).bytes},
		{"another version", Bytes().Byte(0).Int(1).Int(-1).Int(2).Int(0).Byte(11).bytes},
		{"no object", Bytes().Header().Byte(11).bytes},
		{"no end", Bytes().Header().Byte(6).Int(1).Text("a").bytes},
		{"text too long", Bytes().Header().Byte(6).Int(1).Byte(0xff).Byte(0xff).Byte(0xff).Byte(0xff).Byte(7).bytes},
		{"text without length", Bytes().Header().Byte(6).Int(1).Int(-1).Int(-1).bytes},
		{"more members than bytes", coop(4, 1 << 30).Byte(11).bytes},
		{"fewer than no members", coop(4, -1).Byte(11).bytes},
		{"unknown type of member", coop(4, 1).Text("id").Byte(8).Byte(11).bytes},
		{"unknown kind of number", coop(4, 1).Text("id").Byte(0).Byte(4).Int(1).Byte(11).bytes},
		{"reference to nothing", coop(4, 1).Text("hens").Byte(2).Byte(9).Int(77).Byte(11).bytes},
		{"class never described", Bytes().Header().Byte(1).Int(1).Int(9).Byte(11).bytes},
		{"one number twice", Bytes().Header().Byte(6).Int(1).Text("a").Byte(6).Int(1).Text("b").Byte(11).bytes},
		{"endless list", Bytes().Header().Byte(16).Int(1).Int(1 << 30).Byte(14).Int(1 << 30).Byte(11).bytes},
		{"more empty elements than list", Bytes().Header().Byte(16).Int(1).Int(2).Byte(14).Int(3).Byte(11).Int(0).bytes},
		{"a table", Bytes().Header().Byte(7).Int(1).Byte(2).Int(2).Int(1).Int(1).Byte(2).Byte(10).Byte(11).bytes},
		{"nested without end", [] {
			Bytes file = Bytes().Header();
			// Each list has its own number and one slot, which the next list fills. At 99999
			// levels a reader that calls itself without limit could use up the stack.
			for (int id = 1; id < 100000; id++)
				file.Byte(16).Int(id).Int(1);
			return file.bytes;
		}()},
	};
	for (const auto& [fault, bytes] : cases)
		EXPECT_THROW(ReadBinary(bytes, ClassOf<SavedCoop>()), std::exception) << fault;
}

TEST(BinaryFormatTest, ReturnsNothingIfTheFileHoldsAnotherRecord) {
	EXPECT_FALSE(ReadBinary(OldCoop(), ClassOf<SavedHen>()));
	EXPECT_FALSE(ReadBinary(WriteBinary("only a text"), ClassOf<SavedCoop>()));
	EXPECT_FALSE(ReadBinary(Bytes().Header().Class(4, 1, "Stranger", {}, {}).Byte(11).bytes, ClassOf<SavedCoop>()));
}

static void PartFriends(const Shared<SavedCoop>& coop) { // hens that refer to each other would never be freed
	for (std::size_t i = 0; coop && i < coop->hens.size(); i++)
		if (coop->hens[i])
			coop->hens[i]->friendOf = none;
}

// Reads every file that once caused a crash, and a good file with each of its bytes changed.
TEST(BinaryFormatTest, BrokenFilesCauseNoCrash) {
	std::vector<std::string> files;
	for (const auto& entry : std::filesystem::directory_iterator(PROJECT "/tests/save/cases")) {
		std::ifstream file(entry.path(), std::ios::binary);
		files.push_back(std::string(std::istreambuf_iterator<char>(file), {}));
	}
	const std::string coop = OldCoop();
	std::mt19937 random(1);
	for (std::size_t i = 0; i < coop.size(); i++) {
		files.push_back(coop.substr(0, i));
		// These flip the lowest bit, the highest bit and a random set of bits. The random number
		// is 1 to 255, because 0 would leave the byte as it was.
		for (const int change : {1, 0x80, int(random() % 255 + 1)}) {
			files.push_back(coop);
			files.back()[i] = char(files.back()[i] ^ change);
		}
	}
	// Refusing a file with an exception is fine here. This counts the files that still gave a
	// coop, so that a reader that refuses everything doesn't pass.
	int readable = 0;
	for (const std::string& file : files) {
		try {
			const Shared<SavedCoop> read = ReadBinary(file, ClassOf<SavedCoop>()).As<SavedCoop>();
			readable += bool(read);
			PartFriends(read);
		} catch (const std::exception&) {
		}
		// What was rescued must be a readable table: this stands outside the try block, so an
		// exception from Read or Get fails the test.
		if (const std::string rescued = RescueRecords(file); !rescued.empty()) {
			RecordTable table;
			table.Read(rescued);
			PartFriends(table.Get<SavedCoop>("Coop"));
		}
	}
	EXPECT_GT(readable, 0);
}
