#pragma once
#include "engine/core/Record.h"

// Reads and writes the files of the save folder. Each holds one record or text in the binary format MS-NRBF,
// and ends in ".meta". If a file can't be written, the old one stays as it was.
class SerializationManager {
public:
	static inline std::string projectName = "/Harrowmere"; // the save folder, within the data folder

	static bool Save(Shared<Record> record, std::string name);
	static bool SaveText(std::string text, std::string name);

	// Returns the record of a file, or none if the file is missing, damaged or of another class.
	template<class T> static Shared<T> LoadFile(std::string name) { return Read(PathInFolder(name), ClassOf<T>()).template As<T>(); }

	// The next three are for files outside the save folder, at DataFolder() + name + ".meta".
	template<class T> static Shared<T> Load(std::string name) { return Read(PathBesideFolder(name), ClassOf<T>()).template As<T>(); }
	static bool IsFileSaved(std::string name);
	static void DeleteFile(std::string name);

	static bool IsInFolder(std::string name);
	static bool LoadBytes(std::string name, std::string& bytes); // of any file in the folder; returns whether it could be read
	static std::string CopyDamaged(std::string name, const std::string& bytes); // saves a copy and returns its name, or "" if that failed
	static void DeleteUnfinished(); // temporary files of a game that was killed while saving
	static void DeleteOthers(std::string name); // all files in the folder but this one

	static std::string PathInFolder(const std::string& name);
	static std::string PathBesideFolder(const std::string& name);

private:
	static Shared<Record> Read(const std::string& path, const Class& expected);
};
