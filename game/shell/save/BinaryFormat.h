#pragma once
#include "engine/core/Record.h"

// Records as MS-NRBF, the outer form of the save file and the whole form of the files that each
// feature once had for itself. A file holds numbered objects, which refer to each other; the first
// one is the record. Numbers are written with the lowest byte first.

std::string WriteBinary(Shared<Record> record);
std::string WriteBinary(const std::string& text);

// None when the file holds another kind of record. Throws when it is damaged.
Shared<Record> ReadBinary(const std::string& bytes, const Class& expected);

// What follows in the file.
enum class BinaryPart : unsigned char {
	Header, ClassWithId, SystemClassWithMembers, ClassWithMembers, SystemClassWithMembersAndTypes, ClassWithMembersAndTypes,
	String, Array, MemberPrimitiveTyped, MemberReference, Null, MessageEnd, Library,
	NullMultiple256, NullMultiple, ArrayOfPrimitives, ArrayOfObjects, ArrayOfStrings
};

// What a member or an element is declared as.
enum class BinaryType : unsigned char { Primitive, String, Object, SystemClass, Class, ObjectArray, StringArray, PrimitiveArray };

enum class Primitive : unsigned char {
	None, Boolean, Byte, Char, Decimal = 5, Double, Int16, Int32, Int64, SByte, Single, TimeSpan, DateTime, UInt16, UInt32, UInt64, Null, String
};
