#pragma once
#include <functional>
#include <string>
#include <vector>

// The folder that keeps what the player has: saves, preferences, logs. Without a trailing slash.
const std::string& DataFolder();
void SetDataFolder(const std::string& folder);

// Whoever plays holds the folder, since two games in one would overwrite each other's saves.
class DataFolderLock {
public:
	DataFolderLock(); // throws when another game has it
	~DataFolderLock();
	DataFolderLock(const DataFolderLock&) = delete;

private:
	int folder;
};

// All paths are given whole. Failures are answered, and the reason is logged.
bool ReadFile(const std::string& path, std::string& bytes); // false and silent when there is none
bool WriteFile(const std::string& path, std::string_view bytes); // whole or not at all; makes the folder
bool AppendToFile(const std::string& path, std::string_view text);
bool FileExists(const std::string& path);
bool DeleteFile(const std::string& path);
bool DeleteFolder(const std::string& path);
std::vector<std::string> FilesIn(const std::string& folder); // names, in order

// Runs the work on another thread, and then its end on the main loop, at a frame's beginning.
void InBackground(std::function<void()> work, std::function<void()> whenDone);
