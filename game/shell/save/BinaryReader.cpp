#include "engine/core/Class.h"
#include "engine/core/Text.h"
#include "game/shell/save/BinaryFormat.h"

#include <algorithm>
#include <cstring>
#include <map>
#include <stdexcept>

namespace {

[[noreturn]] void Refuse(const char* fault) {
	throw std::runtime_error(fault);
}

// The value of a member or of a list's element: a number as text, or another object.
struct Value {
	std::string number;
	int object = 0; // 0: none
};

struct MemberType {
	BinaryType type = BinaryType::Object;
	Primitive primitive = Primitive::None;
};

struct Layout {
	std::string className;
	std::vector<std::string> names;
	std::vector<MemberType> types;
};

// One object of a file: a text, a list, or the members of a class.
struct Object {
	std::string text;
	const Layout* layout = nullptr; // none for a text or a list
	std::vector<Value> values;

	const Value* Find(std::string_view name) const {
		if (!layout)
			return nullptr;
		const auto found = std::find(layout->names.begin(), layout->names.end(), name);
		return found == layout->names.end() ? nullptr : &values[std::size_t(found - layout->names.begin())];
	}
};

// Reads the objects of a file. The file may be damaged, so each length and each count must fit what is left of it.
class BinaryReader {
public:
	std::map<int, Object> objects;
	std::map<int, Layout> layouts;
	int root = 0;

	explicit BinaryReader(const std::string& bytes) : bytes(bytes), elementsLeft(bytes.size()) {
		if (Take<BinaryPart>() != BinaryPart::Header)
			Refuse("no such file format");
		root = Take<int>();
		Take<int>(); // the header object
		if (Take<int>() != 1 || Take<int>() != 0)
			Refuse("unknown version of the format");
		for (BinaryPart part; (part = Take<BinaryPart>()) != BinaryPart::MessageEnd;)
			ReadPart(part, 0);
		for (const auto& [id, object] : objects)
			for (const Value& value : object.values)
				if (value.object && !objects.contains(value.object))
					Refuse("a reference to a missing object");
		if (!objects.contains(root))
			Refuse("no first object");
	}

private:
	static constexpr int maxDepth = 100; // of objects within objects; more could overflow the stack

	const std::string& bytes;
	std::size_t at = 0;
	std::size_t elementsLeft; // how many list elements may still come: at first one for each byte, since a damaged length could claim millions

	std::string_view TakeBytes(std::size_t count) {
		if (count > bytes.size() - at)
			Refuse("it ends too early");
		at += count;
		return std::string_view(bytes).substr(at - count, count);
	}

	template<class T>
	T Take() {
		T value;
		std::memcpy(&value, TakeBytes(sizeof value).data(), sizeof value);
		return value;
	}

	std::string TakeText() {
		std::size_t length = 0;
		for (int shift = 0;; shift += 7) {
			const auto part = Take<unsigned char>();
			length |= std::size_t(part & 0x7f) << shift;
			if (part < 0x80)
				break;
			if (shift == 28)
				Refuse("a text without end");
		}
		return std::string(TakeBytes(length));
	}

	// Reads the number of things that follow. Each takes at least one byte, so there can't be more of them than bytes.
	std::size_t TakeCount() {
		const int count = Take<int>();
		if (count < 0 || std::size_t(count) > bytes.size() - at)
			Refuse("a count that can't be");
		return std::size_t(count);
	}

	std::size_t TakeLength() {
		const int length = Take<int>();
		if (length < 0 || std::size_t(length) > elementsLeft)
			Refuse("a list that can't be so long");
		elementsLeft -= std::size_t(length);
		return std::size_t(length);
	}

	Object& NewObject(int id) {
		const auto [place, isNew] = objects.try_emplace(id);
		if (!isNew || id == 0)
			Refuse("a number that two objects have");
		return place->second;
	}

	std::string TakeNumber(Primitive primitive) {
		switch (primitive) {
		case Primitive::Boolean: return Take<unsigned char>() ? "true" : "false";
		case Primitive::Byte: return ToText(int(Take<unsigned char>()));
		case Primitive::SByte: return ToText(int(Take<signed char>()));
		case Primitive::Int16: return ToText(Take<std::int16_t>());
		case Primitive::UInt16: return ToText(Take<std::uint16_t>());
		case Primitive::Int32: return ToText(Take<std::int32_t>());
		case Primitive::UInt32: return ToText(Take<std::uint32_t>());
		case Primitive::Int64:
		case Primitive::TimeSpan:
		case Primitive::DateTime: return ToText(Take<std::int64_t>());
		case Primitive::UInt64: return ToText(Take<std::uint64_t>());
		case Primitive::Single: return ToText(Take<float>());
		case Primitive::Double: return ToText(Take<double>());
		case Primitive::Decimal: return TakeText();
		case Primitive::Char: return TakeLetter();
		default: Refuse("an unknown kind of number");
		}
	}

	std::string TakeLetter() {
		const auto first = Take<unsigned char>();
		return char(first) + std::string(TakeBytes(first < 0x80 ? 0 : first < 0xe0 ? 1 : first < 0xf0 ? 2 : 3));
	}

	MemberType TakeTypeDetails(BinaryType type) {
		MemberType taken{type};
		switch (type) {
		case BinaryType::Primitive:
		case BinaryType::PrimitiveArray: taken.primitive = Take<Primitive>(); break;
		case BinaryType::SystemClass: TakeText(); break;
		case BinaryType::Class: TakeText(); Take<int>(); break;
		default:
			if (type > BinaryType::PrimitiveArray)
				Refuse("an unknown type");
		}
		return taken;
	}

	// Reads the rest of a part and returns its value. A Null part has an empty value.
	Value ReadPart(BinaryPart part, int depth) {
		if (depth > maxDepth)
			Refuse("nested too deeply");
		switch (part) {
		case BinaryPart::Library:
			Take<int>(); // skips the library's name; the part that uses it comes next
			TakeText();
			return ReadPart(Take<BinaryPart>(), depth + 1);
		case BinaryPart::ClassWithId: {
			const int id = Take<int>();
			const auto layout = layouts.find(Take<int>());
			if (layout == layouts.end())
				Refuse("a class that wasn't described");
			return ReadMembers(id, layout->second, depth);
		}
		case BinaryPart::SystemClassWithMembers:
		case BinaryPart::ClassWithMembers:
		case BinaryPart::SystemClassWithMembersAndTypes:
		case BinaryPart::ClassWithMembersAndTypes:
			return ReadClass(part, depth);
		case BinaryPart::String: {
			const int id = Take<int>();
			NewObject(id).text = TakeText();
			return {"", id};
		}
		case BinaryPart::Array:
		case BinaryPart::ArrayOfPrimitives:
		case BinaryPart::ArrayOfObjects:
		case BinaryPart::ArrayOfStrings:
			return ReadArray(part, depth);
		case BinaryPart::MemberPrimitiveTyped:
			return {TakeNumber(Take<Primitive>())};
		case BinaryPart::MemberReference:
			return {"", Take<int>()};
		case BinaryPart::Null:
			return {};
		default:
			Refuse("an unknown part");
		}
	}

	Value ReadClass(BinaryPart part, int depth) {
		const int id = Take<int>();
		Layout layout;
		layout.className = TakeText();
		layout.names.resize(TakeCount());
		for (std::string& name : layout.names)
			name = TakeText();
		layout.types.resize(layout.names.size());
		if (part == BinaryPart::SystemClassWithMembersAndTypes || part == BinaryPart::ClassWithMembersAndTypes) {
			for (MemberType& member : layout.types)
				member.type = Take<BinaryType>();
			for (MemberType& member : layout.types)
				member = TakeTypeDetails(member.type);
		}
		if (part == BinaryPart::ClassWithMembers || part == BinaryPart::ClassWithMembersAndTypes)
			Take<int>(); // its library
		const auto [known, isNew] = layouts.try_emplace(id, std::move(layout));
		if (!isNew)
			Refuse("a number that two objects have");
		return ReadMembers(id, known->second, depth);
	}

	Value ReadMembers(int id, const Layout& layout, int depth) {
		Object& object = NewObject(id);
		object.layout = &layout;
		for (const MemberType& member : layout.types)
			object.values.push_back(ReadValue(member, depth));
		return {"", id};
	}

	Value ReadValue(const MemberType& member, int depth) {
		if (member.type == BinaryType::Primitive)
			return {TakeNumber(member.primitive)};
		return ReadPart(Take<BinaryPart>(), depth + 1);
	}

	Value ReadArray(BinaryPart part, int depth) {
		const int id = Take<int>();
		std::size_t length = 1;
		MemberType element;
		if (part == BinaryPart::Array) {
			const auto shape = Take<unsigned char>(); // 3 and above: the index of the first element follows the length
			const std::size_t dimensions = TakeCount();
			if (shape != 0 && shape != 1 && shape != 3 && shape != 4)
				Refuse("a table where a list belongs");
			if (dimensions != 1)
				Refuse("a list with several lengths");
			length = TakeLength();
			if (shape >= 3)
				Take<int>();
			element = TakeTypeDetails(Take<BinaryType>());
		} else {
			length = TakeLength();
			if (part == BinaryPart::ArrayOfPrimitives)
				element = {BinaryType::Primitive, Take<Primitive>()};
		}

		Object& object = NewObject(id);
		while (object.values.size() < length) {
			if (element.type == BinaryType::Primitive) {
				object.values.push_back({TakeNumber(element.primitive)});
				continue;
			}
			const auto next = Take<BinaryPart>();
			if (next == BinaryPart::NullMultiple || next == BinaryPart::NullMultiple256) {
				const int count = next == BinaryPart::NullMultiple ? Take<int>() : Take<unsigned char>();
				if (count < 1 || std::size_t(count) > length - object.values.size())
					Refuse("more empty elements than the list has");
				object.values.resize(object.values.size() + std::size_t(count));
			} else {
				object.values.push_back(ReadPart(next, depth + 1));
			}
		}
		return {"", id};
	}
};

// Makes records of the objects that were read. Skips members that the game's class doesn't have; fields whose
// saved value doesn't fit keep their default.
class RecordBuilder {
public:
	RecordBuilder(const std::map<int, Object>& objects, std::size_t fileSize) : objects(objects), valuesLeft(maxValuesPerByte * fileSize) {}

	Shared<Record> Build(int root, const Class& expected) {
		const Class* kind = ClassOf(root);
		if (!kind || !kind->create || !kind->DerivesFrom(expected.name))
			return none;
		const Shared<Record> record(kind->create());
		records[root] = record;
		unfilled.push_back(root);
		while (!unfilled.empty()) { // not recursive, since records may form long chains
			const int id = unfilled.back();
			unfilled.pop_back();
			const Shared<Record> next = records[id];
			ReadFields(objects.at(id), next.GetRecord(), Class::Of(*next).Describe().fields, 0);
		}
		return record;
	}

private:
	// Limits the values made from a file: an object that others share is copied into each of them, which could grow without end.
	static constexpr std::size_t maxValuesPerByte = 4;
	static constexpr int maxDepth = 100;

	const std::map<int, Object>& objects;
	std::size_t valuesLeft;
	std::map<int, Shared<Record>> records;
	std::vector<int> unfilled;

	// Returns the game's class of an object, whose saved name may have a namespace or an outer class before it.
	const Class* ClassOf(int id) const {
		const Layout* const layout = objects.at(id).layout;
		return layout ? Class::Find(std::string_view(layout->className).substr(layout->className.find_last_of(".+") + 1)) : nullptr;
	}

	void ReadFields(const Object& object, void* thing, const std::vector<Field>& fields, int depth) {
		for (const Field& field : fields)
			if (const Value* value = object.Find(field.name))
				ReadValue(*value, static_cast<char*>(thing) + field.offset, *field.type, depth);
	}

	void ReadValue(const Value& value, void* place, const Type& type, int depth) {
		if (valuesLeft-- == 0 || depth > maxDepth)
			Refuse("objects within themselves");
		if (!value.number.empty() && type.read && type.kind != Type::Kind::Text)
			type.read(value.number, place);
		if (type.kind == Type::Kind::Shared)
			*static_cast<AnyShared*>(place) = value.object ? RecordOf(value.object, type) : AnyShared();
		if (!value.object)
			return;

		const Object& object = objects.at(value.object);
		switch (type.kind) {
		case Type::Kind::Choice:
			if (const Value* number = object.Find("value__"))
				type.read(number->number, place);
			break;
		case Type::Kind::Text:
			if (!object.layout)
				type.read(object.text, place);
			break;
		case Type::Kind::Parts:
			ReadParts(object, static_cast<float*>(place), type.parts);
			break;
		case Type::Kind::Rotation:
			ReadParts(object, static_cast<float*>(place), "xyzw");
			break;
		case Type::Kind::Struct:
			ReadFields(object, place, type.fields(), depth + 1);
			break;
		case Type::Kind::List:
			ReadList(object, place, type, depth + 1);
			break;
		case Type::Kind::Map:
			ReadMap(object, place, type, depth + 1);
			break;
		default:
			break;
		}
	}

	static void ReadParts(const Object& object, float* parts, std::string_view names) {
		for (std::size_t i = 0; i < names.size(); i++)
			if (const Value* part = object.Find(names.substr(i, 1)))
				ReadText(part->number, parts[i]);
	}

	AnyShared RecordOf(int id, const Type& type) {
		Shared<Record>& record = records[id];
		if (!record) {
			const Class* kind = ClassOf(id);
			if (kind && kind->create)
				record = Shared<Record>(kind->create());
			if (!record || !type.fits(record.GetRecord())) // if the class doesn't fit here, use the declared one
				record = type.declared().create ? Shared<Record>(type.declared().create()) : none;
			if (record)
				unfilled.push_back(id);
		}
		return record && type.fits(record.GetRecord()) ? record : AnyShared();
	}

	// Reads a list, which is saved as its elements, or as an object with "_items" of which "_size" are used.
	void ReadList(const Object& object, void* list, const Type& type, int depth) {
		const Value* const items = object.Find("_items");
		const std::vector<Value>& values = items && items->object ? objects.at(items->object).values : object.values;
		std::size_t count = values.size();
		if (const Value* const size = object.Find("_size")) {
			int used = 0;
			ReadText(size->number, used);
			count = std::min(count, std::size_t(std::max(0, used)));
		} else if (object.layout) {
			return;
		}
		if (count > valuesLeft)
			Refuse("objects within themselves");
		type.ReadList(list, count, [&](std::size_t i, void* place) { ReadValue(values[i], place, *type.element, depth); });
	}

	// Reads a table, which is saved as an object with a member for each entry, or with a list of pairs.
	void ReadMap(const Object& object, void* map, const Type& type, int depth) {
		type.resize(map, 0);
		const Value* const pairs = object.Find("KeyValuePairs");
		if (!pairs) {
			for (std::size_t i = 0; object.layout && i < object.values.size(); i++)
				if (void* const place = type.entry(map, object.layout->names[i]))
					ReadValue(object.values[i], place, *type.element, depth);
			return;
		}
		if (!pairs->object)
			return;
		for (const Value& pair : objects.at(pairs->object).values) {
			const Object* const entry = pair.object ? &objects.at(pair.object) : nullptr;
			const Value* const key = entry ? entry->Find("key") : nullptr;
			const Value* const value = entry ? entry->Find("value") : nullptr;
			if (!key || !value)
				continue;
			if (void* const place = type.entry(map, key->object ? objects.at(key->object).text : key->number))
				ReadValue(*value, place, *type.element, depth);
		}
	}
};

}

Shared<Record> ReadBinary(const std::string& bytes, const Class& expected) {
	const BinaryReader file(bytes);
	return RecordBuilder(file.objects, bytes.size()).Build(file.root, expected);
}
