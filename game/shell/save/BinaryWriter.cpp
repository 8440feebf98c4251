/*
 * Turns a record, or a single text, into the bytes of a binary file. WriteRecord queues the root
 * in `things` and works through the queue: numbers and texts are written in place, but for a list,
 * a struct or another record only an id is written, and the thing itself joins the queue. So deep
 * or circular data needs no recursion. The queue holds pointers into the data, which must not
 * change or move until the writing is done.
 */
#include "engine/core/Register.h"
#include "game/shell/save/BinaryFormat.h"

#include <bit>
#include <map>

// Write copies numbers from memory as they are, which gives the format's byte order only on such
// machines.
static_assert(std::endian::native == std::endian::little);

namespace {

class BinaryWriter {
public:
	std::string bytes;

	BinaryWriter() {
		Write(BinaryPart::Header);
		for (const int value : {rootId, -1, 1, 0}) // the first object's id, no header object, version 1.0 of the format
			Write(value);
	}

	void WriteRecord(const Record& root) {
		Write(BinaryPart::Library);
		Write(libraryId);
		WriteText("Harrowmere");
		// The root is the first to ask for an id and so gets 1, as the header says.
		RefersTo(root);
		// WriteThing may add to `things`, so the loop goes by index and takes a copy: growth can
		// move the elements.
		for (std::size_t i = 0; i < things.size(); i++)
			WriteThing(Thing(things[i]));
		Write(BinaryPart::MessageEnd);
	}

	void WriteString(const std::string& text) {
		Write(BinaryPart::String);
		Write(NextId());
		WriteText(text);
	}

	template<class T>
	void Write(T value) { bytes.append(reinterpret_cast<const char*>(&value), sizeof value); }

private:
	static constexpr int rootId = 1, libraryId = 2;

	struct Member {
		std::string name;
		const Type* type;
		void* value;
	};

	// An object of the file to which others refer: a record, or a value that has parts.
	struct Thing {
		int id;
		const Record* record;
		const Type* type;
		void* value;
	};

	std::vector<Thing> things;
	std::map<const Record*, int> ids;
	int lastId = 0;

	// Gives 1, 3, 4 and so on, since 2 belongs to the library. Texts take their ids from here too.
	int NextId() {
		if (++lastId == libraryId)
			lastId++;
		return lastId;
	}

	int RefersTo(const Record& record) {
		// A record that is referred to twice, or that leads back to itself, keeps its first id and
		// is queued once.
		const auto [known, isNew] = ids.try_emplace(&record, 0);
		if (isNew) {
			known->second = NextId();
			things.push_back({known->second, &record, nullptr, nullptr});
		}
		return known->second;
	}

	int RefersTo(void* value, const Type& type) {
		things.push_back({NextId(), nullptr, &type, value});
		return things.back().id;
	}

	void WriteText(std::string_view text) {
		// The length goes out in groups of seven bits, the lowest first; the top bit says that
		// more follow. 300 becomes the bytes 0xAC 0x02.
		std::size_t length = text.size();
		for (; length > 0x7f; length >>= 7)
			bytes += char(0x80 | (length & 0x7f));
		bytes += char(length);
		bytes += text;
	}

	// None tells WriteValue to write a text, a reference or Null instead. WritePrimitive must
	// write exactly the size chosen here, or a reader loses its place.
	static Primitive PrimitiveOf(const Type& type) {
		switch (type.kind) {
		case Type::Kind::Choice: return Primitive::Int32;
		case Type::Kind::Fraction: return type.name() == "float" ? Primitive::Single : Primitive::Double;
		case Type::Kind::Whole:
			return type.name() == "bool" ? Primitive::Boolean : type.name() == "int" ? Primitive::Int32
				: type.name().starts_with("unsigned") ? Primitive::UInt64 : Primitive::Int64;
		default: return Primitive::None;
		}
	}

	void WritePrimitive(const void* value, const Type& type) {
		switch (PrimitiveOf(type)) {
		case Primitive::Boolean: Write(*static_cast<const bool*>(value)); break;
		case Primitive::Single: Write(*static_cast<const float*>(value)); break;
		case Primitive::Double: Write(*static_cast<const double*>(value)); break;
		case Primitive::Int32: Write(std::stoi(type.write(value))); break; // through its text, since enums have different sizes
		case Primitive::UInt64: Write(std::uint64_t(std::stoull(type.write(value)))); break;
		default: Write(std::int64_t(std::stoll(type.write(value)))); break;
		}
	}

	void WriteValue(void* value, const Type& type) {
		if (PrimitiveOf(type) != Primitive::None) {
			WritePrimitive(value, type);
		} else if (type.kind == Type::Kind::Text) {
			WriteString(type.write(value));
		} else if (type.kind == Type::Kind::Shared && static_cast<AnyShared*>(value)->GetRecord()) {
			Write(BinaryPart::MemberReference);
			Write(RefersTo(*static_cast<AnyShared*>(value)->GetRecord()));
		} else if (type.kind == Type::Kind::Shared || type.kind == Type::Kind::Reference || type.kind == Type::Kind::Command) {
			Write(BinaryPart::Null); // an empty record, or a reference or command: these belong to the scene and aren't saved
		} else {
			Write(BinaryPart::MemberReference);
			Write(RefersTo(value, type));
		}
	}

	void WriteThing(const Thing& thing) {
		if (thing.type && thing.type->kind == Type::Kind::List)
			WriteList(thing);
		else
			WriteClass(thing.id, thing.record ? Class::Of(*thing.record).name : thing.type->name(), MembersOf(thing));
	}

	static std::vector<Member> MembersOf(const Thing& thing) {
		std::vector<Member> members;
		const auto addFields = [&](const void* start, const std::vector<Field>& fields) {
			for (const Field& field : fields)
				members.push_back({field.name, field.type, static_cast<char*>(const_cast<void*>(start)) + field.offset});
		};
		if (thing.record) {
			addFields(thing.record, Class::Of(*thing.record).Describe().fields);
		} else if (thing.type->kind == Type::Kind::Struct) {
			addFields(thing.value, thing.type->fields());
		} else if (thing.type->kind == Type::Kind::Map) {
			// Each key becomes a member's name, which is how ReadMap gets the entries back if
			// there are no "KeyValuePairs".
			for (const std::string& key : thing.type->keys(thing.value))
				members.push_back({key, thing.type->element, thing.type->entry(thing.value, key)});
		} else {
			const std::string_view names = thing.type->kind == Type::Kind::Rotation ? "xyzw" : thing.type->parts;
			for (std::size_t i = 0; i < names.size(); i++)
				members.push_back({std::string(1, names[i]), TypeOf<float>(), static_cast<float*>(thing.value) + i});
		}
		return members;
	}

	// The order is fixed by the format: all names, all types, the details of the types, the
	// library, then the values. Only primitive members have details here.
	void WriteClass(int id, std::string_view name, const std::vector<Member>& members) {
		Write(BinaryPart::ClassWithMembersAndTypes);
		Write(id);
		WriteText(name);
		Write(int(members.size()));
		for (const Member& member : members)
			WriteText(member.name);
		for (const Member& member : members)
			Write(PrimitiveOf(*member.type) != Primitive::None ? BinaryType::Primitive : member.type->kind == Type::Kind::Text ? BinaryType::String : BinaryType::Object);
		for (const Member& member : members)
			if (const Primitive primitive = PrimitiveOf(*member.type); primitive != Primitive::None)
				Write(primitive);
		Write(libraryId);
		for (const Member& member : members)
			WriteValue(member.value, *member.type);
	}

	void WriteList(const Thing& list) {
		const Type& element = *list.type->element;
		const std::size_t count = list.type->count(list.value);
		const Primitive primitive = PrimitiveOf(element);
		// Primitive elements follow each other bare, after their type is given once; other
		// elements each start with a part of their own.
		Write(primitive != Primitive::None ? BinaryPart::ArrayOfPrimitives : BinaryPart::ArrayOfObjects);
		Write(list.id);
		Write(int(count));
		if (primitive != Primitive::None)
			Write(primitive);
		for (std::size_t i = 0; i < count; i++)
			WriteValue(list.type->at(list.value, i), element);
	}
};

}

std::string WriteBinary(Shared<Record> record) {
	BinaryWriter writer;
	writer.WriteRecord(*record);
	return std::move(writer.bytes);
}

// The text is the only object and so gets id 1, the root's. WriteString also serves members within
// a record, so the end is written here.
std::string WriteBinary(const std::string& text) {
	BinaryWriter writer;
	writer.WriteString(text);
	writer.Write(BinaryPart::MessageEnd);
	return std::move(writer.bytes);
}
