#include "engine/data/Device.h"

#include "engine/Rooms.h"
#include "engine/core/Log.h"
#include "engine/data/Preferences.h"

#include <SDL.h>
#include <cstring>
#include <ifaddrs.h>
#include <net/if.h>
#include <random>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>
#include <utility>

static bool isQuitAsked = false;
static Quality quality = Quality::High;

void QuitGame() { isQuitAsked = true; }
bool IsQuitAsked() { return std::exchange(isQuitAsked, false); }
void SetQuality(Quality newQuality) { quality = newQuality; }
Quality CurrentQuality() { return quality; }

std::string GameVersion() { return "1.0"; }

void Vibrate(Vibration kind) {
	struct Rumble {
		double low, high; // the two motors, 0 to 1
		unsigned milliseconds;
	};
	static const Rumble rumbles[] = {{0, 0.25, 30}, {0.2, 0.4, 50}, {0.6, 0.6, 80}, {0.1, 0.5, 120}, {0.7, 0.2, 250}};
	const Rumble& rumble = rumbles[int(kind)];
	for (int i = 0; i < SDL_NumJoysticks(); i++)
		if (SDL_GameController* pad = SDL_GameControllerFromInstanceID(SDL_JoystickGetDeviceInstanceID(i)))
			SDL_GameControllerRumble(pad, Uint16(rumble.low * 0xFFFF), Uint16(rumble.high * 0xFFFF), rumble.milliseconds);
}

// Starts a program without waiting for it, and without a shell, which could change the arguments.
// Returns false if it can't be started.
static bool Launch(std::vector<std::string> arguments) {
	const char* driver = SDL_GetCurrentVideoDriver();
	if (!driver || std::strcmp(driver, "offscreen") == 0 || std::strcmp(driver, "dummy") == 0)
		return false; // there is no screen to open anything on
	std::vector<char*> texts;
	for (std::string& argument : arguments)
		texts.push_back(argument.data());
	texts.push_back(nullptr);
	pid_t child;
	if (posix_spawnp(&child, texts[0], nullptr, nullptr, texts.data(), environ) != 0)
		return false;
	std::thread([child] { waitpid(child, nullptr, 0); }).detach();
	return true;
}

bool OpenAddress(const std::string& address) {
	if (!address.starts_with("https://") && !address.starts_with("http://")) {
		LogWarning("not an address to open: {0}", address);
		return false;
	}
	return Launch({"xdg-open", address});
}

bool OpenNetworkSettings() {
	return Launch({"gnome-control-center", "network"}) || Launch({"nm-connection-editor"});
}

std::string DeviceId() {
	const std::string key = "DeviceId";
	std::string id = GetPreference(key, std::string());
	if (id.empty()) {
		std::random_device chance; // the game's own generator would give the same id for the same seed
		for (int i = 0; i < 32; i++)
			id += "0123456789abcdef"[chance() % 16];
		SetPreference(key, id);
		SavePreferences();
	}
	return id;
}

int MemoryInMegabytes() {
	return int((sysconf(_SC_PHYS_PAGES) >> 10) * sysconf(_SC_PAGESIZE) >> 10);
}

// Returns half of the memory: OpenGL ES can't tell, and small devices share their memory with the graphics.
int GraphicsMemoryInMegabytes() {
	return MemoryInMegabytes() / 2;
}

bool HasNetworkInterface() {
	ifaddrs* all = nullptr;
	if (getifaddrs(&all) != 0)
		return false;
	bool isFound = false;
	for (const ifaddrs* at = all; at; at = at->ifa_next) {
		const bool hasAddress = at->ifa_addr && (at->ifa_addr->sa_family == AF_INET || at->ifa_addr->sa_family == AF_INET6);
		isFound |= hasAddress && (at->ifa_flags & IFF_UP) && (at->ifa_flags & IFF_RUNNING) && !(at->ifa_flags & IFF_LOOPBACK);
	}
	freeifaddrs(all);
	return isFound;
}
