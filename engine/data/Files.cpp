/*
 * Chooses and locks the folder of the player's data, and reads, writes and deletes files. Failures
 * mostly end in Fail(), which logs the reason and gives the false that its caller returns.
 * WriteFile() prepares a temporary file beside the target and renames it over the target once its
 * bytes are on the disk, while AppendToFile() changes the file in place.
 */
#include "engine/data/Files.h"

#include "engine/core/Log.h"

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <sys/file.h>
#include <unistd.h>

namespace fs = std::filesystem;

static std::string dataFolder;

static std::string UsersDataFolder() {
	const char* data = std::getenv("XDG_DATA_HOME");
	// A relative path is ignored, as the XDG standard demands. It would depend on the folder in
	// which the game was started.
	if (data && *data == '/')
		return std::string(data) + "/harrowmere";
	const char* home = std::getenv("HOME");
	return std::string(home && *home ? home : ".") + "/.local/share/harrowmere";
}

const std::string& DataFolder() {
	if (dataFolder.empty())
		dataFolder = UsersDataFolder();
	return dataFolder;
}

void SetDataFolder(const std::string& folder) {
	dataFolder = folder;
	// "/data/game//" becomes "/data/game", but "/" stays as it is.
	while (dataFolder.size() > 1 && dataFolder.back() == '/')
		dataFolder.pop_back();
}

static bool Fail(const char* what, const std::string& path, const std::string& why) {
	LogError("{0} {1}: {2}", what, path, why);
	return false;
}

static bool MakeFolderOf(const std::string& path) {
	const fs::path folder = fs::path(path).parent_path();
	std::error_code fault;
	if (!folder.empty())
		fs::create_directories(folder, fault);
	return !fault || Fail("can't make the folder of", path, fault.message());
}

// Locks the folder. If the file system can't do that, the game runs without a lock.
DataFolderLock::DataFolderLock() {
	// The slash makes parent_path() return the data folder itself. Without it, only the folder
	// above would be made.
	MakeFolderOf(DataFolder() + "/");
	folder = open(DataFolder().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
	// LOCK_NB returns at once instead of waiting for the other game. The folder is closed here
	// because the destructor doesn't run when a constructor throws.
	if (folder >= 0 && flock(folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
		close(folder);
		throw std::runtime_error("the game is running already, with its data in " + DataFolder());
	}
}

DataFolderLock::~DataFolderLock() {
	// Closing the handle also releases the lock.
	if (folder >= 0)
		close(folder);
}

bool ReadFile(const std::string& path, std::string& bytes) {
	std::error_code fault;
	if (!fs::exists(path, fault))
		return false;
	if (!fs::is_regular_file(path, fault))
		return Fail("can't read", path, "it is no file");
	std::ifstream file(path, std::ios::binary);
	std::ostringstream all;
	// Copying an empty buffer counts as a failure of the stream, so peek() looks first, and an
	// empty file is read as no bytes. After a failure, `bytes` keeps what it held.
	if (!file || (file.peek() != EOF && !(all << file.rdbuf())) || file.bad())
		return Fail("can't read", path, std::strerror(errno));
	bytes = std::move(all).str();
	return true;
}

static bool WriteAll(int file, std::string_view bytes) {
	while (!bytes.empty()) {
		const ssize_t written = write(file, bytes.data(), bytes.size());
		if (written < 0 && errno != EINTR)
			return false;
		// A write may take only a part: if 4 of 10 bytes are written, the next round writes the
		// other 6. After an interruption, -1 counts as 0 and the same bytes are tried again.
		bytes.remove_prefix(std::size_t(std::max<ssize_t>(written, 0)));
	}
	return true;
}

// Writes the folder itself to the disk. Without that, a power cut may lose the name of a new file.
static void FlushFolderOf(const std::string& path) {
	const fs::path folder = fs::path(path).parent_path();
	const int handle = open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
	if (handle >= 0) {
		fsync(handle);
		close(handle);
	}
}

bool WriteFile(const std::string& path, std::string_view bytes) {
	if (!MakeFolderOf(path))
		return false;
	// The temporary file must be in the same folder, since rename() can't move a file to another
	// file system.
	std::string beside = path + ".XXXXXX";
	const int file = mkostemp(beside.data(), O_CLOEXEC);
	if (file < 0)
		return Fail("can't write", path, std::strerror(errno));
	// Without fsync() before the renaming, a power cut could leave the new name on incomplete
	// contents.
	bool isWritten = WriteAll(file, bytes) && fsync(file) == 0;
	// Kept now, because close() and unlink() may change errno. A failure of close() replaces it
	// only if all went well before.
	int reason = errno;
	if (close(file) != 0 && isWritten) {
		isWritten = false;
		reason = errno;
	}
	if (isWritten && rename(beside.c_str(), path.c_str()) != 0) {
		isWritten = false;
		reason = errno;
	}
	if (!isWritten) {
		unlink(beside.c_str());
		return Fail("can't write", path, std::strerror(reason));
	}
	FlushFolderOf(path);
	return true;
}

// Unlike WriteFile(), this may leave a part of the text in the file when it fails, and it doesn't
// flush to the disk.
bool AppendToFile(const std::string& path, std::string_view text) {
	if (!MakeFolderOf(path))
		return false;
	const int file = open(path.c_str(), O_WRONLY | O_APPEND | O_CREAT | O_CLOEXEC, 0600);
	const bool isWritten = file >= 0 && WriteAll(file, text);
	const int reason = errno;
	if (file >= 0)
		close(file);
	return isWritten || Fail("can't write", path, std::strerror(reason));
}

bool FileExists(const std::string& path) {
	std::error_code fault;
	return fs::is_regular_file(path, fault);
}

bool DeleteFile(const std::string& path) {
	if (unlink(path.c_str()) == 0)
		return true;
	return errno == ENOENT ? false : Fail("can't delete", path, std::strerror(errno));
}

bool DeleteFolder(const std::string& path) {
	std::error_code fault;
	const bool wasThere = fs::remove_all(path, fault) > 0;
	// The fault is tested first: on failure remove_all() returns the largest number, which would
	// look like success. A missing folder gives 0, so false without a fault.
	return fault ? Fail("can't delete", path, fault.message()) : wasThere;
}

std::vector<std::string> FilesIn(const std::string& folder) {
	std::vector<std::string> names;
	std::error_code fault;
	// increment() reports a fault where ++ would throw. A missing folder gives an empty list.
	for (fs::directory_iterator at(folder, fault), end; !fault && at != end; at.increment(fault))
		if (at->is_regular_file(fault))
			names.push_back(at->path().filename());
	// The system lists files in no fixed order. Names are compared by character, so "slot10" comes
	// before "slot2".
	std::sort(names.begin(), names.end());
	return names;
}
