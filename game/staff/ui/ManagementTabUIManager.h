#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"

class Image;
class Label;
class ManagementTabUI;

struct ManagementTabs {
	std::string FIELD(tabName);
	Ref<SceneObject> FIELD(tabPanel);
	Ref<Image> FIELD(tabBtn);
	Ref<ManagementTabUI> FIELD(tabUI);
	Ref<Label> FIELD(tabNameText);
	std::vector<Colour> FIELD(tabNameColors); // normal, selected
	std::vector<SpriteName> FIELD(tabSprites);

	void ResetTab();
	void SelectTab();

private:
	void Show(bool selected);
};

// The computer's staff screen, with tabs for the hired workers and for those who can be hired.
class ManagementTabUIManager : public Behaviour {
public:
	static inline Ref<ManagementTabUIManager> instance;

	std::vector<ManagementTabs> FIELD(managementTabs); // the second one is for hiring

	int currentSelectedTab = -1;

	void OnCreated() override;

	Routine InitializeManagementTabs();
	void OPERATION(OnPressManagementTab)(int tab);
	void SelectManagementTab(int tab);
	void OnLeveUpgrade();

private:
	void OpenTab(int tab);
};
