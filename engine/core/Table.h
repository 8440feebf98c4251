#pragma once
#include <string>

// A table that designers fill: a JSON file in the content folder with a list of records, a record, or a
// map of them. It is written like fields in a scene, and each fault is logged with file, place and field.
//
//     static const DataTable<std::vector<LevelData>> levels("Levels.json");
//
//     if (xp >= levels->at(level).xpRequired) …
//
// The file is read when the table is first used. CheckContent() reads all tables.
// The source file also includes Register.h, and LevelData is a struct with FIELDs.

struct Type;
template<class F> const Type* TypeOf(); // Register.h

void ReadTable(const std::string& file, const Type& type, void* table);

template<class T>
T LoadTable(const std::string& file) {
	T table{};
	ReadTable(file, *TypeOf<T>(), &table);
	return table;
}

// The part of DataTable<T> that doesn't depend on T.
class AnyTable {
protected:
	explicit AnyTable(std::string file);
	~AnyTable() = default;
	void Prepare() const; // reads it once for each world
	virtual void Read() const = 0;
	const std::string file;

private:
	friend void CheckContent();
	mutable int world = 0; // number of the world for which the table was read
};

template<class T>
class DataTable : AnyTable {
public:
	explicit DataTable(std::string file) : AnyTable(std::move(file)) {}
	const T& operator*() const {
		Prepare();
		return table;
	}
	const T* operator->() const { return &**this; }

private:
	void Read() const override { table = LoadTable<T>(file); }
	mutable T table{};
};
