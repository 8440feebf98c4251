#pragma once
#include <string>
#include <vector>

// The folder of the player's saves, preferences and logs, without a trailing slash.
const std::string& DataFolder();
void SetDataFolder(const std::string& folder);

// Locks the data folder while the game runs, since two games would overwrite each other's saves there.
class DataFolderLock {
public:
	DataFolderLock(); // throws when another game has it
	~DataFolderLock();
	DataFolderLock(const DataFolderLock&) = delete;

private:
	int folder;
};

// These take full paths. Reading, writing and deleting return false if they fail, and log the reason unless the file is missing.
bool ReadFile(const std::string& path, std::string& bytes);
bool WriteFile(const std::string& path, std::string_view bytes); // writes all or nothing; makes the folder
bool AppendToFile(const std::string& path, std::string_view text);
bool FileExists(const std::string& path);
bool DeleteFile(const std::string& path);
bool DeleteFolder(const std::string& path);
std::vector<std::string> FilesIn(const std::string& folder); // names, in order
