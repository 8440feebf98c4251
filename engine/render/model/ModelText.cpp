/*
 * Turns a folder of text files into ModelText objects in two passes. Folder first splits all files
 * into lines and stores them by block and colour name, so that a model can use things from files
 * that come later. Then one Reader for each model runs through its lines in order. It keeps a
 * current joint, a current clip and a running skin number that later lines build on, so the order
 * of lines matters. `read` runs the lines of a block with this same state, while `use` copies the
 * finished parts of another model, which Folder::Find() reads first if necessary.
 */
#include "engine/render/model/ModelText.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"

#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <set>
#include <string_view>

// Reads the text files of content/models. Each line defines one thing:
//
//     word name name key=value flag ; comment
//
// content/models/FORMAT.md describes all words.

using namespace glm;

namespace {

// ---- lines

struct Line {
	std::string word;
	// Words without "=", in their order: names, flags and also the keys of a track.
	std::vector<std::string> names;
	std::vector<std::pair<std::string, std::string>> options;

	// If a key is there twice, the first one counts. The pointer leads into this line.
	const std::string* Find(std::string_view key) const {
		for (const auto& [name, value] : options)
			if (name == key)
				return &value;
		return nullptr;
	}
	// True for an option with a value, such as `ring=4`, and for a bare flag, such as `mirror`.
	bool Has(std::string_view key) const { return Find(key) || std::ranges::find(names, key) != names.end(); }
	std::string Name(size_t index) const { return index < names.size() ? names[index] : ""; }
	std::string Text(std::string_view key) const { return Find(key) ? *Find(key) : ""; }
	float Number(std::string_view key, float otherwise) const;
	std::vector<float> Numbers(std::string_view key) const;
	vec3 Vector(std::string_view key, vec3 otherwise = vec3(0)) const; // a single number counts for all three axes
};

// Skips each character at which no number can begin, so that any separator works: "1,-2.5" gives 1
// and -2.5. "0," gives only one number.
std::vector<float> ReadNumbers(const std::string& text) {
	std::vector<float> numbers;
	for (const char* at = text.c_str(); *at;) {
		char* end;
		const float number = std::strtof(at, &end);
		if (end == at) {
			at++;
		} else {
			numbers.push_back(number);
			at = end;
		}
	}
	return numbers;
}

// `otherwise` is only for a missing key. A value that doesn't begin with a number gives 0.
float Line::Number(std::string_view key, float otherwise) const {
	const std::string* text = Find(key);
	return text ? std::strtof(text->c_str(), nullptr) : otherwise;
}

std::vector<float> Line::Numbers(std::string_view key) const {
	const std::string* text = Find(key);
	return text ? ReadNumbers(*text) : std::vector<float>();
}

vec3 Line::Vector(std::string_view key, vec3 otherwise) const {
	const std::vector<float> numbers = Numbers(key);
	if (numbers.empty())
		return otherwise;
	if (numbers.size() == 1)
		return vec3(numbers[0]);
	// Two numbers are enough for pairs such as `arc` and `noise`; z is then 0.
	return vec3(numbers[0], numbers[1], numbers.size() > 2 ? numbers[2] : 0);
}

// The first word becomes Line::word, even with a "=" in it. A ";" starts a comment only at the
// beginning of a word; inside a word it is kept. "\r" counts as a space, so that Windows line ends
// don't stick to the last word.
Line ReadLine(std::string_view text) {
	Line line;
	for (size_t at = 0; (at = text.find_first_not_of(" \t\r", at)) != text.npos && text[at] != ';';) {
		const size_t end = std::min(text.find_first_of(" \t\r", at), text.size());
		const std::string_view word = text.substr(at, end - at);
		const size_t equals = word.find('=');
		if (line.word.empty())
			line.word = word;
		else if (equals == word.npos)
			line.names.emplace_back(word);
		else
			line.options.emplace_back(word.substr(0, equals), word.substr(equals + 1));
		at = end;
	}
	return line;
}

// Skips the first character and reads the rest as hexadecimal: "#ff8000" gives 255, 128 and 0,
// which is about (1, 0.5, 0).
vec3 ReadColour(const std::string& text) {
	const unsigned value = unsigned(std::strtoul(text.c_str() + 1, nullptr, 16));
	return vec3(value >> 16 & 255, value >> 8 & 255, value & 255) / 255.f;
}

// ---- the folder

// The lines of a `model` or a `part`.
struct Block {
	Line head;
	std::vector<Line> lines;
	bool IsModel() const { return head.word == "model"; }
};

// Holds the raw blocks of all files and the models made of them. The constructor has to read all
// files before the first Find(), since blocks refer to each other by name.
class Folder {
public:
	explicit Folder(const std::string& path);
	std::map<std::string, ModelText> ReadAll();

	const ModelText* Find(const std::string& name); // reads the model at the first call
	const Block* FindBlock(const std::string& name) const;
	const vec3* FindColour(const std::string& name) const;

private:
	void ReadFile(const std::string& path);
	// Models and parts share these names, so a part replaces an earlier model of the same name.
	std::map<std::string, Block> blocks;
	std::map<std::string, vec3> colours;
	// A map keeps its elements in place when others are added. Find() relies on it: a Reader holds
	// a reference to its model while `use` adds more models.
	std::map<std::string, ModelText> models;
	std::set<std::string> inWork; // models that are being read, to notice one that uses itself
};

// ---- one model

class Reader {
public:
	// The model must already have its root, because joint 0 is the current one at first.
	Reader(Folder& folder, ModelText& model) : folder(folder), model(model) {}

	void Read(const std::vector<Line>& lines) {
		for (const Line& line : lines)
			Read(line);
	}

private:
	// Only logs. Reading goes on with the next name or line, so one fault doesn't cost the whole
	// model.
	void Complain(const std::string& fault) const { LogError("Model {0}: {1}", model.name, fault); }

	void Read(const Line& line);
	void ReadParts(const Line& line);
	void ReadDyes(const Line& line);
	void ReadJoint(const Line& line);
	void ReadClip(const Line& line);
	void ReadKey(const Line& line);
	void ReadHeld(const Line& line);
	void ReadUse(const Line& line);
	void ReadShape(const Line& line, ModelShape shape);
	std::vector<mat4> ReadPlaces(const Line& line) const;

	vec3 Colour(const std::string& name) const;
	int KnownJoint(const std::string& name) const;
	int SlotOf(const Line& line) const;
	void CopyMirrored(int source, int target);
	void AddPart(ModelPart part, const mat4& place);

	Folder& folder;
	ModelText& model;
	std::map<std::string, vec3> dyes; // colours of this model only
	// The current joint. A block that is run by `read` starts with it, and leaves its own last
	// joint behind.
	int joint = 0;
	int depth = 0;
	// The clip that gets the next keys; empty until the first `clip` line.
	std::string clip;
};

void Reader::Read(const Line& line) {
	static const std::map<std::string, void (Reader::*)(const Line&), std::less<>> words{
		{"read", &Reader::ReadParts}, {"dye", &Reader::ReadDyes}, {"joint", &Reader::ReadJoint}, {"clip", &Reader::ReadClip},
		{"key", &Reader::ReadKey}, {"hold", &Reader::ReadHeld}, {"use", &Reader::ReadUse}};
	// A cone is a lathe too; ReadShape() tells them apart by the word and makes the outline
	// itself.
	static const std::map<std::string, ModelShape, std::less<>> shapes{
		{"box", ModelShape::Box}, {"ball", ModelShape::Ball}, {"limb", ModelShape::Limb},
		{"cone", ModelShape::Lathe}, {"lathe", ModelShape::Lathe}, {"cut", ModelShape::Cut}};
	if (const auto shape = shapes.find(line.word); shape != shapes.end())
		ReadShape(line, shape->second);
	else if (const auto word = words.find(line.word); word != words.end())
		(this->*word->second)(line);
	else if (line.word == "group")
		model.skins++;
	else
		Complain("unknown word " + line.word);
}

// A dye hides a colour of the folder with the same name. An unknown name gives magenta.
vec3 Reader::Colour(const std::string& name) const {
	if (name.starts_with('#'))
		return ReadColour(name);
	if (const auto dye = dyes.find(name); dye != dyes.end())
		return dye->second;
	if (const vec3* colour = folder.FindColour(name))
		return *colour;
	Complain("no colour " + name);
	return vec3(1, 0, 1);
}

// The result can be used as an index without a check: an unknown name gives the root, 0.
int Reader::KnownJoint(const std::string& name) const {
	const int found = model.FindJoint(name);
	if (found < 0)
		Complain("no joint " + name);
	return std::max(found, 0);
}

void Reader::ReadParts(const Line& line) {
	constexpr int deepest = 20; // levels of parts within parts; more means that a part reads itself
	for (const std::string& name : line.names) {
		const Block* block = folder.FindBlock(name);
		if (!block || depth == deepest) {
			Complain((block ? "endless part " : "no part ") + name);
			continue;
		}
		depth++;
		// Only the lines are run, not the head, so options in the head of the block have no effect
		// here.
		Read(block->lines);
		depth--;
	}
}

// A dye may refer to an earlier one, even on the same line: `dye a=#ff0000 b=a`. Shapes look up
// their colours when they are read, so a dye affects only the shapes after it.
void Reader::ReadDyes(const Line& line) {
	for (const auto& [name, colour] : line.options)
		dyes[name] = Colour(colour);
}

// Adds a joint, or opens a known one again. The shapes of the next lines belong to it.
void Reader::ReadJoint(const Line& line) {
	// For a known joint, `at`, `rot` and `on` are ignored, but `lean` is added once more.
	joint = model.FindJoint(line.Name(0));
	if (joint < 0) {
		ModelJoint added;
		added.name = line.Name(0);
		added.parent = line.Has("on") ? KnownJoint(line.Text("on")) : 0;
		added.at = line.Vector("at");
		added.turn = line.Vector("rot");
		// The parent is already in the list, so its resting place is final. `lean` must stay out
		// of this matrix: as only the turn contains it, PlaceJoints() tilts the shapes away from
		// where they were written.
		added.rest = model.joints[added.parent].rest * Placed(added.at, added.turn);
		added.fromRest = inverse(added.rest);
		joint = int(model.joints.size());
		model.joints.push_back(added);
	}
	model.joints[joint].turn += line.Vector("lean"); // tilts the joint with its shapes, whose places are written for the upright joint
	// A new skin, so that blended shapes don't melt together with those before this line.
	model.skins++;
	if (line.Has("copy"))
		CopyMirrored(KnownJoint(line.Text("copy")), joint);
}

// Copies the parts that the source has so far, without those of its child joints. The matrix takes
// a part from the model into the source joint, flips x there, and puts it on the target joint.
void Reader::CopyMirrored(int source, int target) {
	const mat4 move = model.joints[target].rest * scale(mat4(1), vec3(-1, 1, 1)) * model.joints[source].fromRest;
	// Skins 0 to 3 are copied as 4 to 7, and the next free one is 8. Without the shift, a copy
	// would melt together with its original.
	const int firstSkin = model.skins + 1;
	// The number is taken before the loop, since AddPart() appends to the same list.
	const size_t count = model.parts.size();
	for (size_t i = 0; i < count; i++) {
		if (model.parts[i].joint != source)
			continue;
		ModelPart part = model.parts[i];
		part.joint = target;
		part.skin += firstSkin;
		AddPart(part, move * part.toModel);
	}
	model.skins = firstSkin * 2;
}

// Sets both matrices together, so that one stays the inverse of the other.
void Reader::AddPart(ModelPart part, const mat4& place) {
	part.toModel = place;
	part.toPart = inverse(place);
	model.parts.push_back(std::move(part));
}

void Reader::ReadClip(const Line& line) {
	clip = line.Name(0);
	// A second clip of the same name starts anew, without the tracks of the first.
	ModelClip& added = model.clips[clip] = {};
	added.seconds = std::strtof(line.Name(1).c_str(), nullptr);
	added.once = line.Has("once");
	added.pace = line.Number("pace", 0);
	// Each option except `pace` is an event, with the phase at which it happens.
	for (const auto& [event, phase] : line.options)
		if (event != "pace")
			added.events.emplace_back(std::strtof(phase.c_str(), nullptr), event);
	std::ranges::sort(added.events);
	// ChangesAt() divides by this time, so it must be above 0.
	if (added.seconds <= 0) {
		Complain("clip " + clip + " takes no time");
		added.seconds = 1;
	}
}

// Reads a line such as `key arm rx 0,0 0.5,30`: a joint, a kind with an axis, and keys of phase
// and value. One wrong key drops the whole track, which is added only at the end.
void Reader::ReadKey(const Line& line) {
	const std::string kind = line.Name(1);
	// "py" gives kind 1 and axis 1. The kind is cast from its index, so ModelTrack::Kind must have
	// the order of "rps". Half the length as the start is valid even for an empty text, which the
	// next line then rejects.
	const size_t kindIndex = std::string_view("rps").find(kind.substr(0, 1)), axis = std::string_view("xyz").find(kind.substr(kind.size() / 2));
	if (kind.size() != 2 || kindIndex > 2 || axis > 2 || line.names.size() < 3 || clip.empty())
		return Complain("wrong key of " + line.Name(0));
	ModelTrack track{KnownJoint(line.Name(0)), ModelTrack::Kind(kindIndex), int(axis), {}};
	for (size_t i = 2; i < line.names.size(); i++) {
		std::vector<float> key = ReadNumbers(line.names[i]);
		if (key.empty() || key.size() > 2)
			return Complain("wrong key " + line.names[i]);
		key.resize(2); // a key without a value, such as "0,", gets the value 0: the resting pose
		track.keys.emplace_back(key[0], key[1]);
	}
	model.clips[clip].tracks.push_back(std::move(track));
}

mat4 OwnPlace(const Line& line) {
	return Placed(line.Vector("at"), line.Vector("rot"), line.Number("scale", 1));
}

// The place is stored as written, without the joint's resting place.
void Reader::ReadHeld(const Line& line) {
	model.held.push_back({KnownJoint(line.Name(0)), line.Name(1), OwnPlace(line)});
}

// Returns the places of a shape's copies: around an axis (ring), or in rows (rep, rep2) and on both sides (mirror).
std::vector<mat4> Reader::ReadPlaces(const Line& line) const {
	std::vector<mat4> places;
	const mat4 base = model.joints[joint].rest, own = OwnPlace(line);
	if (line.Has("ring")) {
		const int count = int(line.Number("ring", 1));
		const vec3 axis = line.Has("ringz") ? vec3(0, 0, 1) : vec3(0, 1, 0);
		// The turn comes after the shape's own place, so `at` sets the radius: `ring=4 at=1,0,0`
		// puts four copies 90 degrees apart, 1 from the axis. `rep` and `mirror` don't count in a
		// ring.
		for (int i = 0; i < count; i++)
			places.push_back(base * rotate(mat4(1), radians(360.f * float(i) / float(count)), axis) * own);
		return places;
	}
	std::vector<float> row = line.Numbers("rep"), rows = line.Numbers("rep2");
	// The number of copies, then the step. `rep=3,0.5` becomes 3, 0.5, 0, 0, which puts copies at
	// x = 0, 0.5 and 1. Without `rep` there is one copy, and its step is multiplied by 0.
	row.resize(4, row.empty() ? 1 : 0);
	rows.resize(4, rows.empty() ? 1 : 0);
	for (int j = 0; j < int(rows[0]); j++)
		for (int i = 0; i < int(row[0]); i++) {
			const vec3 step = vec3(row[1], row[2], row[3]) * float(i) + vec3(rows[1], rows[2], rows[3]) * float(j);
			const mat4 place = translate(mat4(1), step) * own;
			places.push_back(base * place);
			// The mirrored copy directly follows its original; ReadShape() counts on this order
			// for `alt`.
			if (line.Has("mirror"))
				places.push_back(base * scale(mat4(1), vec3(-1, 1, 1)) * place);
		}
	return places;
}

// Adds all shapes of another model to the current joint.
void Reader::ReadUse(const Line& line) {
	// Also null for a model that is still being read, so a model can't contain itself, not even
	// through others.
	const ModelText* source = folder.Find(line.Name(0));
	if (!source)
		return Complain("no model " + line.Name(0));
	for (const mat4& place : ReadPlaces(line)) {
		// Each copy gets skins of its own. With 2 as the current skin and 4 as the source's last,
		// the copy takes 3 to 7, and 8 comes next.
		const int firstSkin = model.skins + 1;
		for (ModelPart part : source->parts) {
			part.scale *= line.Number("scale", 1);
			// All parts go to the current joint, in the source's resting pose. Its joints, clips,
			// leans and model size are not taken over.
			part.joint = joint;
			// The higher slot wins: a part of slot 0 on the joint `tint` gets 1, but one of slot 2
			// keeps it.
			part.slot = std::max(part.slot, SlotOf(line));
			part.skin += firstSkin;
			AddPart(part, place * part.toModel);
		}
		model.skins = firstSkin + source->skins + 1;
	}
}

// Returns the material slot of a shape. Shapes on the joints `tint` and `tint2` have slots of their own, for colours that the game chooses.
int Reader::SlotOf(const Line& line) const {
	const std::string& name = model.joints[joint].name;
	return int(line.Number("slot", name == "tint" ? 1 : name == "tint2" ? 2 : 0));
}

// Returns the outline of a cone, which is built as a lathe with bevelled rims.
std::vector<vec2> ConeOutline(const ModelPart& part, float height) {
	// At most 0.45 of the height, so that the two bevels don't meet. Points are radius and height,
	// from the axis at the bottom to the axis at the top. With both radii 0.5, height 1 and bevel
	// 0.1: (0, 0), (0.4, 0), (0.5, 0.1), (0.5, 0.9), (0.4, 1), (0, 1).
	const float bevel = std::min(part.bevel, height * 0.45f), low = part.radius, high = part.endRadius;
	const vec2 side = normalize(vec2(high - low, height));
	std::vector<vec2> outline{vec2(0)};
	if (low > bevel)
		outline.push_back(vec2(low - bevel, 0));
	outline.push_back(vec2(low, 0) + side * bevel);
	outline.push_back(vec2(high, height) - side * bevel);
	if (high > bevel)
		outline.push_back(vec2(high - bevel, height));
	outline.push_back(vec2(0, height));
	return outline;
}

// Takes the numbers in pairs, and drops a last one without a partner.
std::vector<vec2> ReadOutline(const Line& line) {
	std::vector<vec2> outline;
	const std::vector<float> numbers = line.Numbers("pts");
	for (size_t i = 0; i + 1 < numbers.size(); i += 2)
		outline.emplace_back(numbers[i], numbers[i + 1]);
	return outline;
}

// Closes a lathe that reaches its axis at one end only, such as a lamp shade: the other end gets a flat disc, or one could look through
// the shape. Bands, almost flat discs and inner sides, whose outline leads down, stay open.
void CloseOutline(std::vector<vec2>& outline) {
	constexpr float flat = 0.1f; // height of a flat disc, as a share of its radius
	const vec2 first = outline.front(), last = outline.back();
	// One of the two radii is 0 here, so their sum is the radius of the open end. From (0.2, 0) to
	// (0, 0.3), the height 0.3 is above 0.02, and (0, 0) is put in front.
	if ((first.x == 0) != (last.x == 0) && last.y - first.y > flat * (first.x + last.x))
		outline.insert(last.x == 0 ? outline.begin() : outline.end(), vec2(0, last.x == 0 ? first.y : last.y));
}

void Reader::ReadShape(const Line& line, ModelShape shape) {
	ModelPart part;
	part.shape = shape;
	part.size = line.Vector("size", part.size);
	part.bevel = line.Number("bev", part.bevel);
	part.from = line.Vector("from", part.from);
	part.to = line.Vector("to", part.to);
	part.radius = line.Number("r", part.radius);
	// Needs `r` to be read before: without `r2`, both ends are equally wide.
	part.endRadius = line.Number("r2", part.radius);
	part.segments = int(line.Number("seg", 0));
	part.boards = int(line.Number("boards", 0));
	part.arc = ivec2(line.Vector("arc"));
	part.outline = line.word == "cone" ? ConeOutline(part, line.Number("h", 0.1f)) : ReadOutline(line);
	// This check also protects CloseOutline(), which takes the first and last point.
	if ((shape == ModelShape::Cut || shape == ModelShape::Lathe) && part.outline.size() < 2)
		return Complain("a " + line.word + " without an outline");
	if (shape == ModelShape::Lathe && !line.Has("arc"))
		CloseOutline(part.outline);

	part.colour = line.Has("col") ? Colour(line.Text("col")) : vec3(1);
	part.hasTop = line.Has("top");
	if (part.hasTop)
		part.topColour = Colour(line.Text("top"));
	part.jitter = line.Number("jit", 0);
	part.gloss = line.Number("gloss", 0);
	part.glow = line.Number("glow", 0);
	part.room = line.Number("room", 0);
	part.fog = line.Number("fog", 1);

	part.blend = line.Number("blend", 0);
	part.cell = line.Number("cell", 0);
	part.bumps = vec2(line.Vector("noise"));
	part.isPatch = line.Has("patch");
	part.skin = model.skins;
	part.joint = joint;
	part.slot = SlotOf(line);
	part.scale = line.Number("scale", 1);

	const std::vector<mat4> places = ReadPlaces(line);
	const bool isRing = line.Has("ring");
	// `alt` colours every second step of a row. With `rep=3 mirror`, places 2 and 3 are both step
	// 1 and get the other colour; place 6 is step 0 of the next row. `inRow` is at least 1
	// whenever the loop runs, so the remainder is defined.
	const size_t perStep = line.Has("mirror") && !isRing ? 2 : 1;
	const size_t inRow = isRing ? places.size() : size_t(std::max(1.f, line.Number("rep", 1)));
	const vec3 squash = line.Vector("squash", vec3(1));
	for (size_t i = 0; i < places.size(); i++) {
		ModelPart copy = part;
		if (line.Has("alt") && i / perStep % inRow % 2 == 1)
			copy.colour = Colour(line.Text("alt"));
		// Squashes along the shape's own axes, before its turn and move.
		AddPart(copy, scale(places[i], squash));
	}
}

// ---- the folder

Folder::Folder(const std::string& path) {
	std::set<std::string> files; // sorted, since the order of a directory differs between machines
	// With an error code, a folder that can't be opened gives no entries instead of an exception.
	std::error_code fault;
	for (const auto& entry : std::filesystem::directory_iterator(path, fault))
		if (entry.path().extension() == ".txt")
			files.insert(entry.path().string());
	for (const std::string& file : files)
		ReadFile(file);
}

void Folder::ReadFile(const std::string& path) {
	std::ifstream file(path);
	// Lines before the first `model` or `part` of a file belong to no block and are dropped.
	Block* block = nullptr;
	for (std::string text; std::getline(file, text);) {
		Line line = ReadLine(text);
		if (line.word.empty())
			continue;
		if (line.word == "color") {
			colours[line.Name(0)] = ReadColour(line.Name(1));
		} else if (line.word == "model" || line.word == "part") {
			// A copy, since the line is moved into the block below.
			const std::string name = line.Name(0);
			if (blocks.contains(name))
				LogError("{0}: {1} is there twice", path, name);
			// The later block replaces the earlier one, after the error in the log.
			block = &(blocks[name] = {std::move(line), {}});
		} else if (block) {
			block->lines.push_back(std::move(line));
		}
	}
}

const Block* Folder::FindBlock(const std::string& name) const {
	const auto found = blocks.find(name);
	return found == blocks.end() ? nullptr : &found->second;
}

const vec3* Folder::FindColour(const std::string& name) const {
	const auto found = colours.find(name);
	return found == colours.end() ? nullptr : &found->second;
}

// Returns null for an unknown name, for a part, and for a model in work. The first check leaves
// out models in work, so that nobody gets a half-read one; inserting the name again then fails.
const ModelText* Folder::Find(const std::string& name) {
	if (const auto known = models.find(name); known != models.end() && !inWork.contains(name))
		return &known->second;
	const Block* block = FindBlock(name);
	if (!block || !block->IsModel() || !inWork.insert(name).second)
		return nullptr;
	ModelText& model = models[name];
	model.name = name;
	// The root has to be joint 0: KnownJoint() falls back to it, and PlaceJoint() stops there.
	model.joints.emplace_back().name = "root";
	model.size = block->head.Vector("size", vec3(1));
	model.hasCornerShade = !block->head.Has("noao");
	model.throwsShadow = !block->head.Has("noshadow");
	Reader(*this, model).Read(block->lines);
	inWork.erase(name);
	return &model;
}

// Models that a `use` has already read are just found again. The result is moved out, so this
// works only once for a Folder.
std::map<std::string, ModelText> Folder::ReadAll() {
	for (const auto& [name, block] : blocks)
		if (block.IsModel())
			Find(name);
	return std::move(models);
}

} // namespace

std::map<std::string, ModelText> ReadModels(const std::string& folder) {
	return Folder(folder).ReadAll();
}

// Angles are in degrees. A point is scaled first, then turned around z, x and y, and moved last.
mat4 Placed(vec3 at, vec3 turn, float size) {
	mat4 place = translate(mat4(1), at);
	if (turn.y != 0) place = rotate(place, radians(turn.y), vec3(0, 1, 0));
	if (turn.x != 0) place = rotate(place, radians(turn.x), vec3(1, 0, 0));
	if (turn.z != 0) place = rotate(place, radians(turn.z), vec3(0, 0, 1));
	return size == 1 ? place : scale(place, vec3(size));
}

int ModelText::FindJoint(const std::string& joint) const {
	for (size_t i = 0; i < joints.size(); i++)
		if (joints[i].name == joint)
			return int(i);
	return -1;
}

// Null for an unknown clip, which ChangesAt() takes as the resting pose.
const ModelClip* ModelText::FindClip(const std::string& clip) const {
	const auto found = clips.find(clip);
	return found == clips.end() ? nullptr : &found->second;
}
