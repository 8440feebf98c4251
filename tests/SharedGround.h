#pragma once
#include <filesystem>

// Lets all tests that start a game share the farm's walkable ground, since computing it takes longer than most tests.
// The ground is computed anew after the test program was rebuilt.
inline void ShareGround(const std::string& dataFolder) {
	namespace files = std::filesystem;
	std::error_code none; // ignored, since another test may do the same at this moment
	const files::path program = files::read_symlink("/proc/self/exe"), shared = program.parent_path() / "navigation" / program.filename();
	if (files::exists(shared, none) && files::last_write_time(shared, none) < files::last_write_time(program))
		files::remove_all(shared, none);
	files::create_directories(shared, none);
	files::create_directories(dataFolder);
	files::create_directory_symlink(shared, dataFolder + "/navigation", none);
}
