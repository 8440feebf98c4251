/*
 * Waits from the first frame until the remote required and latest versions are both filled in,
 * then compares the game's own version with each of them number by number. The result decides
 * whether the panel opens with or without a way to postpone, or stays shut.
 */
#include "game/shell/Checkforupdate.h"

#include "engine/core/Register.h"
#include "engine/data/Device.h"
#include "engine/ui/Widgets.h"
#include "game/shell/Configuration.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/language/ShowLocalized.h"

#include <algorithm>
#include <stdexcept>

REGISTER(Checkforupdate)

void Checkforupdate::OnCreated() {
	instance = this;
	FindWidgets(*this);
}

void Checkforupdate::OnFirstFrame() {
	currentVersion = GameVersion();
	CheckVersionAndDisplayPanel();
}

// Walks from dot to dot. For "1.10", the first part ends at 1, the next starts at 2 and ends at
// the text's length, 4, and at = 5 ends the loop. A part that can't be read as a number throws, so
// callers must be ready for that.
static std::vector<int> PartsOf(const std::string& version) {
	std::vector<int> parts;
	for (std::size_t at = 0; at <= version.size();) {
		const std::size_t end = std::min(version.find('.', at), version.size());
		parts.emplace_back();
		if (!ReadText(version.substr(at, end - at), parts.back()))
			throw std::runtime_error(version + " is no version");
		at = end + 1;
	}
	return parts;
}

int Checkforupdate::CompareVersions(const std::string& versionA, const std::string& versionB) {
	std::vector<int> a = PartsOf(versionA), b = PartsOf(versionB);
	a.resize(std::max(a.size(), b.size())); // 1.2 is 1.2.0
	b.resize(a.size());
	// Vectors compare from the first number on, so 1.10 is newer than 1.9, which a comparison of
	// texts would get wrong.
	return a < b ? -1 : a > b ? 1 : 0;
}

Routine Checkforupdate::CheckVersionAndDisplayPanel() {
	const Ref<GameManager> game = GameManager::instance;
	Await(Until([game] { return !game->requiredVersion.empty() && !game->latestVersion.empty(); }));
	try {
		Compare(game->requiredVersion, game->latestVersion);
	} catch (const std::exception& failure) { // such as a remote value that is no version
		LogInfo("No check for updates: {0}", failure.what());
	}
}

void Checkforupdate::Compare(const std::string& requiredVersion, const std::string& latestVersion) {
	// The required version comes first: with 1.4 installed, 1.5 required and 2.0 the latest, both
	// comparisons would match, and the strict one must win.
	if (CompareVersions(currentVersion, requiredVersion) < 0) {
		Ask(false);
		LogInfo("must update");
	} else if (CompareVersions(currentVersion, latestVersion) < 0) {
		Ask(true);
		LogInfo("not not  update");
	} else {
		hideOptionalUpdatePanel();
		laterButton->Deactivate();
	}
}

void Checkforupdate::Ask(bool isOptional) {
	const bool canUpdate = !GameConfiguration().storeAddress.empty(); // without a store page, "Later" is always offered
	updateRequiredPanel->Activate();
	updateButton->Activate(canUpdate);
	laterButton->Activate(isOptional || !canUpdate);
	ShowLocalized(updateText, updatePanelTextString);
}

void Checkforupdate::hideOptionalUpdatePanel() {
	updateRequiredPanel->Deactivate();
}

void Checkforupdate::OnUpdateClick() {
	OpenAddress(GameConfiguration().storeAddress);
}
