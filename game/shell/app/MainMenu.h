/*
 * Declares the menu's widgets, the operations for its buttons and the entrance animations, which
 * PlayAnimations starts together.
 */
#pragma once
#include "engine/core/Behaviour.h"

class Label;
class Toggle;

// The menu scene: starts the application, shows the balances and goes straight on to the map.
class MainMenu : public Behaviour {
public:
	// Set in OnCreated, so it can't be used before that.
	static inline Ref<MainMenu> instance;

	Ref<Label> FIELD(coinTxt);
	Ref<Label> FIELD(cashTxt);
	Ref<SceneObject> FIELD(qualityPanel);
	Ref<Label> FIELD(qltyInsText);
	// The position in this list is the quality number kept in the profile, so the order must not
	// change.
	std::vector<Ref<Toggle>> FIELD(qltyToggles); // low, medium, high
	Ref<SceneObject> FIELD(mainCanvasGroup);
	Ref<SceneObject> FIELD(logo);
	Ref<SceneObject> FIELD(coinBtn);
	Ref<SceneObject> FIELD(cashBtn);
	Ref<SceneObject> FIELD(settingBtn);
	Ref<SceneObject> FIELD(startBtn);
	Ref<SceneObject> FIELD(community);
	Ref<SceneObject> FIELD(otherGame);

	void OnCreated() override;
	void OnFirstFrame() override;

	void InitializeMainMenu();
	void DisplayInitialQualityPanel();
	void OPERATION(OnCloseQltyPnael)();
	void OPERATION(OnPressPlay)();
	void OPERATION(OnPressSettingBtn)();
	void OPERATION(OnDiscordLinkPressed)();
	void OPERATION(OsprinGameLink)();

	void PlayAnimations();
	void FadeIn();
	void AnimateLogo();
	void AnimateTopButton(Ref<SceneObject> button, float delay);
	void AnimateSettings();
	void AnimateStartButton();
	void FloatingIdle(Ref<SceneObject> object);
	void PulseButton(Ref<SceneObject> button);

private:
	// Shared by InitializeMainMenu and OnPressPlay, so both leave the menu in the same way.
	void Play();
};
