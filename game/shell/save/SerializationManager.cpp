/*
 * Maps names to paths and moves records, texts and raw bytes between memory and those files. Save
 * and SaveText encode their content, and Read decodes it and turns a failure into none, while
 * LoadBytes and CopyDamaged handle bytes as they are, so that a file which can't be decoded can
 * still be kept.
 */
#include "game/shell/save/SerializationManager.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "game/shell/save/BinaryFormat.h"

static std::string SaveFolder() {
	return DataFolder() + SerializationManager::projectName;
}

std::string SerializationManager::PathInFolder(const std::string& name) {
	return SaveFolder() + "/" + name + ".meta";
}

std::string SerializationManager::PathBesideFolder(const std::string& name) {
	return DataFolder() + name + ".meta";
}

bool SerializationManager::Save(Shared<Record> record, std::string name) {
	return WriteFile(PathInFolder(name), WriteBinary(record));
}

bool SerializationManager::SaveText(std::string text, std::string name) {
	return WriteFile(PathInFolder(name), WriteBinary(text));
}

// A file that can't be read gives none without a log entry; one that can't be decoded is logged as
// well.
Shared<Record> SerializationManager::Read(const std::string& path, const Class& expected) {
	std::string bytes;
	if (!ReadFile(path, bytes))
		return none;
	try {
		return ReadBinary(bytes, expected);
	} catch (const std::exception& failure) {
		LogError("Failed to load Data");
		LogWarning("{0}: {1}", path, failure.what());
		return none;
	}
}

bool SerializationManager::IsFileSaved(std::string name) {
	return FileExists(PathBesideFolder(name));
}

void SerializationManager::DeleteFile(std::string name) {
	if (IsFileSaved(name))
		::DeleteFile(PathBesideFolder(name));
}

bool SerializationManager::IsInFolder(std::string name) {
	return FileExists(PathInFolder(name));
}

bool SerializationManager::LoadBytes(std::string name, std::string& bytes) {
	return ReadFile(PathInFolder(name), bytes);
}

// Saves a copy under a new number. If a copy of the same bytes exists already, only returns its name.
std::string SerializationManager::CopyDamaged(std::string name, const std::string& bytes) {
	// Ends at the first free number or at an equal copy. If "AllGameData.damaged-1" holds other
	// bytes and number 2 is free, the copy becomes "AllGameData.damaged-2". A copy that can't be
	// read is passed over, not overwritten.
	for (int number = 1;; number++) {
		const std::string copy = Format("{0}.damaged-{1}", name, number);
		std::string known;
		if (!IsInFolder(copy))
			return WriteFile(PathInFolder(copy), bytes) ? copy : "";
		if (LoadBytes(copy, known) && known == bytes)
			return copy;
	}
}

template<class Condition>
static void DeleteFiles(Condition isMeant) {
	for (const std::string& file : FilesIn(SaveFolder()))
		if (isMeant(file))
			::DeleteFile(SaveFolder() + "/" + file);
}

void SerializationManager::DeleteUnfinished() {
	// Needs a dot after ".meta": "AllGameData.meta.x" is deleted, while "AllGameData.meta" and
	// "AllGameData.damaged-1.meta" stay.
	DeleteFiles([](const std::string& file) { return file.find(".meta.") != file.npos; });
}

void SerializationManager::DeleteOthers(std::string name) {
	DeleteFiles([&](const std::string& file) { return file != name + ".meta"; });
}
