#pragma once
#include "engine/core/Record.h"

// Reads and writes records in the binary format MS-NRBF. The save file is one such record around a JSON text; older
// games had a file like this for each feature. A file holds numbered objects, which refer to each other; the first one is the
// record. Numbers are written with the lowest byte first.

std::string WriteBinary(Shared<Record> record);
std::string WriteBinary(const std::string& text);

// Returns the file's record, or none if it is of another class. Throws if the file is damaged.
Shared<Record> ReadBinary(const std::string& bytes, const Class& expected);

// The first byte of each part of a file says what follows.
enum class BinaryPart : unsigned char {
	Header, ClassWithId, SystemClassWithMembers, ClassWithMembers, SystemClassWithMembersAndTypes, ClassWithMembersAndTypes,
	String, Array, MemberPrimitiveTyped, MemberReference, Null, MessageEnd, Library,
	NullMultiple256, NullMultiple, ArrayOfPrimitives, ArrayOfObjects, ArrayOfStrings
};

// The declared type of a member or of a list's elements.
enum class BinaryType : unsigned char { Primitive, String, Object, SystemClass, Class, ObjectArray, StringArray, PrimitiveArray };

enum class Primitive : unsigned char {
	None, Boolean, Byte, Char, Decimal = 5, Double, Int16, Int32, Int64, SByte, Single, TimeSpan, DateTime, UInt16, UInt32, UInt64, Null, String
};
