#pragma once
#include "engine/core/Behaviour.h"

class Label;

// Asks for an update when this version is older than the latest, and insists when it is too old.
class Checkforupdate : public Behaviour {
public:
	static inline Ref<Checkforupdate> instance;

	Ref<SceneObject> FIELD(updateRequiredPanel);
	Ref<SceneObject> FIELD(laterButton);
	Ref<SceneObject> FIELD(updateButton);
	Ref<Label> FIELD(updateText);

	std::string currentVersion;
	std::string updatePanelTextString; // from the remote configuration

	void OnCreated() override;
	void OnFirstFrame() override;

	static int CompareVersions(const std::string& versionA, const std::string& versionB); // -1: A is older
	Routine CheckVersionAndDisplayPanel();
	void OPERATION(hideOptionalUpdatePanel)();
	void OPERATION(OnUpdateClick)();

private:
	void Compare(const std::string& requiredVersion, const std::string& latestVersion);
	void Ask(bool isOptional);
};
