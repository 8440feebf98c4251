/*
 * Checks that files, preferences and the device's id survive failures and a change of the data
 * folder. Each test works in a temporary folder, which is deleted at the end. Going to another
 * folder and back stands in for a restart: what was not saved must be gone, and what was saved
 * must be read again.
 */
#include "engine/Rooms.h"
#include "engine/core/World.h"
#include "engine/data/Device.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"

#include <gtest/gtest.h>
#include <sys/resource.h>
#include <csignal>
#include <unistd.h>

class DataTest : public testing::Test {
protected:
	DataTest() { SetDataFolder(folder); }
	~DataTest() override { DeleteFolder(folder); }
	// The process id keeps test processes that run at the same time out of each other's folders.
	const std::string folder = testing::TempDir() + "data" + std::to_string(getpid());
};

TEST_F(DataTest, AFileIsReplacedWholeOrNotAtAll) {
	const std::string path = folder + "/deep/save.json";
	std::string bytes = "untouched";
	EXPECT_FALSE(ReadFile(path, bytes));
	// A failed read leaves the caller's text as it was.
	EXPECT_EQ(bytes, "untouched");

	// The length is given because the text would otherwise end at the zero byte.
	const std::string old("old \0 bytes", 11);
	ASSERT_TRUE(WriteFile(path, old));

	// The disk is full after a few bytes.
	signal(SIGXFSZ, SIG_IGN);
	// A write beyond the size limit normally ends the process with SIGXFSZ. With the signal
	// ignored, the write fails instead, after 100 of the 1000 bytes.
	rlimit before, small;
	getrlimit(RLIMIT_FSIZE, &before);
	small = before;
	small.rlim_cur = 100;
	setrlimit(RLIMIT_FSIZE, &small);
	const bool isWritten = WriteFile(path, std::string(1000, 'x'));
	// The limit holds for the whole process, so it is lifted before an expectation can write
	// anything.
	setrlimit(RLIMIT_FSIZE, &before);
	EXPECT_FALSE(isWritten);

	ASSERT_TRUE(ReadFile(path, bytes));
	EXPECT_EQ(bytes, old);
	EXPECT_EQ(FilesIn(folder + "/deep"), std::vector<std::string>{"save.json"}); // no temporary file is left
	EXPECT_TRUE(WriteFile(path, ""));
	EXPECT_TRUE(ReadFile(path, bytes));
	EXPECT_EQ(bytes, "");
}

TEST_F(DataTest, AFolderIsNoFile) {
	WriteFile(folder + "/a/b", "1");
	std::string bytes;
	EXPECT_FALSE(ReadFile(folder + "/a", bytes));
	EXPECT_FALSE(WriteFile(folder + "/a", "2"));
	EXPECT_FALSE(FileExists(folder + "/a"));
}

TEST_F(DataTest, PreferencesKeepTheirTypes) {
	SetPreference("Vibration", 0);
	SetPreference("Sensitivity", 2.0f);
	SetPreference("Name", std::string("Åsa \"the boss\""));
	SavePreferences();
	SetPreference("Vibration", 1); // never saved

	SetDataFolder(folder + "/other");
	EXPECT_FALSE(HasPreference("Name"));
	SetDataFolder(folder);
	EXPECT_EQ(GetPreference("Vibration", 7), 0);
	EXPECT_EQ(GetPreference("Sensitivity", 0.5f), 2.0f);
	// A number saved as a float isn't handed out as an int: the fallback comes back.
	EXPECT_EQ(GetPreference("Sensitivity", 5), 5);
	EXPECT_EQ(GetPreference("Name", std::string()), "Åsa \"the boss\"");

	// The second text has matching brackets, but 200000 levels of them, which a reader that calls
	// itself for each level may not survive.
	for (const std::string& broken : {std::string("{ broken"), "{\"Deep\": " + std::string(200000, '[') + std::string(200000, ']') + "}"}) {
		// Leaves the folder before the file is overwritten, so that coming back reads the broken
		// text and not values still in memory.
		SetDataFolder(folder + "/other");
		EXPECT_FALSE(HasPreference("Name"));
		WriteFile(folder + "/preferences.json", broken);
		SetDataFolder(folder);
		EXPECT_EQ(GetPreference("Vibration", 7), 7);
		EXPECT_FALSE(HasPreference("Deep"));
	}
}

TEST_F(DataTest, TheDeviceKeepsItsId) {
	const std::string id = DeviceId();
	SetDataFolder(folder + "/other");
	// The id belongs to the data folder, so another folder gets another one.
	EXPECT_NE(DeviceId(), id);
	SetDataFolder(folder);
	EXPECT_EQ(DeviceId(), id);
}

TEST_F(DataTest, OnlyWebAddressesOpen) {
	EXPECT_FALSE(OpenAddress("file:///etc/passwd"));
	EXPECT_FALSE(OpenAddress("--help"));
}
