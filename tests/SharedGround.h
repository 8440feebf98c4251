#pragma once
#include <filesystem>

// The farm's walkable ground takes longer to make than most tests. All that begin a game share it, until their program is built anew.
inline void ShareGround(const std::string& dataFolder) {
	namespace files = std::filesystem;
	std::error_code none; // another test may do the same
	const files::path program = files::read_symlink("/proc/self/exe"), shared = program.parent_path() / "navigation" / program.filename();
	if (files::exists(shared, none) && files::last_write_time(shared, none) < files::last_write_time(program))
		files::remove_all(shared, none);
	files::create_directories(shared, none);
	files::create_directories(dataFolder);
	files::create_directory_symlink(shared, dataFolder + "/navigation", none);
}
