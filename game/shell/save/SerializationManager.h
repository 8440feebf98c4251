#pragma once
#include "engine/core/Record.h"

// The files of the save folder. Each holds one record in the binary format MS-NRBF, under its name and
// ".meta". Files come and go whole: one that can't be written leaves the old one as it was.
class SerializationManager {
public:
	static inline std::string projectName = "/Harrowmere"; // the save folder, within the data folder

	static bool Save(Shared<Record> record, std::string name);
	static bool SaveText(std::string text, std::string name);

	// None when there is no such file, when it can't be read, or when it holds another kind of record.
	template<class T> static Shared<T> LoadFile(std::string name) { return Read(PathInFolder(name), ClassOf<T>()).template As<T>(); }

	// The same beside the save folder: the name follows the data folder's path directly.
	template<class T> static Shared<T> Load(std::string name) { return Read(PathBesideFolder(name), ClassOf<T>()).template As<T>(); }
	static bool IsFileSaved(std::string name);
	static void DeleteFile(std::string name);

	static bool IsInFolder(std::string name);
	static bool LoadBytes(std::string name, std::string& bytes); // of a file in the folder, whatever it holds
	static std::string KeepDamaged(std::string name, const std::string& bytes); // under another name, which it answers
	static void DeleteUnfinished(); // what a game that was killed while it wrote has left
	static void DeleteOthers(std::string name); // all in the folder but this one

	static std::string PathInFolder(const std::string& name);
	static std::string PathBesideFolder(const std::string& name);

private:
	static Shared<Record> Read(const std::string& path, const Class& expected);
};
