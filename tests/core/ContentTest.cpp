/*
 * Tests how JSON files become objects, behaviours, records and tables. The types at the top are
 * small models of game classes, registered so that the loader can find their fields and operations
 * by name. Each test writes its files into a temporary folder, loads them, and compares the result
 * and the log in lines. Files have to be written before the first use of the template or table
 * that reads them.
 */
#include "tests/WorldTest.h"

#include "engine/core/Content.h"
#include "engine/core/Register.h"
#include "engine/core/Table.h"

#include <filesystem>
#include <fstream>
#include <unistd.h>

// The values have gaps and start below zero, so a name can't be found by counting from 0.
enum class Mood { Angry = -1, Calm, Happy, Asleep = 7 };

struct Trough : Record {
	float FIELD(level) = 0.5;
	Shared<Record> FIELD(owner);
};
REGISTER(Trough)

struct DeepTrough : Trough {
	// Wide enough for numbers beyond the signed range, which the first test makes use of.
	unsigned long long FIELD(serial) = 0;
	bool FIELD(isNew);
};
REGISTER(DeepTrough)

struct Slot {
	int FIELD(index) = -1;
	Ref<SceneObject> FIELD(place);
	// A slot may hold slots, so reading, copying and the paths in messages have to work at every
	// depth.
	std::vector<Slot> FIELD(inner);
};

// Abstract, so it can be registered but never made by itself. Its operation can still be called by
// the name Roof.Mend on a class derived from it.
class Roof : public Behaviour {
public:
	void OPERATION(Mend)() {}
	virtual int Height() const = 0;
};
REGISTER(Roof)

class Stall : public Roof {
public:
	int Height() const override { return 3; }
	Mood FIELD(mood) = Mood::Calm;
	std::vector<Slot> FIELD(slots);
	Shared<Trough> FIELD(trough);
	// Can point to the same record as trough, which shows whether a copy keeps the two together.
	Shared<Trough> FIELD(sameTrough);
	Ref<SceneObject> FIELD(original);
	Vec3 FIELD(size);
	Command FIELD(onClick);
	// Takes 0 to 255. The loader has to refuse 256 and -1 rather than wrap them round.
	std::uint8_t FIELD(level);
	Vec2 FIELD(door);
	Colour FIELD(paint);
	std::vector<Colour> FIELD(paints);
	Insets FIELD(margin);
	// In this program ModelName::Exists knows barn and no other name.
	ModelName FIELD(model);
	std::string FIELD(label);
	std::vector<Command> FIELD(press);
	Ref<SceneObject> FIELD(bolt);

	void OPERATION(Clean)(int times) { cleaned += times; }
	int cleaned = 0;
};
REGISTER(Stall)

class BigStall : public Stall {
public:
	int FIELD(wings) = 1;
	void OPERATION(Open)() { cleaned = -1; }
	// Throws, so that a test can see a command catch the exception and log it.
	void OPERATION(Break)() { throw std::runtime_error("broken"); }
};
REGISTER(BigStall)

class StallSign : public Behaviour {
public:
	Ref<Stall> FIELD(stall);
};
REGISTER(StallSign)

bool ModelName::Exists(const std::string& name) { return name == "barn"; }

class ContentTest : public WorldTest {
protected:
	// The folder's name is a member with an initialiser, so it is ready before this body runs.
	ContentTest() { SetFolder(); }
	~ContentTest() override { std::filesystem::remove_all(folder); }

	void SetFolder() {
		std::filesystem::create_directories(folder + "/templates");
		std::filesystem::create_directories(folder + "/scenes");
		std::filesystem::create_directories(folder + "/screens");
		world.contentFolder = folder;
	}
	// Replaces a file of the same name. It makes no folders, so a test that writes to a deeper one
	// creates that first. The stream closes at the end of the statement, so the text can be read
	// right after.
	void Write(const std::string& name, const std::string& text) { std::ofstream(folder + "/" + name + ".json") << text; }

	// The process number keeps test programs that run at the same time out of each other's files.
	const std::string folder = testing::TempDir() + "/content-" + std::to_string(getpid());
};

TEST_F(ContentTest, TemplatesBuildOnEachOther) {
	// The serial is 2 to the power of 63, plus 5. It doesn't fit into a signed 64 bit number, and
	// a double would round the 5 away, so it shows that whole numbers are read exactly.
	Write("templates/Stall", R"json({
		"BigStall": {
			"mood": "Happy", "wings": 2, "original": "template:Egg", "onClick": "BigStall.Clean(3)",
			"slots": [ { "index": 4, "place": "Door/Lock" }, { "inner": [ { "place": "." } ] } ],
			"trough": { "$type": "DeepTrough", "serial": 9223372036854775813 }
		},
		"children": [ { "name": "Door", "children": [ { "name": "Lock", "BigStall": { "original": "Stall" } } ] } ]
	})json");
	Write("templates/Egg", "{ /* nothing in it */ }");
	// Children are matched by name: the first Door changes the template's, and its Lock gets a
	// tag. The second finds no Door left to change and is added. The name is set to Stall because
	// the lock refers to its parent by that name.
	Write("templates/Red Stall", R"json({ "template": "Stall", "name": "Stall", "BigStall": { "wings": 5, "enabled": false, "slots": [ { "place": "Door/Lock" }, { "inner": [ { "place": "." } ] } ] },
		"children": [ { "name": "Door", "children": [ { "name": "Lock", "tag": "Red" } ] }, { "name": "Door" } ] })json");
	const Ref<BigStall> stall = Spawn(Template("Red Stall"))->Find<BigStall>();
	EXPECT_TRUE(lines.empty()) << lines.front();
	const Ref<SceneObject> lock = stall->Object()->Child("Door/Lock");
	EXPECT_EQ(stall->mood, Mood::Happy);
	EXPECT_EQ(stall->wings, 5);
	EXPECT_FALSE(stall->IsEnabled());
	EXPECT_EQ(stall->original, Template("Egg"));
	EXPECT_EQ(stall->slots[0].place, lock);
	EXPECT_EQ(stall->slots[0].index, -1); // a list replaces the template's
	EXPECT_EQ(stall->slots[1].inner[0].place, stall->Object());
	EXPECT_EQ(stall->trough.As<DeepTrough>()->serial, 9223372036854775813u);
	EXPECT_EQ(lock->tag, "Red");
	EXPECT_EQ(stall->Object()->ChildCount(), 2); // the second door is a new one
	EXPECT_EQ(lock->Find<Stall>()->original, stall->Object());

	stall->sameTrough = stall->trough;
	// Copying the behaviour copies its whole object, including the records it holds.
	const Ref<BigStall> copy = Spawn(stall);
	EXPECT_NE(copy->trough, stall->trough); // the copy has its own record, and both of its fields share it
	EXPECT_EQ(copy->trough, copy->sameTrough);

	// The command is BigStall.Clean(3) and starts its search at the lock, which has a BigStall
	// itself.
	stall->onClick.Run(lock);
	EXPECT_EQ(stall->cleaned, 0); // the lock's own behaviour is nearer
	EXPECT_EQ(lock->Find<Stall>()->cleaned, 3);
	Command("Open").Run(stall->Object());
	EXPECT_EQ(stall->cleaned, -1);
	// Egg has no BigStall, so the command runs on one found elsewhere. The exception ends up as a
	// line in the log, with the object, its class and the operation.
	Command("BigStall.Break").Run(Template("Egg"));
	EXPECT_EQ(lines, std::vector<std::string>{"Stall (BigStall), Break: broken"});
}

TEST_F(ContentTest, FieldsHaveShortForms) {
	std::filesystem::create_directories(folder + "/templates/farm");
	// A single value may stand for a list, as with paints and press, a number for a string, and an
	// enum's name may be in small letters. The path gate/bolt leaves out the post between the two,
	// and must not lead to the bolt that lies directly in the fence.
	Write("templates/farm/Stall", R"json({ "template": "screens/Base", "Stall": {
		"mood": "happy", "door": [1, 2.5], "paint": "#FF000080", "paints": "#0000FF", "margin": [1, 2, 3, 4], "model": "barn", "label": -1,
		"press": "Stall.Clean", "bolt": "gate/bolt" } })json");
	Write("screens/Base", R"json({ "children": [
		{ "name": "fence", "children": [ { "name": "bolt" }, { "name": "gate", "children": [ { "name": "post", "children": [ { "name": "bolt", "tag": "gate" } ] } ] } ] } ] })json");
	// Spawned twice, so the fields have to survive a copy of a copy.
	const Ref<Stall> stall = Spawn(Spawn(Template("farm/Stall")))->Find<Stall>();
	EXPECT_TRUE(lines.empty()) << lines.front();
	EXPECT_EQ(stall->mood, Mood::Happy);
	EXPECT_EQ(stall->door, (Vec2{1, 2.5f}));
	EXPECT_EQ(ToText(stall->paint), "#FF000080");
	EXPECT_EQ(stall->paints, (std::vector<Colour>{{0, 0, 1, 1}}));
	EXPECT_EQ(stall->margin, (Insets{1, 2, 3, 4}));
	EXPECT_EQ(stall->model.name, "barn");
	EXPECT_EQ(stall->label, "-1");
	EXPECT_EQ(stall->bolt, stall->Object()->Child("fence/gate/post/bolt"));
	stall->press.at(0).Run(stall->Object(), stall->label); // the command has no argument, so the value is used
	EXPECT_EQ(stall->cleaned, -1);
	stall->press.at(0).Run(stall->Object(), "often");
	EXPECT_TRUE(WasLogged("Stall.Clean can't take \"often\""));
}

// A screen uses a window, which uses a button. Each of them changes parts of the template that it uses.
TEST_F(ContentTest, ChangesReachThroughNestedTemplates) {
	Write("templates/Button", R"json({ "tag": "plain", "children": [ { "name": "label", "Stall": { "label": "Button", "level": 1 } } ] })json");
	Write("templates/Window", R"json({ "children": [ { "name": "bar", "children": [
		{ "name": "yes", "template": "Button", "children": [ { "name": "label", "Stall": { "label": "Yes" } } ] },
		{ "name": "no", "template": "Button", "tag": "wood" } ] } ] })json");
	// Names no before yes, but the order of the buttons stays as in Window. It also adds an icon
	// to one button, and changes just the level of the other one's label.
	Write("screens/Reset", R"json({ "template": "Window", "children": [ { "name": "bar", "children": [
		{ "name": "no", "children": [ { "name": "label", "Stall": { "label": "Keep" } }, { "name": "icon" } ] },
		{ "name": "yes", "children": [ { "name": "label", "Stall": { "level": 2 } } ] } ] } ] })json");
	const Ref<SceneObject> bar = Spawn(Template("screens/Reset"))->Child("bar");
	EXPECT_TRUE(lines.empty()) << lines.front();
	std::string all;
	for (const Ref<SceneObject>& button : bar->Children()) {
		const Ref<Stall> label = button->Child("label")->Find<Stall>();
		all += Format("{0} {1} {2} {3} {4}; ", button->name, button->tag, button->ChildCount(), label->label, label->level);
	}
	// For yes, the text comes from Window and the level from the screen. For no, the tag comes
	// from Window, the text from the screen and level 1 from Button, and the icon makes two
	// children.
	EXPECT_EQ(all, "yes plain 1 Yes 2; no wood 2 Keep 1; ");
	// The screen's icon must not find its way into the template itself.
	EXPECT_EQ(Template("Window")->Child("bar/no")->ChildCount(), 1);
}

struct FaultyBase : Record { // without its REGISTER
	int FIELD(lost) = 0;
};
// Registered while its base isn't, so the loader can't learn of the field lost. CheckContent
// reports this.
struct FaultyMiddle : FaultyBase {
	int FIELD(kept) = 0;
};
REGISTER(FaultyMiddle)
struct FaultyEnd : FaultyMiddle {
	int FIELD(own) = 0;
	// Stands beside the inherited field of the same name, so the name kept in a file would be
	// ambiguous. CheckContent reports this too.
	int FIELD(kept) = 0;
};
REGISTER(FaultyEnd)

struct Price {
	std::string FIELD(name);
	float FIELD(amount) = 1;
	Ref<Stall> FIELD(stall);
};
// Both tables are made before a test has set its content folder. That works because they are read
// later, at their first use.
static const DataTable<std::vector<Price>> prices("Prices.json");
static const DataTable<std::map<std::string, Price>> offers("shop/Offers.json");

TEST_F(ContentTest, ADerivedBehaviourReplacesTheTemplatesOne) {
	Write("templates/Egg", "{}");
	Write("templates/Stall", R"json({ "Stall": { "label": "Eggs", "bolt": "bolt", "original": "template:Egg" }, "children": [ { "name": "bolt", "StallSign": { "stall": "Stall" } } ] })json");
	Write("templates/Hall", R"json({ "template": "Stall", "BigStall": { "wings": 4 } })json");
	// The first child has no name of its own and gets that of its template, Hall. The second has
	// no template, so its two behaviours stand side by side and neither replaces the other.
	Write("scenes/Market", R"json({ "children": [ { "template": "Hall", "BigStall": { "level": 2 } }, { "name": "both", "Stall": {}, "BigStall": {} } ] })json");
	GoToScene("Market");
	RunFrames(1);
	const Ref<SceneObject> hall = world.scene->Child("Hall");
	// A BigStall is a Stall as well, so a count of 1 means that the template's Stall is gone.
	ASSERT_EQ(hall->FindAll<Stall>().size(), 1u);
	const Ref<BigStall> stall = hall->Find<BigStall>();
	EXPECT_EQ(stall->wings, 4);
	EXPECT_EQ(stall->level, 2);
	EXPECT_EQ(stall->label, "Eggs");
	EXPECT_EQ(stall->bolt, hall->Child("bolt"));
	// The sign was bound to the Stall of the template. It has to follow to the BigStall that took
	// its place.
	EXPECT_EQ(stall->bolt->Find<StallSign>()->stall, stall);
	EXPECT_EQ(stall->original->name, "Egg");
	EXPECT_EQ(world.scene->Child("both")->FindAll<Stall>().size(), 2u);
}

TEST_F(ContentTest, TablesAreReadAtTheirFirstUse) {
	// Milk has no amount and keeps the default 1. Its stall names a template, and the field gets
	// the Stall on it.
	Write("Prices", R"json([ { "name": "Egg", "amount": 2.5 }, { "name": "Milk", "stall": "template:Stall" } ])json");
	Write("templates/Stall", R"json({ "Stall": {} })json");
	ASSERT_EQ(prices->size(), 2u);
	EXPECT_EQ(prices->at(0).amount, 2.5f);
	EXPECT_EQ(prices->at(1).amount, 1);
	EXPECT_EQ(prices->at(1).stall, Template("Stall")->Find<Stall>());
	EXPECT_TRUE(lines.empty()) << lines.front();
	Write("One", R"json({ "name": "Hay", "amount": "much" })json");
	// A field that can't be read is logged and doesn't stop the others: the name still arrives.
	EXPECT_EQ(LoadTable<Price>("One.json").name, "Hay");
	EXPECT_EQ(lines, std::vector<std::string>{"One.json: table: amount: \"much\" is no float"});
}

TEST_F(ContentTest, CheckingFindsEveryFault) {
	for (const char* name : {"templates/ui", "shop"})
		std::filesystem::create_directories(folder + "/" + name);
	// The empty row is fine, as all fields have defaults. The other two hold a misspelt field and
	// a path, which leads nowhere because a table has no objects around it.
	Write("Prices", R"json([ {}, { "amont": 2 }, { "stall": "here" } ])json");
	Write("shop/Offers", R"json({ "today": { "amount": [] } })json");
	// Roof.Mend is right here, since Stall inherits it, so just the first entry may be reported.
	Write("templates/ui/Button", R"json({ "Stall": { "press": ["Stall.Burn", "Roof.Mend"] }, "children": [ { "name": "lamp" } ] })json");
	Write("screens/Shop", R"json({ "Stall": { "bolt": "lamp" }, "children": [ { "name": "sign", "Stall": { "paint": 1 } } ] })json");
	Write("scenes/Farm", R"json({ "children": [ { "template": "ui/Buton" } ] })json");
	CheckContent();
	// The whole log is compared, order included: classes first, then tables, templates, screens
	// and scenes. Faults of a child come before the path that its parent can't follow.
	EXPECT_EQ(lines, (std::vector<std::string>{
		"Write REGISTER(FaultyBase) in its source file: its fields are lost without it",
		"FaultyEnd declares the field kept again, which a class above it has already",
		"Prices.json: table: [1].amont: there is no such field",
		"Prices.json: table: [2].stall: \"here\" leads to no Stall",
		"shop/Offers.json: table: today.amount: [] is no float",
		"templates/ui/Button.json: Button: Stall.press[0]: there is no operation Stall.Burn",
		"screens/Shop.json: sign: Stall.paint: 1 is no Colour",
		"screens/Shop.json: Shop: Stall.bolt: \"lamp\" leads to no SceneObject",
		"templates/ui/Buton.json: can't be read",
		"scenes/Farm.json: Farm: template: there is no sound template \"ui/Buton\""}));
	RunFrames(1);
	// The faulty templates are still there: one Stall in Button and two in Shop, on the screen
	// itself and on its sign.
	EXPECT_EQ(world.originals->FindAllBelow<Stall>().size(), 3u);
}

// Such as a hen and its catalogue entry.
TEST_F(ContentTest, TemplatesReferToEachOther) {
	Write("templates/Stall", R"json({ "Stall": { "original": "template:Farm/Egg" } })json");
	std::filesystem::create_directories(folder + "/templates/Farm");
	Write("templates/Farm/Egg", R"json({ "Stall": { "original": "template:Stall" } })json");
	// Goes round the circle once, from Stall to Egg and back, and has to end at the very same
	// template.
	EXPECT_EQ(Template("Stall")->Find<Stall>()->original->Find<Stall>()->original, Template("Stall"));
	EXPECT_EQ(Template("Farm/Egg")->name, "Egg");
	EXPECT_TRUE(lines.empty()) << lines.front();
}

TEST_F(ContentTest, EveryFaultNamesItsPlace) {
	// Each message is a part of the line expected for its text. The faults range from a wrong name
	// or value, such as 256 and -1 just outside the range of level, to a template that contains
	// itself and text that isn't JSON.
	const struct { const char* text; const char* message; } faults[] = {
		{R"json({ "Stall": { "moood": 1 } })json", "Bad: Stall.moood: there is no such field"},
		{R"json({ "Stall": { "mood": "Sad" } })json", "Bad: Stall.mood: \"Sad\" is no Mood"},
		{R"json({ "Stall": { "level": 256 } })json", "Stall.level: 256 is no unsigned char"},
		{R"json({ "Stall": { "level": -1 } })json", "Stall.level: -1 is no unsigned char"},
		{R"json({ "Stall": { "slots": [ {}, 5 ] } })json", "Stall.slots[1]: 5 is no Slot"},
		{R"json({ "Stall": { "slots": [ { "place": "Nowhere" } ] } })json", "Stall.slots[0].place: \"Nowhere\" leads to no "},
		{R"json({ "Stall": { "onClick": "Stall.Burn" } })json", "Stall.onClick: there is no operation Stall.Burn"},
		{R"json({ "Stall": { "onClick": "Stall.Clean(all)" } })json", "Stall.onClick: Stall.Clean(all) has a wrong argument"},
		{R"json({ "Stall": { "trough": { "$type": "Stall" } } })json", "Stall.trough.$type: "},
		{R"json({ "Stall": { "size": [1, 2] } })json", "Stall.size: [1,2] is no Vec3"},
		{R"json({ "Stall": { "door": [1, 2, 3] } })json", "Stall.door: [1,2,3] is no Vec2"},
		{R"json({ "Stall": { "paint": "#12345G" } })json", "Stall.paint: \"#12345G\" is no Colour"},
		{R"json({ "Stall": { "model": "cheese" } })json", "Stall.model: there is no ModelName \"cheese\""},
		{R"json({ "Stall": { "press": ["Stall.Clean", "Stall.Burn"] } })json", "Stall.press[1]: there is no operation Stall.Burn"},
		{R"json({ "Stal": {} })json", "Bad: Stal: there is no such behaviour or setting"},
		{R"json({ "Trough": {} })json", "Bad: Trough: there is no such behaviour or setting"},
		{R"json({ "positon": [0, 0, 0] })json", "Bad: positon: there is no such"},
		{R"json({ "tag": "a", "tag": "b" })json", "\"tag\" is given twice"},
		{R"json({ "template": "Bad" })json", "contains itself"},
		{R"json({ "tag": [5] })json", "Bad: tag: [5] is no string"},
		{R"json({ "children": [ 5 ] })json", "object: is not written as"},
		{R"json({ "tag" })json", "line 1"},
	};
	// Each round writes over the same file and clears the log, so a line can't come from the fault
	// before. The first line has to start with the file's name, and it is looked at only after
	// WasLogged has found the message, so the log isn't empty then.
	for (const auto& fault : faults) {
		Write("templates/Bad", fault.text);
		lines.clear();
		SceneObject* bad = nullptr;
		LoadTemplateContent("Bad", *world.originals, bad);
		EXPECT_TRUE(WasLogged(fault.message) && lines[0].starts_with("templates/Bad.json: ")) << fault.text << "\n" << (lines.empty() ? "nothing" : lines[0]);
	}
}
